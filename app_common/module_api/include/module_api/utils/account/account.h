#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Account helpers for the profile, login and settings pages. Main thread only.
namespace velmo_common::utils::account {

// Formats the phone number of a profile or identity record, for example "+86 13800000000". Missing parts are omitted.
VELMO_EXPORT std::string FormatPhone(const Variant& account, bool with_space);

// Like FormatPhone(), but uses the masked number that the server provides.
VELMO_EXPORT std::string FormatHiddenPhone(const Variant& account, bool with_space);

// Returns whether `domain` consists of 1 to 61 ASCII letters, digits and hyphens.
VELMO_EXPORT bool CheckSSODoaminSuccess(const std::string& domain);

// ---- Web pages ----

// Returns the URL of the page on which the user proves ownership of the account. `path` comes from the server. Returns
// an empty string if it does not start with "/".
VELMO_EXPORT std::string GenerateSafetyVerifyUrl(const std::string& verify_code, int action_code,
                                                 const std::string& path, int business_id);

// Sets `url` to the feedback page and always returns true. The URL is cached on the first call, so later host changes
// do not affect it.
VELMO_EXPORT bool GetGrumbloUrl(std::string& url);

// ---- Capabilities of the account and the client ----

// Returns whether Teamly is installed for the current user.
VELMO_EXPORT bool IsSupportTeamlyEmail();

VELMO_EXPORT bool IsSupportNature();
VELMO_EXPORT bool IsSupportNatureForNative();
VELMO_EXPORT bool GetIsActivatingAccount();
VELMO_EXPORT void SetIsActivatingAccount(bool activating);

// Always returns true.
VELMO_EXPORT bool IsContactsDefaultEnable();

// Always returns false.
VELMO_EXPORT bool IsCustomNicknameLocallySavedEnable();

// Always returns true.
VELMO_EXPORT bool IsSupportParloBindOptimization();

}  // namespace velmo_common::utils::account
