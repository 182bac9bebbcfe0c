#include "module_api/utils/account/switch_account_entry.h"

#include <algorithm>
#include <iterator>

#include "framework/models/account.h"
#include "framework/models/application.h"
#include "framework/models/login.h"
#include "framework/models/red_dots.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/setting_item.h"
#include "module_api/utils/identity/local_account.h"
#include "utils/account/local_device_config.h"
#include "utils/web/log_values.h"

namespace velmo_common::utils::account {
namespace {

constexpr SettingItem<bool> kCanSwitchAccount{"personal_meeting.enable_switch_account", false};
constexpr SettingItem<bool> kCanCreateAccount{"account.can_create_personal_account", false};
constexpr SettingItem<bool> kCanCreateOrganization{"account.can_create_organization", false};
constexpr SettingItem<const char*> kLastAccount{"meeeting.login.last.account", ""};  // Stored with this spelling.

constexpr char kEntryRedDot[] = "home://app.profile.switch_account";
constexpr char kIdentityRedDotPrefix[] = "home://app.profile.account#";
constexpr char kActivationRedDotPrefix[] = "home://app.profile.account.activate#";

constexpr int kHttpOk = 200;
constexpr int kAwaitingActivation = 5;  // An "account_status_type".
constexpr int kMismatchReportSeconds = 7200;

struct SettingChange {
  SettingChange(const SettingItem<bool>& setting, bool after) : setting(setting), before(setting.Get()), after(after) {}

  std::string ToString() const { return std::to_string(before) + " => " + std::to_string(after); }

  SettingItem<bool> setting;
  bool before, after;
};

bool IsRedDotShow(const std::string& path) {
  return AskModel<Variant>(models::red_dots::kIsShown, {}, VariantMap{{"path", path}}).GetBoolean("is_show");
}

bool HasRedDot(const Variant& identity) {
  const std::string app_id = identity.GetString("red_dot_app_id");
  const std::string app_uid = identity.GetString("app_uid");
  if (app_id.empty() || app_uid.empty()) return false;
  const std::string name = app_id + "_" + app_uid;
  return IsRedDotShow(kIdentityRedDotPrefix + name) ||
         (identity.GetInt32("account_status_type") == kAwaitingActivation &&
          IsRedDotShow(kActivationRedDotPrefix + name));
}

bool HasIdentityRedDot(const Variant& identity_list) {
  const VariantArray& identities = identity_list["corp_detail"].AsArray();
  return std::any_of(identities.begin(), identities.end(), HasRedDot);
}

bool IsValidIdentityList(const Variant& identity_list) { return identity_list["corp_detail"].IsArray(); }

bool HasProfile() { return !ReadModelAnswer<Variant>(models::account::kGetProfile).GetString("user_type").empty(); }

}  // namespace

bool IsSwitchAccountVisible() {
  const bool allowed = kCanSwitchAccount.Get();
  const std::string forced = login::GetForcedAccountId();
  if (!forced.empty()) VELMO_LOG(Trace) << "[login-module] force_account_id = " << forced;
  const bool visible = allowed && forced.empty();
  VELMO_LOG(Trace) << "[login-module] 是否可以切换账号, can_change_identity is " << visible;
  return visible;
}

bool IsSupportSwitchAccountEntrancePro() {
  const bool supported = ReadModelAnswer<bool>(models::login::kHasSwitchAccountEntrancePro);
  if (HasModel(models::kLogin)) VELMO_LOG(Trace) << "[login-module] account model get entrance_pro : " << supported;
  VELMO_LOG(Trace) << "[login-module] enable_switch_account_entrance_pro : " << supported;
  return supported;
}

bool OnUpdateSwitchAccountState(const Variant* reply) {
  const bool ok = reply && reply->GetInteger("code") == kHttpOk && reply->GetInteger("biz_code", -1) == 0;
  const SettingChange can_switch(kCanSwitchAccount, ok && reply->GetBoolean("can_change_identity"));
  const SettingChange can_create_account(kCanCreateAccount, ok && !reply->GetBoolean("is_register"));
  const SettingChange can_create_org(kCanCreateOrganization, ok && reply->GetBoolean("can_create_org"));
  VELMO_LOG(Trace) << "[login-module] 更新切换账号相关开关 can_change_identity: " << can_switch.ToString()
                   << ", can_create_account: " << can_create_account.ToString()
                   << ", can_create_org: " << can_create_org.ToString();

  bool changed = false;
  for (const SettingChange& change : {can_switch, can_create_account, can_create_org}) {
    if (change.before == change.after) continue;
    change.setting.SetThroughFunction4(change.after);
    changed = true;
  }
  return changed;
}

std::string GetSwitchAccountRedDotPath() {
  const auto identity_list = ReadModelAnswer<Variant>(models::login::kGetIdentities);
  if (!IsValidIdentityList(identity_list)) {
    VELMO_LOG(Warning) << "[login-module] <refresh_switch_account_red_dot>: identity list invalid ";
    return "";
  }
  const bool identity_has_dot = HasIdentityRedDot(identity_list);
  const bool entry_has_dot = IsRedDotShow(kEntryRedDot);
  const std::string path = identity_has_dot ? kEntryRedDot : "";
  VELMO_LOG(Trace) << "[login-module] <refresh_switch_account_red_dot>: entry_red_dot_show=" << entry_has_dot
                   << ",switch_account_red_dot_show:" << identity_has_dot << ",red_path = " << path;
  if (entry_has_dot && !identity_has_dot) {
    CallModel(models::application::kReportRedDotMismatch,
              VariantMap{{"name", "switch_account"}, {"duration_sec", kMismatchReportSeconds}});
    analytics::LogEvent("e#switch_account_red_dot_error");
    VELMO_LOG(Warning) << "identity list not have red dot but switch_account entry show red dot";
  }
  return path;
}

bool IsIncludeSwitchAccountRedDot(const Variant* event) {
  if (!event) return true;
  const std::string path = event->GetString("path");
  const auto contains = [&path](const char* text) { return path.find(text) != std::string::npos; };
  return contains(kIdentityRedDotPrefix) || contains(kActivationRedDotPrefix) || contains(kEntryRedDot);
}

bool IsIdentityListIncludeCorp(const Variant& identity_list, const std::string& corp_id) {
  constexpr char kLogPrefix[] = "[login-module] <show_org_guide_alert>: identity list includes corp, ";
  if (corp_id.empty()) {
    VELMO_LOG(Warning) << kLogPrefix << "corp_id is empty";
    return false;
  }
  if (!IsValidIdentityList(identity_list)) {
    VELMO_LOG(Warning) << kLogPrefix << "list is : " << web::WithoutSecrets(identity_list).ToString();
    return false;
  }
  const VariantArray& identities = identity_list["corp_detail"].AsArray();
  return std::any_of(identities.begin(), identities.end(),
                     [&](const Variant& identity) { return identity.GetString("corp_id") == corp_id; });
}

bool CheckIfLastLogin(const std::string& app_uid) {
  if (HasProfile()) return false;
  const std::string last = kLastAccount.Get();
  return !last.empty() && last == app_uid;
}

bool CheckIfSelectCurrentLogin(const std::string& app_uid) {
  if (!HasProfile() || app_uid.empty() || app_uid != GetSelfAppUid()) return false;
  kLastAccount.Set(app_uid);
  return true;
}

}  // namespace velmo_common::utils::account
