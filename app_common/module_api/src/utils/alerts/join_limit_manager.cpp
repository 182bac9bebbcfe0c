#include "module_api/utils/alerts/join_limit_manager.h"

#include <cstdint>
#include <utility>

#include "framework/models/authorization.h"
#include "framework/models/in_meeting.h"
#include "framework/models/recording.h"
#include "framework/models/voice_enhancement.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/identity/account_facts.h"
#include "module_api/utils/recording/recording_gates.h"
#include "utils/foundation/event_priority.h"

namespace velmo {
namespace {

namespace in_meeting = models::in_meeting;
using namespace velmo_common::utils;
using framework::UIViewModel;

constexpr uint32_t kConfirmPriority = 1;

// A kind of recording that must be stopped before the user joins a meeting.
struct Recording {
  const char* name;
  bool (*is_running)();
  void (*stop)(const Variant& how);
  int title, stop_and_join, keep;
};
const Recording kRecordings[] = {
    {"quick record", record::IsQuickRecordRunning,
     [](const Variant& how) { CallModel(models::recording::kEndQuickRecord, how); }, 0x603250B0_id, 0xDC47E441_id,
     0xC4E46E2D_id},
    {"voice print record", [] { return CallModel(models::voice_enhancement::kIsVoicePrintRecording); },
     [](const Variant& how) { CallModel(models::voice_enhancement::kEndVoicePrintRecording, how); }, 0x1BD019D5_id,
     0x9D414F75_id, 0x3C058B95_id},
};

// Returns the first running recording, or null if there is none.
const Recording* FindRunningRecording() {
  for (const auto& recording : kRecordings) {
    if (recording.is_running()) return &recording;
  }
  return nullptr;
}

}  // namespace

ShowJoinLimitAlertManager::~ShowJoinLimitAlertManager() = default;

void ShowJoinLimitAlertManager::SetViewModel(framework::StatefulViewModel* view_model) { view_model_ = view_model; }
void ShowJoinLimitAlertManager::SetDelegate(IShowJoinLimitAlertManangerDelegate* delegate) { delegate_ = delegate; }
void ShowJoinLimitAlertManager::SetIsOutMeeting(bool is_out_meeting) { is_out_meeting_ = is_out_meeting; }

void ShowJoinLimitAlertManager::SetViewAttached() {
  is_attached_ = true;
  join_events_.Subscribe({
      {in_meeting::kJoinCancelled, Handler(this, &ShowJoinLimitAlertManager::OnEventJoinMeetingCancelNotify)},
      {in_meeting::kJoinConfirmed, kConfirmPriority,
       Handler(this, &ShowJoinLimitAlertManager::OnEventJoinMeetingConfirmNotify)},
  });
}

void ShowJoinLimitAlertManager::SetViewDetached() {
  is_attached_ = false;
  join_events_.Drop();
}

// Cancels the pending join when its user logs out, because the meeting would open under the next user's name. A
// visitor's join goes on, because a login as a user logs the visitor out.
void ShowJoinLimitAlertManager::SubscribeToLogout() {
  logout_events_.Drop();
  if (account::IsUserVisitor()) return;
  logout_events_.Subscribe(
      {{models::authorization::kLoggedOut, kBeforeViewModels, Handler(this, &ShowJoinLimitAlertManager::OnLoggedOut)}});
}

// The logout of a visitor may be reported after the login of the user.
void ShowJoinLimitAlertManager::OnLoggedOut(const Variant*, bool&) {
  if (HasPendingJoin() && !account::IsUserAuthorized()) CancelJoin();
}

bool ShowJoinLimitAlertManager::HasPendingJoin() const { return record_alert_id_ != 0 || is_checking_; }

void ShowJoinLimitAlertManager::CancelJoin() {
  InvalidateAlerts();
  is_checking_ = false;
  if (is_attached_) JoinNewMeetingDidCancel();
}

void ShowJoinLimitAlertManager::InvalidateAlerts() {
  join_life_.Renew();
  has_reached_check_ = false;
  const int64_t alert_id = std::exchange(record_alert_id_, 0);
  if (view_model_ && alert_id != 0) view_model_->DisposeAlert(alert_id);
}

void ShowJoinLimitAlertManager::CheckAndJoinNewMeeting(uint64_t meeting_id, const std::string& subject,
                                                       const Variant* join_params) {
  Variant join = VariantMap{{"meeting_id", meeting_id},
                            {"meeting_subject", subject},
                            {"subscriber_token", static_cast<uint64_t>(framework::SubscriberKey(this))}};
  if (join_params) join.Set("join_params", *join_params);

  InvalidateAlerts();
  SubscribeToLogout();
  const Recording* recording = view_model_ ? FindRunningRecording() : nullptr;
  if (!recording) return CheckMeetingStateAndJoinNewMeeting(join);
  const auto pressed = [this, recording, join](int button) {
    VELMO_LOG(Trace) << recording->name << " is running, alert result " << button;
    record_alert_id_ = 0;
    if (button != UIViewModel::kPositive || !is_attached_) return JoinNewMeetingDidCancel();
    const auto pending = join_life_.weak_from_this();
    recording->stop(VariantMap{{"from", "join"}, {"cancel_and_upload", true}});
    if (!pending.expired()) CheckMeetingStateAndJoinNewMeeting(join);
  };
  auto alert = MakeAlert(view_model_,
                         {GetLocalizedString(recording->title), "", GetLocalizedString(recording->stop_and_join),
                          GetLocalizedString(recording->keep)},
                         WhileAlive(&join_life_, pressed));
  record_alert_id_ = alert.Create();
  alert.Show();
}

// The result may arrive during the call, and its handler may destroy the manager.
void ShowJoinLimitAlertManager::CheckMeetingStateAndJoinNewMeeting(const Variant& join) {
  if (is_attached_) SetViewAttached();  // The in-meeting module may have been registered or replaced since.
  const auto alive = life_.weak_from_this();
  has_reached_check_ = true;
  const bool was_checking = std::exchange(is_checking_, true);
  const bool is_accepted = CallModel(in_meeting::kCheckNewJoin, join);
  // If the module refuses this check, it may still answer an earlier one.
  if (!alive.expired() && !is_accepted && !was_checking) is_checking_ = false;
}

void ShowJoinLimitAlertManager::OnEventJoinMeetingConfirmNotify(const Variant* event, bool& pass_on) {
  const bool is_own =
      event && event->GetUint64("subscriber_token") == static_cast<uint64_t>(framework::SubscriberKey(this));
  if (is_own) is_checking_ = false;
  if (!is_own || !has_reached_check_) {
    VELMO_LOG(Trace) << "confirm call_next is true";
    pass_on = true;
    return;
  }
  logout_events_.Drop();  // The join is no longer pending.
  const bool joins = JoinNewMeetingDidConfirm();
  VELMO_LOG(Trace) << "confirm ret -> " << joins;
  pass_on = !joins;
}

// Every attached manager handles a cancellation, regardless of which one started the check.
void ShowJoinLimitAlertManager::OnEventJoinMeetingCancelNotify(const Variant* event) {
  VELMO_LOG(Trace) << "cancel";
  is_checking_ = false;
  JoinNewMeetingDidCancel();
}

// The delegate may close the page, so both functions keep the view model alive during the call.
bool ShowJoinLimitAlertManager::JoinNewMeetingDidConfirm() {
  const auto alive = view_model_ ? view_model_->weak_from_this().lock() : nullptr;
  return delegate_ && delegate_->JoinNewMeetingDidConfirm();
}

void ShowJoinLimitAlertManager::JoinNewMeetingDidCancel() {
  const auto alive = view_model_ ? view_model_->weak_from_this().lock() : nullptr;
  if (delegate_) delegate_->JoinNewMeetingDidCancel();
}

}  // namespace velmo
