#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "framework/context.h"
#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/foundation/while_alive.h"

// Adds a meeting to the user's meeting list ("collects" it). Some meetings first require a password, or that the user
// registers ("enrolls") for them.
namespace velmo {

// Don't implement this and IShowJoinLimitAlertManangerDelegate in one class. They share function names, but not their
// meanings.
class VELMO_EXPORT IShowCollectLimitAlertManangerDelegate {
 public:
  // Called after the registration page was opened for the user.
  virtual void ConfirmEnrollAlert() {}

  // The manager never calls these two.
  virtual void CancelEnrollAlert() {}
  virtual void ShowEnrollLimitToast(const std::string& text) {}

  // Called whenever a meeting is added to the list, even if this manager did not request it.
  virtual void OnMeetingCollected(const uint64_t& meeting_id) {}

  // Called after the password dialog has opened, so that the delegate can fill in a known password.
  virtual void ShouldFillPwdIfNeed() {}

  // Called when the server asks for a password or rejects one.
  virtual void NeedAuthed() {}

  // Called when the user must register for the meeting first.
  virtual void NeedEnroll() {}

  // Called after each change of the password dialog, which the view draws from `state`: {dialog_visible, dialog_title,
  // dialog_positive_enable, is_password_error, ...}. The manager owns `state`.
  virtual void OnPasswordDialogStateChanged(Variant& state) {}

  // Returns the context in which the manager opens pages.
  virtual std::shared_ptr<const framework::Context> ViewModelContext() = 0;

  virtual ~IShowCollectLimitAlertManangerDelegate() = default;
};

// Sends the collect request and handles its result: asks for the password, offers to register, or shows the error. If
// several meetings were requested, only the result for the last one is handled, and a password dialog that is open for
// another meeting is cancelled. A logout cancels everything. The delegate may destroy the manager in any notification.
// Main thread only.
class VELMO_EXPORT ShowCollectLimitAlertManager {
 public:
  ShowCollectLimitAlertManager();

  // Subscriptions are not copied.
  ShowCollectLimitAlertManager(const ShowCollectLimitAlertManager& other);
  ShowCollectLimitAlertManager& operator=(const ShowCollectLimitAlertManager& other);

  virtual ~ShowCollectLimitAlertManager();

  // The manager owns neither pointer. It ignores the server's replies while either is null.
  void SetViewModel(framework::StatefulViewModel* view_model);
  void SetDelegate(IShowCollectLimitAlertManangerDelegate* delegate);

  // The manager handles results and notifies the delegate only between these two calls, but an open alert about a
  // missing registration still works after a detach. Detaching ends the password dialog's waiting state. Soon after
  // each attach, the delegate receives the dialog's state again, because the view may be new.
  void SetViewAttached();
  void SetViewDetached();

  // Collects a meeting from the history list. `entry` is {basic_info: {meeting_id: text, binary_meeting_type,
  // access_url}}.
  void CheckAndCollectMeetingForHistoryMeeting(const Variant& entry);

  // Collects the meeting on a meeting card. `card` is {meeting_id: number, meeting_type_flags, meeting_url,
  // customer_data, webinar_token}.
  void CheckAndCollectMeetingForMeetingCard(const Variant& card);

  // ---- Actions of the password dialog. Each argument may be null. ----

  // Stores the password and updates the dialog.
  void HandlePasswordDidChanged(const Variant* text);

  // Stores the password without updating the dialog. It is sent with the next request, and after that only with those
  // for the same meeting.
  void SetPasswordForCollect(const Variant* text);

  // Repeats the request with the password.
  void HandleConfirmPasswordDialog(const Variant* unused);

  // Clears the password and hides the dialog. If it was visible, a result that is still due is ignored.
  void HandleCancelPasswordDialog(const Variant* unused);

 private:
  struct Meeting {
    uint64_t id = 0;
    uint64_t type_flags = 0;
    std::string url, customer_data, webinar_token;
  };

  void SubscribeToModels();
  void DoCollectMeeting(Meeting meeting);
  bool SendRequest(const Variant& request);
  void EndRequest();
  void OnLoggedOut(const Variant* event, bool& pass_on);
  void OnEventCollectMeetingItemComplete(const Variant* result);
  void OnPasswordRequired();
  void OnEnrollRequired();
  void OnCollectFailed(int code, const std::string& message);
  void OnAddMeetingPush(const Variant* push);
  std::string GetNotEnrolledErrorMessage() const;
  void ShowNotEnrolledAlert(const std::string& message, const std::string& url);
  void NavigateToEnrollUrl(const std::string& url);
  std::shared_ptr<const framework::Context> ViewModelContext() const;

  // Defined in collect_password_dialog.cpp. All but the first notify the delegate, which may destroy the manager.
  bool IsPasswordDialogVisible() const;
  void StopPasswordDialogWaiting();
  void ShowPasswordDialogForCollect(bool is_password_error, bool loading);
  void DismissPasswordDialogForCollect();
  void HandlePasswordChangedForCollect();
  void RetryWithPassword();
  void NotifyPasswordDialogChanged();

  framework::StatefulViewModel* view_model_ = nullptr;
  IShowCollectLimitAlertManangerDelegate* delegate_ = nullptr;
  Meeting meeting_;
  Variant dialog_state_;
  std::string password_;
  bool is_password_used_ = false;  // Whether `password_` was sent for `meeting_`. No other meeting may use it then.
  int64_t enroll_alert_id_ = 0;
  bool is_result_due_ = false;  // Whether a request for `meeting_` has no result yet.
  bool is_detached_ = false;
  velmo_common::utils::ModelEvents events_{this};
  velmo_common::utils::Life life_;
};

}  // namespace velmo
