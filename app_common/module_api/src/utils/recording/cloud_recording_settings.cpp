#include "module_api/utils/recording/cloud_recording_settings.h"

#include <utility>

#include "framework/models/recording.h"
#include "framework/models/ui_control_config.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/meeting/configuration_update.h"
#include "module_api/utils/recording/recording_gates.h"
#include "utils/recording/fixed_mode_type.h"
#include "utils/recording/recording_switches.h"
#include "utils/web/log_values.h"

namespace velmo_common::utils::record {
namespace {

constexpr int kAudioLocked = 0xAC2A5338_id;

constexpr char kTypeSwitch[] = "cloud-record-host-lock";
constexpr char kNoHostLayout[] = "auto-record-host-designation-layout-disable";

constexpr std::pair<const char*, const char*> kCheckedSwitches[] = {
    {"cloud_record_audio_checked", "record-audio"},
    {"cloud_record_fixed_mode_checked", "cloud_record_fixed_mode_checked"},
    {"cloud_record_multi_mode_shared_screen_checked", "cloud_record_multi_mode_shared_screen_checked"},
    {"cloud_record_multi_mode_speaker_checked", "cloud_record_multi_mode_speaker_checked"},
};

int GetSwitch(const char* id, int def = kOff) { return GetUIControlConfigInt(kRecording, id, def); }
bool IsOn(const char* id) { return GetSwitch(id) == kOn; }
bool IsHostLockEnable() { return GetSwitch("auto-record-host-designation-lock") == kOff; }

int ToOfferedType(int type, bool host_lock, bool host_layout) {
  const bool is_withdrawn =
      (type == kHostDesignation && !host_lock) || (type == kHostDesignationLayout && !host_layout);
  return is_withdrawn ? kNoDesignation : type;
}

void AddFixedMode(Variant& record) {
  const bool host_lock = IsHostLockEnable();
  const bool host_layout = IsAbilityAutoRecordLayoutEnable();
  record.Set("cloud_record_fixed_mode_checked", GetSwitch("cloud_record_fixed_mode_checked", kOn) != kOff);
  record.Set("cloud_record_fixed_mode_host_lock_enable", host_lock);
  record.Set("cloud_record_fixed_mode_host_layout_enable", host_layout);
  if (host_lock || host_layout) {
    record.Set("cloud_record_fixed_mode_type", ToOfferedType(GetSwitch(kTypeSwitch), host_lock, host_layout));
  }
  record.Set("cloud_record_fixed_mode_lock", false);
  record.Set("cloud_record_fixed_mode_lock_alert", "");
  record.Set("cloud_record_fixed_mode_pulldown_lock", false);
}

void AddMultiMode(Variant& record) {
  const bool is_enabled = GetCloudRecordMultiModeEnable();
  record.Set("cloud_record_multi_mode_enable", is_enabled);
  record.Set("cloud_record_setting_use_new_ui", is_enabled);
  for (const char* id : {"cloud_record_multi_mode_shared_screen_checked", "cloud_record_multi_mode_speaker_checked"}) {
    record.Set(id, IsOn(id));
  }
  record.Set("cloud_record_multi_mode_lock", false);
  record.Set("cloud_record_multi_mode_lock_alert", "");
}

void AddAudio(Variant& record) {
  const bool is_locked = IsOn("cloud-record-lock");
  record.Set("cloud_record_audio_checked", IsOn("record-audio"));
  record.Set("cloud_record_audio_lock", is_locked);
  record.Set("cloud_record_audio_lock_alert", is_locked ? GetLocalizedString(kAudioLocked) : "");
}

}  // namespace

void GetCloudRecordSetting(Variant& record) {
  const bool is_enabled = IsOn("cloud-record-switch");
  record.Set("cloud_record_setting_enable", is_enabled);
  if (is_enabled) {
    AddFixedMode(record);
    AddMultiMode(record);
    AddAudio(record);
  }
  VELMO_LOG(Trace) << "cloud record setting from ability: " << web::WithoutSecrets(record).ToString();
}

void SetCloudRecordSetting(const Variant& record) {
  if (!record.IsMap()) return;
  Variant switches;
  if (record.Has("cloud_record_fixed_mode_type")) switches.Set(kTypeSwitch, record["cloud_record_fixed_mode_type"]);
  for (const auto& [member, id] : kCheckedSwitches) {
    if (record.Has(member)) switches.Set(id, record.GetBoolean(member) ? kOn : kOff);
  }
  VELMO_LOG(Trace) << "cloud record setting sync ability: " << web::WithoutSecrets(record).ToString();
  Variant update;
  MakeSetConfigVariant(kRecording, &switches, &update);
  CallModel(models::ui_control_config::kUpdateSwitches, update);
}

bool IsMultiRecordAllDisable(const Variant& record) {
  const bool use_new_ui = record.GetBoolean("cloud_record_setting_use_new_ui");
  bool is_locked = record.GetBoolean("cloud_record_fixed_mode_pulldown_lock");
  if (use_new_ui) {
    is_locked = is_locked && record.GetBoolean("cloud_record_fixed_mode_lock") &&
                record.GetBoolean("cloud_record_multi_mode_lock");
  }
  VELMO_LOG(Trace) << (!is_locked ? "return false" : use_new_ui ? "use new ui, all lock" : "use old ui, pulldown_lock");
  return is_locked;
}

int GetAbilityAutoRecordHostLockValue() {
  const bool host_layout = GetSwitch(kNoHostLayout) == kOff;
  const bool host_lock = IsHostLockEnable();
  const int type = GetSwitch(kTypeSwitch);
  VELMO_LOG(Trace) << "cloud_record_layout_enable: " << host_layout << ", cloud_record_host_enable: " << host_lock
                   << ", value: " << type;
  return ToOfferedType(type, host_lock, host_layout);
}

bool IsAbilityAutoRecordLayoutEnable() {
  return GetInMeetingAbilityState(kNoHostLayout, GetSwitch(kNoHostLayout)) == kOff;
}

Variant GetCloudRecordInMeetingSetting() {
  return ReadModelAnswer(models::recording::kGetCloudRecordSetting, Variant(VariantType::kMap));
}

int GetLookAngleTypeWhenBeginCloudRecord() {
  const auto type = AskModel<int64_t>(models::recording::kGetLookAngleAtStart);
  if (type <= 0) return 0;
  VELMO_LOG(Trace) << "get look angle type when begin cloud record, type: " << type;
  return static_cast<int>(type);
}

}  // namespace velmo_common::utils::record
