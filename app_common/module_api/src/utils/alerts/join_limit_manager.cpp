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
#include "utils/in_meeting/main_meeting.h"

namespace velmo {
namespace {

namespace in_meeting = models::in_meeting;
using namespace velmo_common::utils;
using framework::UIViewModel;

constexpr uint32_t kConfirmPriority = 1;

// Counts the confirmed joins of all managers, because the page that shows a failure is usually not the one that starts
// the next join. Only changes of the count matter, so it needs no reset between tests.
uint64_t confirmed_join_count = 0;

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
// visitor's join goes on, because a login as a user first logs the visitor out.
void ShowJoinLimitAlertManager::SubscribeToLogout() {
  logout_events_.Drop();
  if (account::IsUserVisitor()) return;
  logout_events_.Subscribe(
      {{models::authorization::kLoggedOut, kBeforeViewModels, Handler(this, &ShowJoinLimitAlertManager::OnLoggedOut)}});
}

void ShowJoinLimitAlertManager::OnLoggedOut(const Variant*, bool&) {
  if (HasPendingJoin()) CancelJoin();
}

bool ShowJoinLimitAlertManager::HasPendingJoin() const {
  return record_alert_id_ != 0 || checked_join_ == join_number_;
}

void ShowJoinLimitAlertManager::CancelJoin() {
  const bool is_known = cancelled_join_ == join_number_;
  InvalidateAlerts();
  if (is_attached_ && !is_known) JoinNewMeetingDidCancel();
}

void ShowJoinLimitAlertManager::InvalidateAlerts() {
  ++join_number_;
  const int64_t alert_id = std::exchange(record_alert_id_, 0);
  if (view_model_ && alert_id != 0) view_model_->DisposeAlert(alert_id);
}

// Returns a number that grows whenever the open alerts about a failed join become out of date.
uint64_t ShowJoinLimitAlertManager::AlertGeneration() const { return join_number_ + confirmed_join_count; }

void ShowJoinLimitAlertManager::CheckAndJoinNewMeeting(uint64_t meeting_id, const std::string& subject,
                                                       const Variant* join_params) {
  CheckAndJoinNewMeeting(meeting_id, subject, join_params, /*meeting_code=*/"");
}

void ShowJoinLimitAlertManager::CheckAndJoinNewMeeting(uint64_t meeting_id, const std::string& subject,
                                                       const Variant* join_params, const std::string& meeting_code) {
  Variant join = VariantMap{{"meeting_id", meeting_id},
                            {"meeting_subject", subject},
                            {"subscriber_token", static_cast<uint64_t>(framework::SubscriberKey(this))}};
  if (join_params) join.Set("join_params", *join_params);

  InvalidateAlerts();
  SubscribeToLogout();
  meeting_ = {meeting_id, meeting_code};
  const uint64_t number = join_number_;
  const Recording* recording = view_model_ ? FindRunningRecording() : nullptr;
  if (!recording) return CheckMeetingStateAndJoinNewMeeting(join);
  auto alert = Alert({GetLocalizedString(recording->title), "", GetLocalizedString(recording->stop_and_join),
                      GetLocalizedString(recording->keep)},
                     [this, recording, join, number, raised_in = inmeeting::CurrentMainMeeting()](int button) {
                       VELMO_LOG(Trace) << recording->name << " is running, alert result " << button;
                       if (number != join_number_) return;
                       record_alert_id_ = 0;
                       if (button != UIViewModel::kPositive || inmeeting::IsInAnotherMeeting(raised_in)) {
                         return JoinNewMeetingDidCancel();
                       }
                       const auto alive = life_.weak_from_this();
                       recording->stop(VariantMap{{"from", "join"}, {"cancel_and_upload", true}});
                       if (!alive.expired() && number == join_number_) CheckMeetingStateAndJoinNewMeeting(join);
                     });
  record_alert_id_ = alert.Create();
  alert.Show();
}

// The result may arrive during the call, and its handler may start another join or destroy the manager.
void ShowJoinLimitAlertManager::CheckMeetingStateAndJoinNewMeeting(const Variant& join) {
  if (is_attached_) SetViewAttached();  // The in-meeting module may have been registered or replaced since.
  const auto alive = life_.weak_from_this();
  const uint64_t number = checked_join_ = join_number_;
  const Meeting earlier = std::exchange(checked_meeting_, meeting_);
  if (CallModel(in_meeting::kCheckNewJoin, join) || alive.expired() || number != join_number_) return;
  // After a double click, the module refuses the second check and confirms the first. The id 0 doesn't tell whether
  // both are for the same meeting.
  const bool has_same_code = !meeting_.code.empty() && meeting_.code == earlier.code;
  if (meeting_.id == earlier.id && (meeting_.id != 0 || has_same_code)) return;
  checked_meeting_ = earlier;
  checked_join_ = 0;
}

// Compares the meeting ids only if both the check and the event have one. A join by code is checked with the id 0, and
// the event then has the id that the server found.
bool ShowJoinLimitAlertManager::ConfirmsLatestJoin(const Variant& event) const {
  if (event.GetUint64("subscriber_token") != static_cast<uint64_t>(framework::SubscriberKey(this))) return false;
  if (checked_join_ != join_number_) return false;
  const uint64_t meeting_id = event.GetUint64("meeting_id");
  return checked_meeting_.id == 0 || meeting_id == 0 || meeting_id == checked_meeting_.id;
}

void ShowJoinLimitAlertManager::OnEventJoinMeetingConfirmNotify(const Variant* event, bool& pass_on) {
  if (!event || !ConfirmsLatestJoin(*event)) {
    VELMO_LOG(Trace) << "confirm call_next is true";
    pass_on = true;
    return;
  }
  logout_events_.Drop();  // The join is no longer pending.
  ++confirmed_join_count;
  const bool joins = JoinNewMeetingDidConfirm();
  VELMO_LOG(Trace) << "confirm ret -> " << joins;
  pass_on = !joins;
}

// Every attached manager handles a cancellation, regardless of which one started the check.
void ShowJoinLimitAlertManager::OnEventJoinMeetingCancelNotify(const Variant* event) {
  VELMO_LOG(Trace) << "cancel";
  cancelled_join_ = join_number_;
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
