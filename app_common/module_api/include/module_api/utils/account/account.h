#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// The user's account as the profile, login and settings pages show it. Main looper.
namespace velmo_common::utils::account {

// "+86 13800000000", from a profile or from one of the account's identities. What the record lacks is left out.
VELMO_EXPORT std::string FormatPhone(const Variant& account, bool with_space);
VELMO_EXPORT std::string FormatHiddenPhone(const Variant& account, bool with_space);  // masked by the service

VELMO_EXPORT bool CheckSSODoaminSuccess(const std::string& domain);  // 1 to 61 ASCII letters, digits and "-"

// ---- Web pages ----

// Where the user proves that the account is his own. `path` is the server's; empty when it doesn't begin with "/".
VELMO_EXPORT std::string GenerateSafetyVerifyUrl(const std::string& verify_code, int action_code,
                                                 const std::string& path, int business_id);
VELMO_EXPORT bool GetGrumbloUrl(std::string& url);  // for feedback; on the host that was chosen at the first call. True

// ---- What the account and its client can do ----

VELMO_EXPORT bool IsSupportTeamlyEmail();  // the enterprise messaging app is installed for the user
VELMO_EXPORT bool IsSupportNature();
VELMO_EXPORT bool IsSupportNatureForNative();
VELMO_EXPORT bool GetIsActivatingAccount();
VELMO_EXPORT void SetIsActivatingAccount(bool activating);
VELMO_EXPORT bool IsContactsDefaultEnable();             // always true
VELMO_EXPORT bool IsCustomNicknameLocallySavedEnable();  // always false
VELMO_EXPORT bool IsSupportParloBindOptimization();      // always true

}  // namespace velmo_common::utils::account
