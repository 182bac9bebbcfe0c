#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// The state of the profile menu's "switch account" entry. switch_account.h performs the switch. Main thread only.
namespace velmo_common::utils::account {

// Returns true if the server allows switching and the device is not bound to one account.
VELMO_EXPORT bool IsSwitchAccountVisible();

VELMO_EXPORT bool IsSupportSwitchAccountEntrancePro();

// Stores the server's reply on whether the user may switch, create an account and create an organization. A null or
// failed reply forbids all three. Returns true if anything changed.
VELMO_EXPORT bool OnUpdateSwitchAccountState(const Variant* reply);

// Returns the entry's red-dot path if one of the user's identities has a red dot, and otherwise an empty string.
// Reports an error if the entry shows a dot although no identity has one.
VELMO_EXPORT std::string GetSwitchAccountRedDotPath();

// Returns whether a red-dot event concerns the entry or an identity. A null event concerns all red dots.
VELMO_EXPORT bool IsIncludeSwitchAccountRedDot(const Variant* event);

// `identity_list` is the login model's list of the user's identities.
VELMO_EXPORT bool IsIdentityListIncludeCorp(const Variant& identity_list, const std::string& corp_id);

// Returns true if nobody is logged in and `app_uid` is the account that CheckIfSelectCurrentLogin() remembered last.
VELMO_EXPORT bool CheckIfLastLogin(const std::string& app_uid);

// Returns true if `app_uid` is the account that is logged in, and then remembers it for CheckIfLastLogin().
VELMO_EXPORT bool CheckIfSelectCurrentLogin(const std::string& app_uid);

}  // namespace velmo_common::utils::account
