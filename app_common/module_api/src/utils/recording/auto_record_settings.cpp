#include "module_api/utils/recording/auto_record_settings.h"

#include <map>
#include <string>

#include "framework/models/pre_meeting.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/process_singleton.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/identity/local_account.h"
#include "module_api/utils/recording/recording_gates.h"
#include "utils/recording/recording_switches.h"
#include "utils/web/log_values.h"

namespace velmo_common::utils::record {
namespace {

// The user's integer switches are 0 until the user has chosen.
constexpr int kNotChosen = 0;
enum RecordType { kLocal = 1, kCloud = 2 };
enum StartTrigger { kMemberJoins = 1, kHostJoins = 2 };

int GetUserSwitch(const char* id) { return GetUIControlConfigInt(kRecording, id, kNotChosen); }

// The first default of an account is kept, so that ticking the check box does not change the trigger beside it.
int GetDefaultStartTrigger(bool is_on) {
  auto& trigger_by_account = ProcessSingleton<std::map<std::string, StartTrigger>>::Get();
  VELMO_LOG(Notice) << " Need to reset member_or_host_auto_record value.";
  const auto [entry, is_new] = trigger_by_account.emplace(GetSelfAppUid(), is_on ? kMemberJoins : kHostJoins);
  if (is_new)
    VELMO_LOG(Notice) << " Need to reset member_or_host_auto_record value to " << (is_on ? "member." : "host.");
  return entry->second;
}

void GetPersonalAutoRecordSettingConfig(Variant& setting) {
  const int user_switch = GetUserSwitch("user_auto_record_switch");
  const bool can_choose_trigger = IsAutoRecordEnableMemberOrHostJoinConfigAbility();
  int trigger = GetUserSwitch("member_or_host_auto_record_type");
  VELMO_LOG(Trace) << "Initial user_auto_record_switch: " << user_switch
                   << ", enable_member_or_host_auto_record: " << can_choose_trigger
                   << ", member_or_host_auto_record_type: " << trigger;
  if (can_choose_trigger && trigger == kNotChosen) trigger = GetDefaultStartTrigger(user_switch == kOn);

  setting.Set("checked", user_switch == kOn);
  setting.Set("type", kCloud);
  setting.Set("enable_member_or_host_auto_record", can_choose_trigger);
  setting.Set("style", can_choose_trigger ? 1 : 0);
  setting.Set("member_or_host_auto_record_type", trigger);
  VELMO_LOG(Trace) << "ability config: member_or_host_auto_record_type: " << trigger;
}

void GetEnterpriseAutoRecordSettingConfig(Variant& setting) {
  const int user_type = GetUserSwitch("user_auto_record_type");
  const int user_switch = GetUserSwitch("user_auto_record_switch");
  const Variant config = AskModelMap(models::pre_meeting::kGetAutoRecordConfig);
  VELMO_LOG(Trace) << "Auto record config: " << web::WithoutSecrets(config).ToString();

  const bool has_cloud = config["cloud_record_ability"].AsBoolean();
  const bool has_local = IsLocalRecordEnable() && config["local_record_ability"].AsBoolean();
  const bool is_locked = config["auto_record_lock"].AsBoolean();
  VELMO_LOG(Trace) << "user_auto_record_type: " << user_type << ", user_auto_record_switch: " << user_switch
                   << ", cloud_record_enabled: " << has_cloud << ", local_record_enabled: " << has_local;
  setting.Set("cloud_record_ability", has_cloud);
  setting.Set("local_record_ability", has_local);
  setting.Set("auto_start_when_any_member_join", config["auto_record_cloud_start_member_join"].AsBoolean());
  setting.Set("locked", is_locked);
  if (!has_cloud && !has_local) {
    setting.Set("enabled", false);
    return;
  }

  const bool has_both = has_cloud && has_local;
  const bool user_type_is_unavailable = (user_type == kCloud && !has_cloud) || (user_type == kLocal && !has_local);
  const bool use_preset = is_locked || user_switch == kNotChosen;
  setting.Set("style", has_both ? 1 : 0);
  setting.Set("checked",
              use_preset ? config["auto_record_check"].AsBoolean() : user_switch == kOn && !user_type_is_unavailable);
  if (!has_both) {
    setting.Set("type", has_local ? kLocal : kCloud);
  } else if (is_locked || user_type == kNotChosen) {
    setting.Set("type", config["auto_record_default"] == kLocal ? kLocal : kCloud);
  } else {
    setting.Set("type", user_type);
  }
}

}  // namespace

void GetAutoRecordSettingConfig(Variant& setting) {
  const bool is_offered = GetUIControlConfigBool(kRecording, "auto_record_ability_enabled", true);
  setting.Set("enabled", is_offered);
  if (is_offered && IsAccountPersonal()) {
    GetPersonalAutoRecordSettingConfig(setting);
  } else if (is_offered) {
    GetEnterpriseAutoRecordSettingConfig(setting);
  }
  VELMO_LOG(Trace) << "GetAutoRecordSettingConfig " << web::WithoutSecrets(setting).ToString();
}

bool IsAutoRecordEnableMemberOrHostJoinConfigAbility() {
  const bool is_offered = GetUIControlConfigBool(kRecording, "enable_member_or_host_auto_record", false);
  if (!IsAccountPersonal()) return false;
  VELMO_LOG(Trace) << "enable_member_or_host_auto_record: " << is_offered;
  return is_offered;
}

}  // namespace velmo_common::utils::record
