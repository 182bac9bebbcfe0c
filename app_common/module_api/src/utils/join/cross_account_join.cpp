/*
 * Switches to another corporation's account and joins a meeting there, after asking about a
 * running meeting or recording. PrepareSwitchAndJoin() picks the path: a meeting, waiting room or
 * room switch leads to an alert about leaving, a quick recording to an alert about ending it, and
 * otherwise the switch starts at once. When the user agrees to leave, the pre-meeting model
 * receives the join before the meeting is left or ended. The alert callback checks the state again
 * on a confirming press and may ask anew, so these functions call each other in a circle.
 */
#include "module_api/utils/join/cross_account_join.h"

#include <map>
#include <string>
#include <utility>

#include "base/analytics.h"
#include "framework/models/in_meeting.h"
#include "framework/models/pre_meeting.h"
#include "framework/models/recording.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "module_api/utils/join/join.h"
#include "module_api/utils/join/join_after_switch.h"
#include "module_api/utils/meeting/meeting_item.h"
#include "module_api/utils/members/member_state.h"
#include "module_api/utils/recording/recording_gates.h"
#include "utils/foundation/common_texts.h"
#include "utils/in_meeting/main_meeting.h"
#include "utils/join/switch_to_corporation.h"

namespace velmo_common::utils::join {
namespace {

namespace in_meeting = models::in_meeting;
using framework::UIViewModel;

constexpr char kExposure[] = "e#cross_account_reconfirm_popup#desktop_call#exposure";
constexpr char kGoClick[] = "e#cross_account_reconfirm_popup#desktop_call_go#click";
constexpr char kCancelClick[] = "e#cross_account_reconfirm_popup#desktop_call_cancel#click";

// A type that is not listed is reported without the "cross_account_remind_type" property.
constexpr std::pair<int, const char*> kReportLabels[] = {
    {kCrossAccountCall, "call"}, {kCrossAccountBooking, "booking"}, {kCrossAccountAboutToStart, "about2go"}};

constexpr int kAlertPriority = 75006, kAlertType = 5, kAlertAlignment = 0;
constexpr char kContentColor[] = "4E5461";
constexpr int kLeaveReason = 1;

// Text IDs of one message in two wordings: `booking` for kCrossAccountBooking and `standard` for
// the other types.
struct Text {
  int booking, standard;
};
constexpr Text kTitle{0x565FD4AD_id, 0x45990B83_id};
constexpr Text kInMeetingContent{0x2C999180_id, 0xC181C1B9_id};
constexpr Text kRecordingContent{0x28329D14_id, 0x83021238_id};
constexpr int kLeaveButton = 0xDA60E1FB_id, kEndButton = 0xD38E7A09_id, kCancelButton = 0x11DB0FCF_id;

int TypeOf(const Variant& join) { return join.GetInt32("cross_account_type"); }

// Copies only the parameters that this flow uses. Callers also pass passwords and tokens, which must not be logged.
Variant UsedParameters(const Variant& params) {
  Variant join = VariantMap{{"cross_account_type", params.GetInteger("cross_account_type")}};
  for (const char* key : {"meeting_code", "corp_id", "meeting_id", "invite_id"}) join.Set(key, params.GetString(key));
  return join;
}

void ReportCrossAccountRemind(const std::string& event, int type) {
  const auto flag = [](bool on) { return on ? "1" : "0"; };
  // The flags describe the moment of the call, so a click has to be reported before the meeting or
  // recording that it refers to is ended.
  std::map<std::string, std::string> properties{
      {"cross_account_remind_meeting", flag(inmeeting::IsInMeeting(/*include_joining=*/false))},
      {"cross_account_remind_recording", flag(inmeeting::IsCloudRecording())},
      {"cross_account_remind_sharing", flag(inmeeting::IsScreenSharing())},
      {"cross_account_remind_out_recording", flag(record::IsQuickRecordRunning())}};
  for (const auto& [labelled_type, label] : kReportLabels) {
    if (labelled_type == type) properties["cross_account_remind_type"] = label;
  }
  base::analytics::LogEventWithProperties(event, std::move(properties));
}

void SwitchAndJoin(const Variant& join, const std::string& scene) {
  // The join is registered only if the switch reports success, so a failed switch leaves no join
  // behind.
  if (SwitchToCorporation(join.GetString("corp_id"), scene)) RegisterSwitchAccountAfterCallback(&join);
}

void QuitMeeting(in_meeting::Call function, const Variant& request) {
  Variant result;
  if (!CallModel(function, request, &result)) VELMO_LOG(Notice) << "leave failed" << MeetingItemForLog(result);
}

void LeaveMeeting() {
  VELMO_LOG(Trace) << "leave meeting";
  QuitMeeting(in_meeting::kLeaveMeeting, VariantMap{{"reason_code", kLeaveReason}});
}

void EndMeeting() {
  VELMO_LOG(Trace) << "dissolve meeting";
  Variant meeting = ReadModelMap(in_meeting::kGetMeetingInformation).Get("meeting_item");
  // With create_type 0, the meeting is ended with "delete_meeting" false; other values set it to
  // true.
  meeting.Set("delete_meeting", meeting.GetInt32("create_type") != 0);
  meeting.Set("remove_all_users", true);
  QuitMeeting(in_meeting::kEndMeeting, meeting);
}

// The positive and the neutral button both agree to go on. The negative button, which the alert's
// close button also triggers, does not.
bool IsConfirmation(int button) { return button == UIViewModel::kPositive || button == UIViewModel::kNeutral; }

void ShowRefusal(UIViewModel* view_model) { ShowToast(view_model, GetLocalizedString(common_texts::kRequestFailed)); }

// The pre-meeting model switches the account and joins, once the current meeting is over.
void OnInMeetingButton(UIViewModel* view_model, const Variant& join, int button) {
  if (button == UIViewModel::kNegative) ReportCrossAccountRemind(kCancelClick, TypeOf(join));
  if (!IsConfirmation(button)) return;

  const Variant pending = VariantMap{{"join_meeting_code", join["meeting_code"]},
                                     {"switch_crop_id", join["corp_id"]},
                                     {"join_meeting_id", join["meeting_id"]},
                                     {"join_invite_id", join["invite_id"]},
                                     {"cross_account_type", join["cross_account_type"]},
                                     {"should_switch_crop", true}};
  // The join must be stored before the meeting ends, because the pre-meeting model acts on it at
  // that point. If the model rejects it, the user stays in the meeting.
  const bool accepted = CallModel(models::pre_meeting::kSetPendingJoin, pending);
  ReportCrossAccountRemind(kGoClick, TypeOf(join));
  if (!accepted) {
    VELMO_LOG(Error) << "check param.";
    return ShowRefusal(view_model);
  }
  // The user may have lost the host role while the alert was open.
  if (button == UIViewModel::kNeutral && member::IsSelfHostOrCoHost()) {
    EndMeeting();
  } else {
    LeaveMeeting();
  }
}

void OnQuickRecordButton(UIViewModel* view_model, const Variant& join, int button) {
  if (button != UIViewModel::kPositive) return;
  ReportCrossAccountRemind(kGoClick, TypeOf(join));
  // Without the recording model, nothing could be told to end the recording, so the switch is not
  // started.
  if (!HasModel(models::kRecording)) return;
  // The next call ends the recording.
  if (!HasAccountIn(join.GetString("corp_id"))) return ShowRefusal(view_model);
  CallModel(models::recording::kCrossAccountJoinConfirmed);
  Variant without_invite = join;
  without_invite.Remove("invite_id");
  SwitchAndJoin(without_invite, "switch_account_scene_cross_account_record");
}

bool IsInMeetingOrWaitingRoom() {
  return inmeeting::IsInMeeting(/*include_joining=*/false) || inmeeting::IsInWaitingRoom();
}

// Declared early because this function and MakeConfirmation() call each other.
void AskToLeaveMeeting(UIViewModel* view_model, const Variant& join, const std::function<void()>& declined);

// If the user confirms after entering or leaving a meeting, the alert's question no longer applies. While they join or
// switch rooms, the meeting can't be left. In both cases, `on_button` is not called. Instead, the user is asked again,
// or the join starts over if there is no meeting to leave.
UIViewModel::AlertBuilder MakeConfirmation(UIViewModel* view_model, const Variant& join, Text content, int positive,
                                           void (*on_button)(UIViewModel*, const Variant& join, int button),
                                           const std::function<void()>& declined) {
  const int type = TypeOf(join);
  // The alert outlives this call, so the lambda keeps its own copies of the join and the callback,
  // and notes the meeting in which the question was raised. `view_model` is kept as a bare
  // pointer.
  const auto pressed = [view_model, join, on_button, declined,
                        raised_in = inmeeting::CurrentMainMeeting()](int button) {
    // Waiting concerns only the question about leaving. A quick recording can run outside a
    // meeting, where this condition would hold on a confirming press, and the recording alert
    // would come back without end.
    const bool must_wait = on_button == OnInMeetingButton && (!IsInMeetingOrWaitingRoom() || IsRoomSwitching());
    if (IsConfirmation(button) && (!inmeeting::IsStillIn(raised_in) || must_wait)) {
      ReportCrossAccountRemind(kGoClick, TypeOf(join));
      // `declined` is passed on so that a refusal of the new alert still reaches the caller.
      return inmeeting::CurrentMainMeeting() ? AskToLeaveMeeting(view_model, join, declined)
                                             : PrepareSwitchAndJoin(join, view_model, declined);
    }
    on_button(view_model, join, button);
    // Runs after the button's own handling, and only for presses that confirm nothing. A confirmed
    // join that is refused later does not trigger it.
    if (!IsConfirmation(button) && declined) declined();
  };
  const auto localized = [type](Text text) {
    return GetLocalizedString(type == kCrossAccountBooking ? text.booking : text.standard);
  };
  const AlertTexts texts{localized(kTitle), localized(content), GetLocalizedString(positive),
                         GetLocalizedString(kCancelButton)};
  auto alert = MakeAlert(view_model, texts, pressed);
  alert.SetPriority(kAlertPriority).SetTopMost(true).SetType(kAlertType).SetContentColor(kContentColor);
  // Closing the alert takes the path of the cancel button, so `declined` runs then too.
  alert.SetShowCloseBtn(true).SetCloseBtnClickNegative(true);
  return alert;
}

void AskToLeaveMeeting(UIViewModel* view_model, const Variant& join, const std::function<void()>& declined) {
  auto alert = MakeConfirmation(view_model, join, kInMeetingContent, kLeaveButton, OnInMeetingButton, declined);
  // A host or co-host gets three choices: leave, end the meeting, or cancel. Others don't get the
  // neutral button. OnInMeetingButton() checks the role again on the press.
  if (member::IsSelfHostOrCoHost()) alert.SetNeutralText(GetLocalizedString(kEndButton));
  alert.setAlignment(kAlertAlignment).Show();
  ReportCrossAccountRemind(kExposure, TypeOf(join));
}

}  // namespace

void PrepareJoinCrossAccountMeeting(const Variant* params, UIViewModel* view_model,
                                    std::shared_ptr<const framework::Context>) {
  // Callers of this variant are not told when the user declines. Null parameters end the call
  // without an alert, and the context is not used.
  if (params) PrepareSwitchAndJoin(*params, view_model, /*declined=*/nullptr);
}

void PrepareSwitchAndJoin(const Variant& params, UIViewModel* view_model, const std::function<void()>& declined) {
  // Reducing an already reduced map gives the same map, so the alert callback can start over with
  // the one it kept.
  const Variant join = UsedParameters(params);
  VELMO_LOG(Trace) << "[Cross-Account Meeting] - PrepareJoinCross: " << join.ToString();
  if (!view_model) {
    VELMO_LOG(Warning) << "need show alert, need vm!";
    return;
  }

  // The meeting is dealt with before a recording: if both are active, the question is about
  // leaving.
  if (IsInMeetingOrWaitingRoom() || IsRoomSwitching()) return AskToLeaveMeeting(view_model, join, declined);
  if (!record::IsQuickRecordRunning()) {
    return SwitchAndJoin(join, "switch_account_scene_cross_account_in_meeting");
  }
  MakeConfirmation(view_model, join, kRecordingContent, kEndButton, OnQuickRecordButton, declined).Show();
  ReportCrossAccountRemind(kExposure, TypeOf(join));
}

}  // namespace velmo_common::utils::join
