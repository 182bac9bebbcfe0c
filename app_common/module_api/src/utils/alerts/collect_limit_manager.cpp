#include "module_api/utils/alerts/collect_limit_manager.h"

#include <utility>

#include "base/threading.h"
#include "framework/models/authorization.h"
#include "framework/models/meeting_list.h"
#include "framework/models/pre_meeting.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/meeting/meeting_type.h"
#include "module_api/utils/text/number_text.h"
#include "module_api/utils/web/open_web_page.h"
#include "utils/alerts/alert_common.h"
#include "utils/foundation/common_texts.h"
#include "utils/foundation/event_priority.h"
#include "utils/web/login_redirect.h"
#include "velmosdk/environment.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;

// Values of "ret_code".
constexpr int kCollected = 0;
constexpr int kEnrollRequired = 14808;
constexpr int kPasswordRequired = 23104;
constexpr int kErrorThatClosesDialog = 23601;

constexpr int kWebinarNotRegistered = 0x25DB28A8_id;
constexpr int kMeetingNotRegistered = 0x1F3C09D7_id;

constexpr int kEnrollAlertPriority = 50004;
constexpr int kErrorToastFlag = 1;

}  // namespace

ShowCollectLimitAlertManager::ShowCollectLimitAlertManager() { VELMO_LOG(Trace) << "alloc " << this; }

ShowCollectLimitAlertManager::ShowCollectLimitAlertManager(const ShowCollectLimitAlertManager& other) { *this = other; }

ShowCollectLimitAlertManager& ShowCollectLimitAlertManager::operator=(const ShowCollectLimitAlertManager&) = default;

ShowCollectLimitAlertManager::~ShowCollectLimitAlertManager() { VELMO_LOG(Trace) << "dealloc"; }

void ShowCollectLimitAlertManager::SetViewModel(framework::StatefulViewModel* view_model) {
  VELMO_LOG(Trace) << this << " set view_model -> " << view_model;
  view_model_ = view_model;
}

void ShowCollectLimitAlertManager::SetDelegate(IShowCollectLimitAlertManangerDelegate* delegate) {
  VELMO_LOG(Trace) << this << " set delegate -> " << delegate;
  delegate_ = delegate;
}

void ShowCollectLimitAlertManager::SetViewAttached() {
  is_detached_ = false;
  SubscribeToModels();
  if (dialog_state_.IsNull()) return;
  // The owner may not be ready for the notification before it has finished attaching.
  const auto notify = [this] { NotifyPasswordDialogChanged(); };
  base::threading::LooperThread::MainLooper()->PostTask(WhileAlive(&life_, notify), BASE_HERE);
}

void ShowCollectLimitAlertManager::SetViewDetached() {
  is_detached_ = true;
  if (is_result_due_ && view_model_) view_model_->DisposeLoading();
  StopPasswordDialogWaiting();
}

// The models may have been registered or replaced since the last call.
void ShowCollectLimitAlertManager::SubscribeToModels() {
  events_.Subscribe({
      {models::meeting_list::kMeetingCollected,
       Handler(this, &ShowCollectLimitAlertManager::OnEventCollectMeetingItemComplete)},
      {models::authorization::kLoggedOut, kBeforeViewModels, Handler(this, &ShowCollectLimitAlertManager::OnLoggedOut)},
      {models::pre_meeting::kMeetingAdded, Handler(this, &ShowCollectLimitAlertManager::OnAddMeetingPush)},
  });
}

void ShowCollectLimitAlertManager::CheckAndCollectMeetingForHistoryMeeting(const Variant& entry) {
  const Variant& info = entry["basic_info"];
  DoCollectMeeting({StringToUint64(info.GetString("meeting_id")), info.GetUint64("binary_meeting_type"),
                    info.GetString("access_url"), /*customer_data=*/"", /*webinar_token=*/""});
}

void ShowCollectLimitAlertManager::CheckAndCollectMeetingForMeetingCard(const Variant& card) {
  DoCollectMeeting({card.GetUint64("meeting_id"), card.GetUint64("meeting_type_flags"), card.GetString("meeting_url"),
                    card.GetString("customer_data"), card.GetString("webinar_token")});
}

void ShowCollectLimitAlertManager::DoCollectMeeting(Meeting meeting) {
  const auto alive = life_.weak_from_this();
  if (meeting.id != meeting_.id) {
    if (IsPasswordDialogVisible()) HandleCancelPasswordDialog(nullptr);
    if (alive.expired()) return;
    is_result_due_ = false;
    if (is_password_used_) password_.clear();
  }
  meeting_ = std::move(meeting);
  is_password_used_ = true;
  const Variant request = VariantMap{{"meeting_id", meeting_.id},
                                     {"password", password_},
                                     {"customer_data", meeting_.customer_data},
                                     {"webinar_token", meeting_.webinar_token}};
  if (view_model_) view_model_->ShowLoading("");
  SendRequest(request);
}

// The result may arrive during the call, and its handler may destroy the manager.
bool ShowCollectLimitAlertManager::SendRequest(const Variant& request) {
  SubscribeToModels();
  const bool was_result_due = std::exchange(is_result_due_, true);
  const auto alive = life_.weak_from_this();
  if (CallModel(models::meeting_list::kCollectMeeting, request)) return true;
  VELMO_LOG(Error) << "call error";
  if (!alive.expired() && !was_result_due) EndRequest();  // Otherwise, this was a double click.
  return false;
}

void ShowCollectLimitAlertManager::EndRequest() {
  if (std::exchange(is_result_due_, false) && view_model_) view_model_->DisposeLoading();
}

// Nothing that one user started may go on under the next user's name.
void ShowCollectLimitAlertManager::OnLoggedOut(const Variant*, bool&) {
  EndRequest();
  password_.clear();
  if (view_model_ && enroll_alert_id_ != 0) view_model_->DisposeAlert(std::exchange(enroll_alert_id_, 0));
  if (IsPasswordDialogVisible()) DismissPasswordDialogForCollect();
}

void ShowCollectLimitAlertManager::OnEventCollectMeetingItemComplete(const Variant* result) {
  if (!result || !result->IsMap() || result->GetUint64("meeting_id") != meeting_.id) {
    VELMO_LOG(Trace) << "ignore";
    return;
  }
  const int code = result->GetInt32("ret_code");
  // The results of other managers' requests arrive here too.
  const bool closes_dialog = code == kCollected && IsPasswordDialogVisible();
  if (!is_result_due_ && !closes_dialog) {
    VELMO_LOG(Trace) << "not requested here";
    return;
  }
  EndRequest();
  if (is_detached_ && !closes_dialog) return;
  if (!view_model_ || !delegate_) {
    VELMO_LOG(Error) << "view model released: " << view_model_ << ", delegate: " << delegate_;
    return;
  }
  VELMO_LOG(Trace) << "ret_code: " << code;
  switch (code) {
    case kCollected:
      password_.clear();
      return DismissPasswordDialogForCollect();
    case kPasswordRequired:
      return OnPasswordRequired();
    case kEnrollRequired:
      return OnEnrollRequired();
    default:
      return OnCollectFailed(code, result->GetString("ret_msg"));
  }
}

void ShowCollectLimitAlertManager::OnPasswordRequired() {
  const auto alive = life_.weak_from_this();
  delegate_->NeedAuthed();
  if (alive.expired()) return;
  const bool is_open = IsPasswordDialogVisible();
  ShowPasswordDialogForCollect(/*is_password_error=*/is_open && !password_.empty(), /*loading=*/false);
  if (!is_open && !alive.expired() && !is_detached_ && delegate_) delegate_->ShouldFillPwdIfNeed();
}

void ShowCollectLimitAlertManager::OnEnrollRequired() {
  VELMO_LOG(Trace) << "need_enroll";
  // The delegate may start to collect another meeting, so these are read first.
  const std::string message = GetNotEnrolledErrorMessage();
  const std::string url = meeting_.url;
  const auto alive = life_.weak_from_this();
  delegate_->NeedEnroll();
  if (alive.expired()) return;
  StopPasswordDialogWaiting();
  if (!alive.expired()) ShowNotEnrolledAlert(message, url);
}

void ShowCollectLimitAlertManager::OnCollectFailed(int code, const std::string& message) {
  const auto alive = life_.weak_from_this();
  const std::string text = message.empty() ? GetLocalizedString(common_texts::kRequestFailed) : message;
  ShowToast(view_model_, text, kToastMs, kErrorToastFlag);
  if (IsPasswordDialogVisible()) ShowPasswordDialogForCollect(/*is_password_error=*/false, /*loading=*/false);
  if (code == kErrorThatClosesDialog && !alive.expired()) HandleCancelPasswordDialog(nullptr);
}

void ShowCollectLimitAlertManager::OnAddMeetingPush(const Variant* push) {
  if (is_detached_) return;
  if (!push || !push->Get("meeting_id").IsInteger()) {
    VELMO_LOG(Error) << "invalid params: " << velmosdk::utils::safety::VariantToSafeString(push);
    return;
  }
  if (!delegate_) {
    VELMO_LOG(Error) << "invalid delegate";
    return;
  }
  delegate_->OnMeetingCollected(push->GetUint64("meeting_id"));
}

std::string ShowCollectLimitAlertManager::GetNotEnrolledErrorMessage() const {
  const bool is_webinar = webinar::IsMeetingWebinar(meeting_.type_flags);
  return GetLocalizedString(is_webinar ? kWebinarNotRegistered : kMeetingNotRegistered);
}

// Replaces the alert about an earlier result.
void ShowCollectLimitAlertManager::ShowNotEnrolledAlert(const std::string& message, const std::string& url) {
  if (!view_model_) {
    VELMO_LOG(Error) << "view_model_ is null.";
    return;
  }
  const auto pressed = [this, url](int button) {
    if (button != framework::UIViewModel::kPositive) return;
    const auto alive = life_.weak_from_this();
    NavigateToEnrollUrl(url);
    if (!alive.expired() && delegate_) delegate_->ConfirmEnrollAlert();
  };
  auto alert = alerts::MakeEnrollAlert(view_model_, message, WhileAlive(&life_, pressed));
  if (enroll_alert_id_ != 0) view_model_->DisposeAlert(enroll_alert_id_);
  enroll_alert_id_ = alert.SetPriority(kEnrollAlertPriority).Create();
  alert.Show();
}

void ShowCollectLimitAlertManager::NavigateToEnrollUrl(const std::string& url) {
  const auto context = ViewModelContext();
  OpenWebPage(web::WithLogin(url), context, /*inside=*/false);
}

std::shared_ptr<const framework::Context> ShowCollectLimitAlertManager::ViewModelContext() const {
  return delegate_ ? delegate_->ViewModelContext() : nullptr;
}

}  // namespace velmo
