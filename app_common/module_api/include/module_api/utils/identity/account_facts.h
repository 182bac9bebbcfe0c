#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Describes the account that is logged in. Nothing is cached. Unknown values are returned as false, 0 or an empty
// string. Main thread only.
namespace velmo_common::utils::account {

// Returns whether the user is logged in with an account rather than as a visitor.
VELMO_EXPORT bool IsUserAuthorized();

VELMO_EXPORT bool IsUserVisitor();

// ---- Pay plan ----

// Returns the plan's "pay_type", not the "account_type": 0 is trial or unknown, 2 enterprise, 11 business and 17
// professional.
VELMO_EXPORT int GetAccountType();

// Returns whether any paid plan is active.
VELMO_EXPORT bool IsValidPaidAccount();

// Returns whether the professional plan is active.
VELMO_EXPORT bool IsAccountValidMemberShip();

VELMO_EXPORT bool IsAccountInRecycleResState();

// Passes `guide` to the account model, which fills it in.
VELMO_EXPORT void GetAccountPayGuide(Variant* guide);

// ---- Organization ----

VELMO_EXPORT bool IsEducateAccount();

// Always returns true.
VELMO_EXPORT bool IsOrganizationAccount();

// Returns whether the account belongs to Kavrel, the maker of the client.
VELMO_EXPORT bool IsKavrelAccount();

// ---- Identity records ----
//
// `identity` is one of the user's identities, as listed by the login module. The getters return an empty string if the
// field is missing or is not a string.

VELMO_EXPORT std::string GetCorpName(const Variant& identity);
VELMO_EXPORT std::string GetCorpAvatarUri(const Variant& identity);

// Returns the URL of the pay plan's icon.
VELMO_EXPORT std::string GetTagUrl(const Variant& identity);

// Returns the nickname only if the user has set it.
VELMO_EXPORT std::string GetNickName(const Variant& identity);

// Returns whether `record` has a non-empty string under `key`.
VELMO_EXPORT bool HasValidString(const Variant& record, const std::string& key);

// Returns the value from the profile plug-in, or 0 if the plug-in is missing.
VELMO_EXPORT int64_t GetAvatarLookAt();

}  // namespace velmo_common::utils::account
