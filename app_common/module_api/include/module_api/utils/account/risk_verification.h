#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "framework/context.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// The service doubts who sits at the keyboard, and the user proves the account in a small web window. Main looper.
namespace velmo_common::utils::account {

// Opens the window that the service's request asks for: {verify_model: 0 a code after a suspicious login, 1 the real
// name of a corporation's member, 2 the login's device, 3 safety; verify_code, verify_url ...}. Nothing opens when the
// request lacks what its kind needs.
VELMO_EXPORT void OnAccountRiskVerify(const Variant* request, std::shared_ptr<const framework::Context> context,
                                      bool unused);

// ---- The pages alone ----

VELMO_EXPORT std::string makeAccountRiskVerifyURL(const std::string& verify_code, const std::string& verify_type,
                                                  uint64_t expire_time);
// `path` is the server's; empty when it doesn't begin with "/".
VELMO_EXPORT std::string makeAccountLoginDeviceVerifyURL(const std::string& verify_code, int login_mode,
                                                         const std::string& path);
VELMO_EXPORT std::string makeAppealURL(const std::string& appeal_code);  // against a login that was blocked

}  // namespace velmo_common::utils::account
