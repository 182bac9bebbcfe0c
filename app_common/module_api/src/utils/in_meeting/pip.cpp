/*
 * Answers whether picture-in-picture may be used or is running, and helps the user move from one
 * meeting to another. The answers draw on server switches, a user setting, the sharing state and
 * the status that the picture-in-picture model reports. Nothing is cached here, so two calls can
 * differ. For a move, BuildSwitchAlert() fills in the question and SwitchToMeeting() sends the
 * request to the room switch model.
 */
#include "module_api/utils/in_meeting/pip.h"

#include <cstdint>
#include <string>

#include "framework/models/picture_in_picture.h"
#include "framework/models/room_switch.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/foundation/setting_item.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "utils/foundation/one_of.h"

namespace velmo_common::utils::pip {
namespace {

constexpr int kAskSwitchToSubject = 0xC0E68E36_id;  // Takes the argument "subject".
constexpr int kAskSwitch = 0xB13DF52D_id;
constexpr int kSwitch = 0xED8CDB6A_id;
constexpr int kCancel = 0x3DA5FA84_id;
constexpr int kSwitching = 0xBC056AF9_id;

constexpr int kAlertType = 2;
constexpr int kLeaveReasonSwitch = 13;
constexpr int kJoinReasonDefault = 0;

constexpr SettingItem<bool> kShowPip{"meeting.show_pip_enable", false};

// Values of "av_pip_status".
constexpr int kUnprepared[] = {0, 6};
// Status 1 is in none of the three lists: it counts as prepared, but neither as starting nor as
// stopping.
constexpr int kStartingOrStarted[] = {2, 3};
constexpr int kStoppingOrStopped[] = {4, 5};

// The last argument makes a feature count as off when the server has not configured its switch.
bool IsSwitchOn(const char* id) { return GetUIControlConfigBool("inmeeting", id, false); }

int GetAvPipStatus() {
  // An answer without the key reads as 0, which is in kUnprepared.
  return GetMapValueOrDefault(AskModel<Variant>(models::picture_in_picture::kGetAvPipStatus), "av_pip_status", 0);
}

}  // namespace

bool IsSupportPip() { return true; }
bool IsAllowSwitchAllMeeting() { return true; }

bool IsPipEnable() { return IsSwitchOn("pip_enable"); }
bool IsAVPipEnable() { return IsSwitchOn("ios_videocall_picinpic_switch"); }
bool IsPipEnhanceEnable() { return IsSwitchOn("picinpic_enhance_enable_v2"); }
bool IsPipBackgroundUpstreamEnable() { return IsSwitchOn("picinpic_background_upstream"); }
bool IsPipBtnShowInTop() { return IsSwitchOn("inmeeting_top_pip_icon_button"); }
bool IsPipSwitchToHome() { return IsSwitchOn("picinpic_switch_to_home"); }

bool IsAVPipBeforeMeetingEnable() {
  const bool enabled = IsAVPipEnable();
  VELMO_LOG(Trace) << "av pip before meeting: " << enabled;
  return enabled;
}

bool IsAVPipInMeetingEnable() {
  const bool shares_screen = inmeeting::IsScreenSharingBySelf();
  const bool shares_whiteboard = inmeeting::IsSharingWhiteboard();
  // A shared whiteboard lifts the ban that screen sharing imposes: both together give true, the
  // screen alone gives false.
  const bool enabled = !shares_screen || shares_whiteboard;
  VELMO_LOG(Trace) << "av pip in meeting: " << enabled << ", sharing screen: " << shares_screen
                   << ", sharing whiteboard: " << shares_whiteboard;
  return enabled;
}

bool IsAutoEnterPipEnable() {
  // The three values are read up front and not in the return expression, where a false one would
  // keep the later ones from being read and logged.
  const bool server_allows = IsPipEnhanceEnable();
  const bool user_allows = kShowPip.GetThroughIntRead();
  const bool screen_share_mode = inmeeting::IsInScreenShareMode();
  VELMO_LOG(Trace) << "auto enter pip, switch: " << server_allows << ", setting: " << user_allows
                   << ", screen share mode: " << screen_share_mode;
  return server_allows && user_allows && !screen_share_mode;
}

bool IsInPipMode() {
  return GetMapValueOrDefault(AskModel<Variant>(models::picture_in_picture::kGetPipMode), "is_pip_mode", false);
}

bool IsAVPipPrepared() { return !IsOneOf(GetAvPipStatus(), kUnprepared); }
bool IsAVPipWillStartOrStarted() { return IsOneOf(GetAvPipStatus(), kStartingOrStarted); }
bool IsAVPipWillStopOrStopped() { return IsOneOf(GetAvPipStatus(), kStoppingOrStopped); }

void BuildSwitchAlert(framework::UIViewModel::AlertBuilder* alert, const Variant* meeting) {
  if (!alert) return;
  // A missing meeting and a meeting without a subject both get the general question, because the
  // subject is empty in either case.
  const std::string subject = meeting ? meeting->GetString("subject") : "";
  alert->SetType(kAlertType)
      .SetContent(subject.empty() ? GetLocalizedString(kAskSwitch)
                                  : FormatString(kAskSwitchToSubject).Arg("subject", subject).Str())
      .SetPositiveText(GetLocalizedString(kSwitch))
      .SetNegativeText(GetLocalizedString(kCancel))
      .SetAutoDismiss(true)
      .SetCustomViewData(VariantMap{{"disable_ios_back_inmeeting_alert", true}});
}

bool SwitchToMeeting(const Variant* meeting) {
  if (!meeting) return false;
  const std::string code = meeting->GetString("meeting_code");
  VELMO_LOG(Trace) << "SwitchToMeeting: " << code;
  // Works on a copy, so the caller's map keeps its values. The meeting's other fields travel
  // along, except where the keys below overwrite them.
  Variant parameters = *meeting;
  // The target is identified by its code; the ID of 0 replaces one that the copied map might hold.
  parameters.Set("to_meeting_id", uint64_t{0});
  parameters.Set("to_meeting_code", code);
  parameters.Set("leave_reason", kLeaveReasonSwitch);
  parameters.Set("join_reason", kJoinReasonDefault);
  parameters.Set("display_message", GetLocalizedString(kSwitching));
  return CallModel(models::room_switch::kSwitchRoom, parameters);
}

}  // namespace velmo_common::utils::pip
