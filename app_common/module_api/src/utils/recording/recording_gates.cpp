/*
 * Answers questions about what recording features are available, from server switches, model calls
 * and stored settings. Nothing is cached here, so an answer can change between two calls. The
 * switches are encoded in different ways (booleans, 1 for on and 2 for off, levels, strings), and
 * each function has to keep the comparison that fits its switch. ForceClearQuickRecordRunningState
 * is the one that resets state.
 */
#include "module_api/utils/recording/recording_gates.h"

#include "framework/models/authorization.h"
#include "framework/models/mixed_rollout.h"
#include "framework/models/recording.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/foundation/setting_item.h"
#include "module_api/utils/identity/local_account.h"
#include "module_api/utils/meeting/current_meeting.h"
#include "module_api/utils/members/webinar.h"
#include "utils/recording/recording_switches.h"

namespace velmo_common::utils::record {
namespace {

constexpr char kQuickRecord[] = "quick_record_ability";  // A group of server switches.

constexpr int kMultiModeOpen = 2;  // A rollout level.

constexpr SettingItem<bool> kHideTipFromAudience{"webinar_audience_remove_record_notify_switch.enable", true};
constexpr SettingItem<int> kTranscodeError{"meeting.record.transcode_error_flag", 0};
constexpr SettingItem<int> kQuickRecordTranscodeError{"quick_record.transcode.error_flag", 0};

// Both multi-mode checks read this level. Level 1 is a hit but not enabled, level 2 is both, and
// the fallback 0 is neither.
int GetMultiModeLevel() { return GetUIControlConfigInt(kRecording, "cloud_record_multi_mode_gray_level", 0); }

}  // namespace

// ---- Running recordings ----

bool IsQuickRecordRunning() { return CallModel(models::recording::kIsQuickRecordRunning); }

// The two error flags are reset whatever the model call returns, to the same 0 that they have by
// default.
void ForceClearQuickRecordRunningState() {
  CallModel(models::recording::kEndQuickRecord, VariantMap{{"from", "app_close"}, {"cancel_and_upload", false}});
  kTranscodeError.SetThroughFunction4(0);
  kQuickRecordTranscodeError.SetThroughFunction4(0);
}

// Both 0 and -1 count as stopped; any other state, even another negative one, does not.
bool IsRecordStateStop(int state) { return state == 0 || state == -1; }

// ---- Permission to record ----

bool IsRecordVisible() {
  // An attendee is refused before any model or switch is asked.
  if (webinar::SelfIsAttendee()) return false;
  const bool in_cloud = AskModel<bool>(models::recording::kIsCloudRecordEnabled);
  // If the cloud is off, the list switch is not read. The local check in the return line runs only
  // if the cloud alone does not make recording visible.
  const bool is_listed = in_cloud && GetAbilityConfigItem("history_meetings_detail_clound_record_list_enable", true);
  VELMO_LOG(Trace) << "cloud_record_enable: " << in_cloud << ", is_cloud: " << is_listed;
  return is_listed || IsLocalRecordEnable();
}

bool IsLocalRecordEnable() {
  const bool is_enabled = GetAbilityConfigItem("enable_record_ability_new", false);
  VELMO_LOG(Trace) << "is_record_ability_enabled: " << is_enabled;
  // The model is asked whether recording is barred, not whether it is allowed, hence the negation.
  // It is asked only when the ability is on.
  return is_enabled && !AskModel<bool>(models::authorization::kIsLocalRecordBarred);
}

bool IsCloudRecordEnable() { return true; }
bool GetQuickRecordEnable() { return GetUIControlConfigBool(kQuickRecord, "quick_record_enable", false); }

bool GetQuickRecordMixGrayEnable() {
  return AskModel<Variant>(models::mixed_rollout::kGetQuickRecordRollout).GetBoolean("quick_record_mix_gray_enable");
}

bool GetCloudRecordEntranceSupportCoHost() {
  return GetUIControlConfigBool(kRecording, "cloud_record_setting_entrance_support_co_host", true);
}

// ---- Multi-mode ----

bool GetCloudRecordMultiModeHitGray() { return GetMultiModeLevel() > 0; }
bool GetCloudRecordMultiModeEnable() { return GetMultiModeLevel() == kMultiModeOpen; }

bool IsEnableMultiRecordRestart() {
  // The comparison with kOn is needed because kOff is 2, which would count as true in a plain
  // test.
  return GetUIControlConfigInt(kRecording, "multi_record_restart_enable", kOff) == kOn;
}

bool GetMultiRecordPayGuideNeedShow() {
  // The switch holds JSON text, so the fallback is an empty object that can still be parsed.
  const auto guide = web::GetUIControlConfigString(kRecording, "multi_record_pay_guide_info", "{}");
  return Variant::FromJsonStr(guide).GetBoolean("show_pay_guide");
}

// ---- Recording list, transcripts and file uploads ----

bool GetRecordListBatchDeleteEnable() {
  return GetUIControlConfigBool(kQuickRecord, "meetlog_record_list_batch_delete_switch", true);
}

int GetRecordListBatchDeleteUpperLimit() {
  constexpr int kUsualLimit = 60;
  return GetUIControlConfigInt(kQuickRecord, "meetlog_record_list_batch_delete_upper_limit", kUsualLimit);
}

bool GetRecordClipCoverMiddleEnable() {
  return GetUIControlConfigBool(kQuickRecord, "meetlog_record_clip_cover_middle_enable", false);
}

// The server switch is the whole answer outside a meeting. In a meeting it is only the default for
// the meeting's own ability, so a switch that is on can still give false there.
bool IsTranscriptEnable(bool in_meeting) {
  constexpr char kVisible[] = "cloud-record-transcript-setting-visible";
  const bool def = GetUIControlConfigBool(kRecording, kVisible, true);
  const bool is_enabled = in_meeting ? EnableMeetingSettingAbility(kVisible, def) : def;
  VELMO_LOG(Trace) << " default value = " << def << ", transcript_enable = " << is_enabled;
  return is_enabled;
}

// A personal account depends on the client switch alone. Other accounts need both switches and
// "allow_members_use_upload" equal to "1", so a missing permission counts as a refusal. With both
// switches on and the permission at "0", the entrance shows for a personal account and is hidden
// for the others.
bool GetUploadFileEntranceIsVisible() {
  // The fallback 0 is neither kOn nor kOff, and it counts as not on.
  const bool by_server = GetUIControlConfigInt(kRecording, "gray_cloud_record_upload_switch", 0) == kOn;
  const bool by_client = GetUIControlConfigBool(kQuickRecord, "local_upload_file_enable_switch", false);
  const bool is_personal = IsAccountPersonal();
  VELMO_LOG(Trace) << "web_gray_upload_file_entrance:" << by_server << " client_gray_upload_file_entrance:" << by_client
                   << "is_personal" << is_personal;
  if (is_personal) return by_client;
  return by_server && by_client && web::GetUIControlConfigString(kRecording, "allow_members_use_upload", "") == "1";
}

bool GetUploadFileEntranceGuideIsVisible() {
  return GetUIControlConfigBool(kQuickRecord, "local_upload_guide_enable_switch", false);
}

int GetUserSelectFileFeatureLevel() {
  return GetUIControlConfigInt(kRecording, "record_path_user_select_file_feature_switch", 0);
}

// ---- Other switches ----

bool GetLocalRecordNeedMonitorCPU() {
  return GetUIControlConfigBool("record-transcode", "local_record_cpu_monitor_switch", false);
}

bool IsCastSupportVoiceAlert() { return GetUIControlConfigBool(kRecording, "is_cast_support_voice_alert", false); }

// True only for an attendee of a webinar. The setting starts as true, so it matters only once it
// has been turned off.
bool IsWebinarAudienceRemoveRecordEnable() {
  const bool is_wanted = kHideTipFromAudience.GetThroughIntRead();
  return is_wanted && webinar::IsMeetingWebinar() && webinar::SelfIsAttendee();
}

}  // namespace velmo_common::utils::record
