#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// What kind of account is signed in, asked anew at every call; false, 0 or empty when it isn't known. Main looper.
namespace velmo_common::utils::account {

VELMO_EXPORT bool IsUserAuthorized();  // signed in with an account
VELMO_EXPORT bool IsUserVisitor();

// ---- Its pay plan ----

VELMO_EXPORT int
GetAccountType();  // the plan, not the "account_type": 0 trial, 2 enterprise, 11 business, 17 professional
VELMO_EXPORT bool IsValidPaidAccount();        // of any paid plan that is in effect
VELMO_EXPORT bool IsAccountValidMemberShip();  // of the professional one
VELMO_EXPORT bool IsAccountInRecycleResState();
VELMO_EXPORT void GetAccountPayGuide(Variant* guide);  // as the account module writes it

// ---- Its organization ----

VELMO_EXPORT bool IsEducateAccount();
VELMO_EXPORT bool IsOrganizationAccount();  // always true
VELMO_EXPORT bool IsKavrelAccount();        // of the maker's own organization

// ---- One identity of the person, as the login module lists them; empty unless a text that isn't empty is there ----

VELMO_EXPORT std::string GetCorpName(const Variant& identity);
VELMO_EXPORT std::string GetCorpAvatarUri(const Variant& identity);
VELMO_EXPORT std::string GetTagUrl(const Variant& identity);    // icon of its pay plan
VELMO_EXPORT std::string GetNickName(const Variant& identity);  // only one that the person has chosen
VELMO_EXPORT bool HasValidString(const Variant& record, const std::string& key);

VELMO_EXPORT int64_t GetAvatarLookAt();  // as the profile plug-in answers it

}  // namespace velmo_common::utils::account
