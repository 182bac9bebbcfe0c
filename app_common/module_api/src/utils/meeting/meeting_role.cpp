#include "module_api/utils/meeting/meeting_role.h"

#include <algorithm>
#include <optional>

#include "framework/models/account.h"
#include "framework/models/authorization.h"
#include "framework/models/in_meeting.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "utils/foundation/one_of.h"
#include "velmosdk/types.h"

namespace velmo_common::utils {
namespace {

std::string GetSelf(const char* field) {
  return AskModel<Variant>(models::authorization::kQueryAuthData).GetString(field);
}

// A person's account: the uid counts only together with the app that gave it.
struct Account {
  std::string app_uid, app_id;

  bool IsKnown() const { return !app_uid.empty() && !app_id.empty(); }
  bool operator==(const Account& other) const { return app_uid == other.app_uid && app_id == other.app_id; }
};

Account UserOf(const Variant& user) { return {user.GetString("app_uid"), user.GetString("app_id")}; }
Account HostOf(const Variant& item) { return {item.GetString("host_uid"), item.GetString("host_appid")}; }
Account CreatorOf(const Variant& item) { return {item.GetString("creator_uid"), item.GetString("creator_appid")}; }

std::string DescribeHost(const Account& host) {
  return "host_uid is = " + host.app_uid + ", host_appid = " + host.app_id;
}

std::string DescribeCreator(const Account& creator) {
  return "creator_uid is = " + creator.app_uid + ", creator_appid = " + creator.app_id;
}

bool IsKnownUser(const Account& user) {
  if (user.IsKnown()) return true;
  VELMO_LOG(Error) << "user_app_uid is = " << user.app_uid << ", user_app_id = " << user.app_id;
  return false;
}

// Nothing when only the accounts can tell.
std::optional<bool> IsHostByUniqueId(const Variant& item, const std::string& unique_id) {
  const std::string host = item.GetString("host_unique_id");
  VELMO_LOG(Trace) << "host_unique_id = " << host << ", user_unique_id = " << unique_id;
  if (host.empty() || unique_id.empty()) return std::nullopt;
  return host == unique_id;
}

// Of account_type.
constexpr int kPersonalAccount = 0;
constexpr int kEnterpriseMembers[] = {2, 11, 15, 16, 18};
constexpr int kWatermarked[] = {1, 2, 15, 18};

std::optional<int> AskAccountType() {
  Variant account;
  if (!CallModel(models::account::kGetAccountType, Variant::Null(), &account)) return std::nullopt;
  return account.GetInt32("account_type");
}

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
  return app_uid == GetSelfAppUid() && app_id == GetSelfAppId();
}

bool GetPersonalAppIdAndAppUid(std::string& app_id, std::string& app_uid) {
  Variant self;
  if (CallModel(models::authorization::kQueryAuthData, Variant::Null(), &self)) {
    app_id = self.GetString("app_id");
    app_uid = self.GetString("app_uid");
  }
  return !app_id.empty() && !app_uid.empty();
}

bool IsMeetingHost(const Variant* meeting_item, const Variant* user) {
  if (const auto known = IsHostByUniqueId(*meeting_item, user->GetString("unique_id"))) return *known;
  const Account host = HostOf(*meeting_item);
  if (!host.IsKnown()) {
    VELMO_LOG(Error) << DescribeHost(host);
    return false;
  }
  return IsKnownUser(UserOf(*user)) && host == UserOf(*user);
}

bool IsMeetingHost(const Variant* meeting_item, const std::string& app_uid, const std::string& app_id,
                   const std::string& unique_id) {
  if (const auto known = IsHostByUniqueId(*meeting_item, unique_id)) return *known;
  const Account host = HostOf(*meeting_item);
  if (host.IsKnown()) return host == Account{app_uid, app_id};
  VELMO_LOG(Notice) << DescribeHost(host);
  return false;
}

bool IsMeetingCreator(const Variant* meeting_item, const Variant* user) {
  const Account creator = CreatorOf(*meeting_item);
  if (!creator.IsKnown()) {
    VELMO_LOG(Error) << DescribeCreator(creator);
    return false;
  }
  return IsKnownUser(UserOf(*user)) && creator == UserOf(*user);
}

bool IsMeetingCreator(const Variant* meeting_item) {
  const Account creator = CreatorOf(*meeting_item);
  if (creator.IsKnown()) return IsSelf(creator.app_uid, creator.app_id);
  VELMO_LOG(Notice) << DescribeCreator(creator);
  return false;
}

bool IsMeetingCreator() {
  Variant meeting;
  return CallModel(models::in_meeting::kGetCurrentMeeting, Variant::Null(), &meeting) &&
         IsMeetingCreator(&meeting.Get("meeting_item"));
}

bool IsMeetingAppointedHost(const Variant* meeting_item, const std::string& app_uid, const std::string& app_id) {
  if (!meeting_item) return false;
  const VariantArray& hosts = meeting_item->Get("appointed_host_list").AsArray();
  return std::any_of(hosts.begin(), hosts.end(), [&](const Variant& host) {
    return UserOf(host) == Account{app_uid, app_id};
  });
}

bool IsAccountPersonal() { return AskModel<bool>(models::account::kIsPersonalAccount); }

bool IsCorpUser() {
  if (IsAccountPersonal()) {
    VELMO_LOG(Trace) << "is_person_account";
    return false;
  }
  Variant self;
  if (!CallModel(models::authorization::kQueryAuthData, Variant::Null(), &self)) {
    VELMO_LOG(Trace) << "call kCallFuncQueryAuthData failed";
    return false;
  }
  const int state = self.GetInt32("auth_state");
  const int type = self.GetInt32("auth_type");
  const Account account = UserOf(self);
  const bool is_corp_user =
      state == velmosdk::kAuthStateAuthorized && type == velmosdk::kAuthTypeUser && account.IsKnown();
  VELMO_LOG(Trace) << "is corp user: " << is_corp_user << " auth_state: " << state << " auth_type: " << type
                   << " app_id: " << account.app_id << " app_uid: " << account.app_uid;
  return is_corp_user;
}

bool IsMeetingEnterpriseMember() {
  const auto type = AskAccountType();
  return type && IsOneOf(*type, kEnterpriseMembers);
}

bool IsPersonalFreeNeedPay() {
  const auto account_type = AskAccountType();
  if (!account_type) return false;
  if (*account_type == kPersonalAccount) return true;
  const auto plan = AskModel<Variant>(models::account::kGetPayPlan);
  if (!plan.Has("pay_type") || !plan.Has("pay_status")) {
    VELMO_LOG(Trace) << "pay_plan_info is invalid, no need pay";
    return false;
  }
  constexpr int64_t kTrial = 0, kProfessional = 17, kLapsed = 2;
  const int64_t pay_type = plan.GetInteger("pay_type");
  const int64_t pay_status = plan.GetInteger("pay_status");
  VELMO_LOG(Trace) << "pay_type = " << pay_type << " pay_status = " << pay_status;
  return pay_type == kTrial || (pay_type == kProfessional && pay_status == kLapsed);
}

bool IsWaterMarkVisible() {
  const auto type = AskAccountType();
  if (!type) return false;
  const bool forced = GetAbilityConfigItem("force_watermark_visible", false);
  VELMO_LOG(Trace) << "force_watermark_visible:" << forced << " account_type:" << *type;
  return forced || IsOneOf(*type, kWatermarked);
}

}  // namespace velmo_common::utils
