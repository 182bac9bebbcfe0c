#include "module_api/utils/alerts/join_limit_manager.h"

#include <utility>

#include "framework/models/in_meeting.h"
#include "framework/models/recording.h"
#include "framework/models/voice_enhancement.h"
#include "framework/module.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/recording/recording_gates.h"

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

ShowJoinLimitAlertManager::~ShowJoinLimitAlertManager() {
  view_model_ = nullptr;  // Leaves the recording alert open, because it may belong to a copy.
  SetViewDetached();
}

void ShowJoinLimitAlertManager::SetViewModel(framework::StatefulViewModel* view_model) { view_model_ = view_model; }
void ShowJoinLimitAlertManager::SetDelegate(IShowJoinLimitAlertManangerDelegate* delegate) { delegate_ = delegate; }
void ShowJoinLimitAlertManager::SetIsOutMeeting(bool is_out_meeting) { is_out_meeting_ = is_out_meeting; }

void ShowJoinLimitAlertManager::SetViewAttached() {
  auto* model = framework::module::GetAppModuleModel(models::kInMeeting);
  if (!model) return;
  const int64_t token = framework::SubscriberKey(this);
  model->SubscribeWithLocation(in_meeting::kJoinCancelled, token,
                               Handler(this, &ShowJoinLimitAlertManager::OnEventJoinMeetingCancelNotify), BASE_HERE);
  if (auto* priority_model = dynamic_cast<framework::PriorityModel*>(model)) {
    priority_model->PrioritySubscribe(in_meeting::kJoinConfirmed, kConfirmPriority, token,
                                      Handler(this, &ShowJoinLimitAlertManager::OnEventJoinMeetingConfirmNotify));
  }
}

void ShowJoinLimitAlertManager::SetViewDetached() {
  const int64_t token = framework::SubscriberKey(this);
  UnsubscribeModel(models::kInMeeting, token);
  UnsubscribeModuleEvents(models::kInMeeting, token);
  InvalidateAlerts();
}

void ShowJoinLimitAlertManager::InvalidateAlerts() {
  ++join_number_;
  if (view_model_ && record_alert_id_ != 0) view_model_->DisposeAlert(std::exchange(record_alert_id_, 0));
}

// Returns a number that grows whenever the open alerts about a failed join become out of date.
uint64_t ShowJoinLimitAlertManager::AlertGeneration() const { return join_number_ + confirmed_join_count; }

void ShowJoinLimitAlertManager::CheckAndJoinNewMeeting(uint64_t meeting_id, const std::string& subject,
                                                       const Variant* join_params) {
  Variant join = VariantMap{{"meeting_id", meeting_id},
                            {"meeting_subject", subject},
                            {"subscriber_token", static_cast<uint64_t>(framework::SubscriberKey(this))}};
  if (join_params) join.Set("join_params", *join_params);

  checked_meeting_id_.reset();
  InvalidateAlerts();
  const uint64_t number = join_number_;
  const Recording* recording = view_model_ ? FindRunningRecording() : nullptr;
  if (!recording) return CheckMeetingStateAndJoinNewMeeting(join);
  auto alert = Alert({GetLocalizedString(recording->title), "", GetLocalizedString(recording->stop_and_join),
                      GetLocalizedString(recording->keep)},
                     [this, recording, join, number](int button) {
                       VELMO_LOG(Trace) << recording->name << " is running, alert result " << button;
                       if (number != join_number_) return;
                       if (button != UIViewModel::kPositive) return JoinNewMeetingDidCancel();
                       const auto alive = life_.weak_from_this();
                       recording->stop(VariantMap{{"from", "join"}, {"cancel_and_upload", true}});
                       if (!alive.expired() && number == join_number_) CheckMeetingStateAndJoinNewMeeting(join);
                     });
  record_alert_id_ = alert.Create();
  alert.Show();
}

// The result may arrive during the call, and its handler may start another join or destroy the manager.
void ShowJoinLimitAlertManager::CheckMeetingStateAndJoinNewMeeting(const Variant& join) {
  const auto alive = life_.weak_from_this();
  const uint64_t number = join_number_;
  checked_meeting_id_ = join.GetUint64("meeting_id");
  if (CallModel(in_meeting::kCheckNewJoin, join)) return;
  if (!alive.expired() && number == join_number_) checked_meeting_id_.reset();
}

// Compares the meeting ids only if both the check and the event have one. A join by code is checked with the id 0, and
// the event then has the id that the server found.
bool ShowJoinLimitAlertManager::ConfirmsLatestJoin(const Variant& event) const {
  if (event.GetUint64("subscriber_token") != static_cast<uint64_t>(framework::SubscriberKey(this))) return false;
  if (!checked_meeting_id_) return false;
  return *checked_meeting_id_ == 0 || event.GetUint64("meeting_id", *checked_meeting_id_) == *checked_meeting_id_;
}

void ShowJoinLimitAlertManager::OnEventJoinMeetingConfirmNotify(const Variant* event, bool& pass_on) {
  if (!event || !ConfirmsLatestJoin(*event)) {
    VELMO_LOG(Trace) << "confirm call_next is true";
    pass_on = true;
    return;
  }
  ++confirmed_join_count;
  const bool joins = JoinNewMeetingDidConfirm();
  VELMO_LOG(Trace) << "confirm ret -> " << joins;
  pass_on = !joins;
}

// Every attached manager handles a cancellation, regardless of which one started the check.
void ShowJoinLimitAlertManager::OnEventJoinMeetingCancelNotify(const Variant* event) {
  VELMO_LOG(Trace) << "cancel";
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
