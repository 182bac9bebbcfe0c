/*
 * Shows an in-meeting alert with a countdown on its leave button and takes the user out of the
 * meeting when the countdown reaches zero. Once the view is attached, model events open and close
 * the alert, and a repeating timer rewrites the button text through the delegate. An answer and
 * the last tick both go through EndCountdown, which runs the caller's callback before the meeting
 * is left. The view model has to be set before the first show event. Calls to the delegate may
 * destroy the manager, so the code that follows them tests for that before it touches a member.
 */
#include "module_api/utils/alerts/one_person_overtime_manager.h"

#include <string>
#include <utility>

#include "framework/models/one_person_overtime.h"
#include "framework/string_formatter.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/members/member_lookup.h"
#include "utils/foundation/durations.h"
#include "utils/in_meeting/main_meeting.h"

namespace velmo {
namespace {

namespace overtime = models::one_person_overtime;
using namespace velmo_common::utils;
using framework::UIViewModel;

// Sets both the first label and the start of the tick counter, so the label made with 10 is
// followed by 9 on the first tick.
constexpr int kCountdownSeconds = 10;
constexpr int64_t kTickMs = 1000;
constexpr int kAlertType = 2;

constexpr int kLeaveButton = 0x5EC5055B_id;
constexpr int kContinueButton = 0x31810C0D_id;
constexpr int kCheckBox = 0x88E9AB71_id;

constexpr char kShownEvent[] = "meetingpage_endoftimeoutalert_null_null_null_null_explore";
constexpr char kQuitEvent[] = "meetingpage_endoftimeoutalert_null_null_null_quit_click";
constexpr char kContinueEvent[] = "meetingpage_endoftimeoutalert_null_null_null_continue_click";

// Values of "operation_type".
constexpr char kQuitByUser[] = "1";
constexpr char kQuitByCountdown[] = "2";

std::string LeaveButtonText(int seconds_left) {
  return FormatString(kLeaveButton).Arg("time_count", seconds_left).Str();
}

UIViewModel::AlertBuilder MakeOvertimeAlert(UIViewModel* view_model, const Variant& data) {
  // Rounded down to whole minutes: 150 seconds gives 2, and the default of 0 gives 0.
  const int64_t minutes = GetInMeetingAbilityState("one-person-overtime-duration", 0) / kSecondsPerMinute;
  const AlertTexts texts{
      data.GetString("alert_title"),
      framework::StringFormatter(data.GetString("alert_content_raw")).Arg("time_minutes", minutes).Str(),
      LeaveButtonText(kCountdownSeconds), GetLocalizedString(kContinueButton)};
  return MakeAlert(view_model, texts)
      .SetContentColor("vel_color_text_secondary")
      .SetTopMost(true)
      .SetType(kAlertType)
      .SetCheckBoxText(GetLocalizedString(kCheckBox))
      .SetCheckBoxChecked(false)
      .SetAutoDismiss(true);
}

// Ticking the check box turns the overtime check off.
void ContinueMeeting(bool is_checked) {
  // The setting is the inverse of the box: a ticked box sends "enable_overtime" as false, and
  // kContinueMeeting is then not sent. No manager state is used here, so this may run after the
  // manager is gone.
  CallModel(overtime::kSetOvertime, VariantMap{{"enable_overtime", !is_checked}, {"is_user_selected", true}});
  if (!is_checked) CallModel(overtime::kContinueMeeting);
  analytics::LogEventWithBoolProperty(kContinueEvent, "check_type_sub", is_checked);
}

}  // namespace

ShowOnePersonOvertimeAlertManager::ShowOnePersonOvertimeAlertManager() { VELMO_LOG(Trace) << "alloc"; }
ShowOnePersonOvertimeAlertManager::~ShowOnePersonOvertimeAlertManager() { VELMO_LOG(Trace) << "dealloc"; }

void ShowOnePersonOvertimeAlertManager::SetViewModel(framework::StatefulViewModel* view_model) {
  VELMO_LOG(Trace) << "SetViewModel " << view_model;
  view_model_ = view_model;
}

void ShowOnePersonOvertimeAlertManager::SetDelegate(IShowOnePersonOvertimeAlertManagerDelegate* delegate) {
  VELMO_LOG(Trace) << "SetDelegate " << delegate;
  delegate_ = delegate;
  // Ticks update the button and leave the meeting through the delegate, so the countdown has no
  // use without one. An open alert is not closed here.
  if (!delegate) countdown_.reset();
}

void ShowOnePersonOvertimeAlertManager::SetViewAttached() {
  is_attached_ = true;
  events_.Subscribe({
      {overtime::kShowAlert, Handler(this, &ShowOnePersonOvertimeAlertManager::OnShowOnePersonTimeDissolveAlert)},
      {overtime::kDismissAlert, Handler(this, &ShowOnePersonOvertimeAlertManager::OnDismissOnePersonTimeDissolveAlert)},
  });
}

// A running countdown keeps its alert past the detach, so that it can still end the meeting;
// OnCountdownTick closes the alert at zero. The event subscriptions stay too, which is why the
// show handler tests `is_attached_`.
void ShowOnePersonOvertimeAlertManager::SetViewDetached() {
  is_attached_ = false;
  if (!countdown_) DisposeOnePersonOvertimeAlert();
}

void ShowOnePersonOvertimeAlertManager::OnShowOnePersonTimeDissolveAlert(const Variant* data) {
  if (!is_attached_) return;
  const auto alive = life_.weak_from_this();
  if (delegate_) delegate_->OnePersonOvertimeNeedShowBottomExitMeetingDialog(false);
  // The delegate call above may have destroyed the manager or detached the view. Expiry is tested
  // first because `is_attached_` is itself a member.
  if (alive.expired() || !is_attached_) return;
  ShowOnePersonOvertimeAlert(data, [this] {
    if (delegate_) delegate_->OnePersonOvertimeNeedShowBottomExitMeetingDialog(true);
  });
}

void ShowOnePersonOvertimeAlertManager::OnDismissOnePersonTimeDissolveAlert(const Variant* unused) {
  DisposeOnePersonOvertimeAlert();
}

// Replaces the alert and countdown of an earlier call. `on_end` runs when the user answers or the
// countdown reaches zero while still in the same meeting, but not when the alert is disposed of or
// replaced.
void ShowOnePersonOvertimeAlertManager::ShowOnePersonOvertimeAlert(const Variant* data, std::function<void()> on_end) {
  VELMO_LOG(Trace) << "ShowOnePersonOvertimeAlert";
  if (!view_model_) {
    VELMO_LOG(Error) << "view_model_ is null.";
    return;
  }
  DisposeOnePersonOvertimeAlert();

  // Takes a copy of `on_end`, which the tick below moves away. A null answer counts as an unticked
  // box.
  const auto answered = [this, on_end](int64_t alert_id, int button, Variant* answer) {
    // A late answer to a replaced alert must not stop the new countdown.
    if (alert_id == alert_id_) OnAlertAnswered(button, answer && answer->GetBoolean("checkbox_state"), on_end);
  };
  auto alert = MakeOvertimeAlert(view_model_, data ? *data : Variant::Null());
  alert_id_ = alert.SetInteractiveFunc(WhileAlive(&life_, answered)).Create();
  // Answers and ticks are checked against this meeting, so an alert that outlives it cannot take
  // the user out of the next one.
  main_meeting_ = inmeeting::CurrentMainMeeting();

  // Mutable because the lambda owns the counter: starting from 10, the first tick passes 9 and the
  // tenth passes 0.
  const auto tick = [this, on_end = std::move(on_end), seconds_left = kCountdownSeconds]() mutable {
    OnCountdownTick(--seconds_left, on_end);
  };
  countdown_ = timer::CreateTimer(WhileAlive(&life_, tick), BASE_HERE);
  countdown_->Start(kTickMs, /*repeat=*/true);
  analytics::LogEvent(kShownEvent);
  alert.Show();
}

void ShowOnePersonOvertimeAlertManager::DisposeOnePersonOvertimeAlert() {
  countdown_.reset();
  if (alert_id_ != 0) DisposeAlert(alert_id_);
}

// Reports the choice, and tells the model if the user continues, even if `on_end` destroys the manager.
void ShowOnePersonOvertimeAlertManager::OnAlertAnswered(int button, bool is_checked, std::function<void()> on_end) {
  // The alert's meeting is over for this user, so neither `on_end` nor an event follows and just
  // the ticks stop.
  if (!inmeeting::IsStillIn(main_meeting_)) return countdown_.reset();
  const bool may_leave = EndCountdown(std::move(on_end));
  // A button other than the positive one counts as continuing, whichever it is.
  if (button != UIViewModel::kPositive) return ContinueMeeting(is_checked);
  analytics::LogEventWith2Properties(kQuitEvent, "check_type_sub", is_checked ? "1" : "0", "operation_type",
                                     kQuitByUser);
  if (may_leave) LeaveMeeting();
}

void ShowOnePersonOvertimeAlertManager::OnCountdownTick(int seconds_left, const std::function<void()>& on_end) {
  if (!inmeeting::IsStillIn(main_meeting_)) return DisposeOnePersonOvertimeAlert();
  VELMO_LOG(Trace) << "one_person_kick_out_times:" << seconds_left;
  if (seconds_left > 0) {
    Variant update = VariantMap{{"positive", LeaveButtonText(seconds_left)}};
    return UpdateAlertUI(alert_id_, &update);
  }
  const int64_t alert_id = alert_id_;         // `on_end` may show another alert.
  if (!is_attached_) DisposeAlert(alert_id);  // It would stay open in the next meeting.
  if (!EndCountdown(on_end)) return;
  // Someone else has joined since the alert opened, for example when the count is 2, so the user
  // stays.
  if (member::GetUserCount() != 1) return DisposeAlert(alert_id);
  LeaveMeeting();
  // Touches no member, so it may follow LeaveMeeting() even if the delegate destroys the manager
  // there.
  analytics::LogEventWithProperty(kQuitEvent, "operation_type", kQuitByCountdown);
}

// Returns false if `on_end` destroyed the manager or left the meeting. The timer stops first, because `on_end` may
// start a new countdown.
bool ShowOnePersonOvertimeAlertManager::EndCountdown(std::function<void()> on_end) {
  // `on_end` is taken by value because a tick passes a reference into its own timer callback,
  // which the reset below may destroy.
  const auto alive = life_.weak_from_this();
  countdown_.reset();
  if (on_end) on_end();
  return !alive.expired() && inmeeting::IsStillIn(main_meeting_);
}

void ShowOnePersonOvertimeAlertManager::DisposeAlert(int64_t alert_id) {
  VELMO_LOG(Trace) << "DisposeAlert " << alert_id;
  if (view_model_) view_model_->DisposeAlert(alert_id);
}

void ShowOnePersonOvertimeAlertManager::LeaveMeeting() {
  VELMO_LOG(Trace) << "LeaveMeeting " << delegate_;
  if (delegate_) delegate_->OnePersonOvertimeQuitMeeting();
}

void ShowOnePersonOvertimeAlertManager::UpdateAlertUI(int64_t alert_id, Variant* update) {
  if (delegate_) delegate_->OnePersonOvertimeUpdateAlertUI(alert_id, update);
}

}  // namespace velmo
