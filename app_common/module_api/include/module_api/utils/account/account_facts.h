#pragma once

#include <cstdint>
#include <string>

#include "module_api/utils/foundation/variant.h"

// What kind of account is signed in, asked anew at every call; false, 0 or empty when it isn't known. Main looper.
namespace velmo_common::utils::account {

bool IsUserAuthorized();  // signed in with an account
bool IsUserVisitor();

// ---- Its pay plan ----

int GetAccountType();       // the plan, not the "account_type": 0 trial, 2 enterprise, 11 business, 17 professional
bool IsValidPaidAccount();  // of any paid plan that is in effect
bool IsAccountValidMemberShip();  // of the professional one
bool IsAccountInRecycleResState();
void GetAccountPayGuide(Variant* guide);  // as the account module writes it

// ---- Its organization ----

bool IsEducateAccount();
bool IsOrganizationAccount();  // always true
bool IsKavrelAccount();        // of the maker's own organization

// ---- One identity of the person, as the login module lists them; empty unless a text that isn't empty is there ----

std::string GetCorpName(const Variant& identity);
std::string GetCorpAvatarUri(const Variant& identity);
std::string GetTagUrl(const Variant& identity);    // icon of its pay plan
std::string GetNickName(const Variant& identity);  // only one that the person has chosen
bool HasValidString(const Variant& record, const std::string& key);

int64_t GetAvatarLookAt();  // as the profile plug-in answers it

}  // namespace velmo_common::utils::account
