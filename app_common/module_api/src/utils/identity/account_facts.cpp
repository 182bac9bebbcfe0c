/*
 * Answers questions about the current account by asking the account and authorization models on
 * each call and comparing fields of the reply. Login state comes from the authorization data,
 * payment facts from the pay plan and the education flag from the account type. A second group of
 * functions takes an identity record from the caller and only picks fields out of it.
 */
#include "module_api/utils/identity/account_facts.h"

#include "build_settings.h"
#include "framework/models/account.h"
#include "framework/models/authorization.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/identity/local_account.h"
#include "utils/foundation/one_of.h"
#include "utils/identity/account_types.h"
#include "velmosdk/plugins.h"
#include "velmosdk/types.h"

namespace velmo_common::utils::account {
namespace {

constexpr int kEducation = 16;  // An "account_type" value.
constexpr int kInEffect = 1;    // A "pay_status" value.
// These are "pay_type" values, so the 16 here is a pay plan and unrelated to `kEducation`, which
// has the same number.
constexpr int kPaid[] = {2, 11, 16, kProfessionalPlan};
constexpr int kNotRecycled[] = {0, 1};  // "recycle_policy" values.

Variant GetPayPlan() { return AskModel<Variant>(models::account::kGetPayPlan); }

bool IsAuthorizedAs(velmosdk::AuthType type) {
  const auto login = AskModel<Variant>(models::authorization::kQueryAuthData);
  // Both fields must match: a login of the right type that is not in the authorized state does not
  // count.
  return login.GetInt32("auth_state") == velmosdk::kAuthStateAuthorized && login.GetInt32("auth_type") == type;
}

}  // namespace

bool IsUserAuthorized() { return IsAuthorizedAs(velmosdk::kAuthTypeUser); }
bool IsUserVisitor() { return IsAuthorizedAs(velmosdk::kAuthTypeVisitor); }

int GetAccountType() { return GetPayPlan().GetInt32("pay_type"); }

bool IsValidPaidAccount() {
  const auto plan = ReadModelAnswer<Variant>(models::account::kGetPayPlan);
  // Wider than IsAccountValidMemberShip(): with "pay_status" 1, a "pay_type" of 11 passes here but
  // not there, while 17 passes both.
  return plan.GetInt32("pay_status") == kInEffect && IsOneOf(plan.GetInt32("pay_type"), kPaid);
}

bool IsAccountValidMemberShip() {
  const Variant plan = GetPayPlan();
  return plan.GetInt32("pay_status") == kInEffect && plan.GetInt32("pay_type") == kProfessionalPlan;
}

// Works by exclusion, so any policy other than 0 and 1 counts, including values added later.
bool IsAccountInRecycleResState() { return !IsOneOf(GetPayPlan().GetInt32("recycle_policy"), kNotRecycled); }
void GetAccountPayGuide(Variant* guide) { CallModel(models::account::kGetPayGuide, Variant::Null(), guide); }

bool IsEducateAccount() { return AskModelMap(models::account::kGetAccountType).GetInt32("account_type") == kEducation; }

bool IsOrganizationAccount() { return true; }

bool IsKavrelAccount() {
  const std::string app_id = GetSelfAppId();
  return !app_id.empty() && IsOneOf(app_id, build_settings::kOwnAppIds);  // A build with no ids has one empty entry.
}

std::string GetCorpName(const Variant& identity) { return identity.GetString("corp_name"); }
std::string GetCorpAvatarUri(const Variant& identity) { return identity.GetString("corp_avatar_uri"); }
std::string GetTagUrl(const Variant& identity) { return identity.GetString("pay_tag_icon_url"); }

std::string GetNickName(const Variant& identity) {
  // The flag decides, not the text: a "nick_name" without the flag gives an empty string.
  return identity.GetBoolean("is_set_nick_name") ? identity.GetString("nick_name") : "";
}

bool HasValidString(const Variant& record, const std::string& key) { return !record.GetString(key).empty(); }

int64_t GetAvatarLookAt() {
  // Must start as null, because the pointer alone shows below whether the plugin was found.
  // Without the plugin the result is 0.
  velmosdk::plugin::ProfileServicePlugin* profile = nullptr;
  velmosdk::plugin::QueryPluginInterface("kavrel_office_id", "plugin:profile", &profile);
  return profile ? profile->GetAvatarLookAt() : 0;
}

}  // namespace velmo_common::utils::account
