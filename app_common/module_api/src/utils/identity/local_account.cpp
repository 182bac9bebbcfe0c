/*
 * Identifies the logged-in user and derives from the account what the user is and must pay for.
 * Identity fields come from the authorization data, while the membership, payment and watermark
 * checks start from the account type and add the pay plan or a server switch where needed. No
 * reply is cached here, so every call queries the models again. A failed account type query makes
 * those three checks return false.
 */
#include "module_api/utils/identity/local_account.h"

#include <cstdint>

#include "framework/models/account.h"
#include "framework/models/authorization.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "utils/foundation/one_of.h"
#include "utils/identity/account_types.h"
#include "velmosdk/types.h"

namespace velmo_common::utils {
namespace {

std::string GetSelf(const char* field) { return AskModelMap(models::authorization::kQueryAuthData).GetString(field); }

// These are "account_type" values.
constexpr int kEnterpriseMembers[] = {2, 11, 15, 16, 18};
// Differs from the list above: types 11 and 16 are enterprise members without a watermark, and
// type 1 has a watermark without being a member.
constexpr int kWatermarked[] = {1, 2, 15, 18};

}  // namespace

std::string GetSelfAppUid() { return GetSelf("app_uid"); }
std::string GetSelfAppId() { return GetSelf("app_id"); }

std::string GetSelfNickName() {
  std::string name = GetSelf("nickname");
  if (name.empty()) VELMO_LOG(Error) << "nick name is empty";
  return name;
}

std::string GetUserId() {
  std::string id = GetSelf("user_id");
  if (id.empty()) VELMO_LOG(Notice) << "user_id is empty";
  return id;
}

bool IsSelf(const std::string& app_uid, const std::string& app_id) {
  // Both parts must match; the same "app_uid" under another "app_id" is a different user.
  return app_uid == GetSelfAppUid() && app_id == GetSelfAppId();
}

bool GetPersonalAppIdAndAppUid(std::string& app_id, std::string& app_uid) {
  Variant self(VariantType::kMap);
  if (CallModel(models::authorization::kQueryAuthData, Variant::Null(), &self)) {
    app_id = self.GetString("app_id");
    app_uid = self.GetString("app_uid");
  }
  return !app_id.empty() && !app_uid.empty();
}

bool IsAccountPersonal() { return ReadModelAnswer<bool>(models::account::kIsPersonalAccount); }

bool IsCorpUser() {
  // Checked first, so a personal account is rejected without asking for the login data.
  if (IsAccountPersonal()) {
    VELMO_LOG(Trace) << "is_person_account";
    return false;
  }
  Variant self(VariantType::kMap);
  if (!CallModel(models::authorization::kQueryAuthData, Variant::Null(), &self)) {
    VELMO_LOG(Trace) << "call kCallFuncQueryAuthData failed";
    return false;
  }
  const int state = self.GetInt32("auth_state");
  const int type = self.GetInt32("auth_type");
  const std::string app_id = self.GetString("app_id");
  const std::string app_uid = self.GetString("app_uid");
  // An authorized login is not enough: a visitor login fails on the type, and a user login without
  // either id fails too.
  const bool is_corp_user =
      state == velmosdk::kAuthStateAuthorized && type == velmosdk::kAuthTypeUser && !app_id.empty() && !app_uid.empty();
  VELMO_LOG(Trace) << "is corp user: " << is_corp_user << " auth_state: " << state << " auth_type: " << type
                   << " app_id: " << app_id << " app_uid: " << app_uid;
  return is_corp_user;
}

bool IsMeetingEnterpriseMember() {
  const auto type = AskAccountType<int64_t>();
  // The test of `type` must come first, because it is empty when the query fails and must not be
  // dereferenced then.
  return type && IsOneOf(*type, kEnterpriseMembers);
}

bool IsPersonalFreeNeedPay() {
  const auto account_type = AskAccountType();
  if (!account_type) return false;
  // A free account needs to pay whatever its plan says, so the pay plan is not queried.
  if (*account_type == kFreeAccountType) return true;
  const auto plan = AskModelMap(models::account::kGetPayPlan);
  // A trial plan has "pay_type" 0, so a missing field has to be caught before it is read as a
  // number and could pass for a trial.
  if (!plan.Has("pay_type") || !plan.Has("pay_status")) {
    VELMO_LOG(Trace) << "pay_plan_info is invalid, no need pay";
    return false;
  }
  constexpr int64_t kLapsed = 2;
  const int64_t pay_type = plan.GetInteger("pay_type");
  const int64_t pay_status = plan.GetInteger("pay_status");
  VELMO_LOG(Trace) << "pay_type = " << pay_type << " pay_status = " << pay_status;
  // Type 0 must pay with any status. Type 17 must pay with status 2 but not with status 1, and
  // type 11 never has to.
  return pay_type == kTrialPlan || (pay_type == kProfessionalPlan && pay_status == kLapsed);
}

bool IsWaterMarkVisible() {
  const auto type = AskAccountType();
  // The account type has to be known first; without it, even the forcing switch is not consulted.
  if (!type) return false;
  const bool forced = GetAbilityConfigItem("force_watermark_visible", false);
  VELMO_LOG(Trace) << "force_watermark_visible:" << forced << " account_type:" << *type;
  // For example, type 15 shows the watermark by itself, and type 11 only if the switch forces it.
  return forced || IsOneOf(*type, kWatermarked);
}

}  // namespace velmo_common::utils
