/*
 * Decides when picture-in-picture may be offered or entered, reports its current state, and
 * handles the move to another meeting. The answers combine server switches, a user setting, the
 * meeting state and values asked from the picture-in-picture model. Nothing is cached here, so
 * each query reads its sources again. For a move, BuildSwitchAlert fills in the question and
 * SwitchToMeeting sends the request; the caller connects the two.
 */
#include "module_api/utils/features/pip.h"

#include <string>

#include "framework/models/picture_in_picture.h"
#include "framework/models/room_switch.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/foundation/setting_item.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"

namespace velmo_common::utils::pip {
namespace {

constexpr SettingItem<bool> kShowPip{"meeting.show_pip_enable", false};

constexpr int kAskSwitchToSubject = 0xC0E68E36_id;  // names the other meeting by "subject"
constexpr int kAskSwitch = 0xB13DF52D_id;
constexpr int kSwitch = 0xED8CDB6A_id;
constexpr int kCancel = 0x3DA5FA84_id;
constexpr int kSwitchingMeeting = 0xBC056AF9_id;

constexpr int kAlertType = 2;
constexpr int kLeftForAnotherMeeting = 13;  // leave reason

// The values must match those that the model delivers under "av_pip_status".
enum AvPipStatus { kNone = 0, kStarting = 2, kStarted = 3, kStopping = 4, kStopped = 5, kNotPrepared = 6 };

// An answer without the status counts as kNone, and thus as not prepared.
int GetAvPipStatus() {
  return GetMapValueOrDefault<int>(AskModel<Variant>(models::picture_in_picture::kGetAvPipStatus), "av_pip_status",
                                   kNone);
}

// Passes false as the default, so these features are opt-in.
bool IsSwitchOn(const char* id) { return GetUIControlConfigBool("inmeeting", id, false); }

}  // namespace

bool IsInPipMode() {
  return GetMapValueOrDefault(AskModel<Variant>(models::picture_in_picture::kGetPipMode), "is_pip_mode", false);
}

// ---- May it be offered? ----

bool IsSupportPip() { return true; }
bool IsPipEnable() { return IsSwitchOn("pip_enable"); }
bool IsPipEnhanceEnable() { return IsSwitchOn("picinpic_enhance_enable_v2"); }
bool IsPipBackgroundUpstreamEnable() { return IsSwitchOn("picinpic_background_upstream"); }
bool IsPipBtnShowInTop() { return IsSwitchOn("inmeeting_top_pip_icon_button"); }
bool IsPipSwitchToHome() { return IsSwitchOn("picinpic_switch_to_home"); }

// Needs the enhanced feature and the user's setting, and no screen share mode. All three are read
// before they are combined, so that the log shows each value even when the first already decides.
bool IsAutoEnterPipEnable() {
  const bool enhanced = IsPipEnhanceEnable();
  const bool wanted = kShowPip.GetThroughIntRead();
  const bool screen_share_mode = inmeeting::IsInScreenShareMode();
  VELMO_LOG(Trace) << "pip_enhance_enable: " << enhanced << ", show_pip_enable: " << wanted
                   << ", is_screen_share_mode: " << screen_share_mode;
  return enhanced && wanted && !screen_share_mode;
}

// ---- AV pip ----

bool IsAVPipEnable() { return IsSwitchOn("ios_videocall_picinpic_switch"); }

bool IsAVPipBeforeMeetingEnable() {
  const bool enabled = IsAVPipEnable();
  VELMO_LOG(Trace) << "av pip before meeting: " << enabled;
  return enabled;
}

// Sharing one's own screen rules it out, unless a whiteboard is being shared. For example, screen
// sharing alone gives false, and together with a whiteboard it gives true. The feature switch
// plays no part here.
bool IsAVPipInMeetingEnable() {
  const bool shares_screen = inmeeting::IsScreenSharingBySelf();
  const bool whiteboard = inmeeting::IsSharingWhiteboard();
  const bool enabled = !shares_screen || whiteboard;
  VELMO_LOG(Trace) << "av pip in meeting: " << enabled << ", is_screen_sharing_by_self: " << shares_screen
                   << ", is_sharing_whiteboard: " << whiteboard;
  return enabled;
}

// Every status other than the two named here counts as prepared, including the stopping and
// stopped ones.
bool IsAVPipPrepared() {
  // Read once, so that both comparisons see the same status even if it changes in between.
  const int status = GetAvPipStatus();
  return status != kNone && status != kNotPrepared;
}

bool IsAVPipWillStartOrStarted() {
  const int status = GetAvPipStatus();
  return status == kStarting || status == kStarted;
}

bool IsAVPipWillStopOrStopped() {
  const int status = GetAvPipStatus();
  return status == kStopping || status == kStopped;
}

// ---- To another meeting ----

bool IsAllowSwitchAllMeeting() { return true; }

// Fills in texts and behaviour only; the caller must attach the handler for the buttons and show
// the alert.
void BuildSwitchAlert(framework::UIViewModel::AlertBuilder* alert, const Variant* meeting) {
  // A null meeting and one without a subject both lead to the general question, so the text never
  // shows an empty name.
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
  // Starts with all fields of the meeting, so that they reach the model along with those set
  // below. A null meeting gives an empty set of parameters.
  Variant parameters = meeting ? *meeting : Variant();
  const std::string code = parameters.GetString("meeting_code");
  VELMO_LOG(Trace) << "SwitchToMeeting: " << code;
  // Set explicitly, so that an entry of this name in the meeting's own data cannot compete with
  // the code.
  parameters.Set("to_meeting_id", uint64_t{0});  // the code names it
  parameters.Set("to_meeting_code", code);
  parameters.Set("leave_reason", kLeftForAnotherMeeting);
  parameters.Set("join_reason", 0);
  parameters.Set("display_message", GetLocalizedString(kSwitchingMeeting));
  // The result is that of the model call and does not tell whether the other meeting was joined.
  return CallModel(models::room_switch::kSwitchRoom, parameters);
}

}  // namespace velmo_common::utils::pip
