#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "framework/context.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Opens the web pages on which the user verifies the account when the server suspects misuse. Main thread only.
namespace velmo_common::utils::account {

// Opens the verification page for the server's `request`. Its "verify_model" selects the page:
//   0  Enter a code after a suspicious login.
//   1  Verify the real name of a corporation's member.
//   2  Verify the login device.
//   3  Pass a safety check.
// Opens nothing if `request` is null or lacks a field that the page needs, such as "verify_code" or "verify_url".
VELMO_EXPORT void OnAccountRiskVerify(const Variant* request, std::shared_ptr<const framework::Context> context,
                                      bool unused);

// ---- Page URLs ----

VELMO_EXPORT std::string makeAccountRiskVerifyURL(const std::string& verify_code, const std::string& verify_type,
                                                  uint64_t expire_time);

// `path` comes from the server. Returns an empty string if it does not start with "/".
VELMO_EXPORT std::string makeAccountLoginDeviceVerifyURL(const std::string& verify_code, int login_mode,
                                                         const std::string& path);

// Returns the URL of the page for appealing against a blocked login.
VELMO_EXPORT std::string makeAppealURL(const std::string& appeal_code);

}  // namespace velmo_common::utils::account
