#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/foundation/while_alive.h"

namespace velmo {

// Receives the results of a ShowJoinLimitAlertManager. Implemented by the page from which the user joins a meeting.
// Only ViewModelContext() must be overridden. A page that also collects meetings needs a separate object for
// IShowCollectLimitAlertManangerDelegate, whose functions of the same names are called for other reasons.
class VELMO_EXPORT IShowJoinLimitAlertManangerDelegate {
 public:
  // Called when the meeting may be joined. Return true if the page joins it; other subscribers are then not notified.
  virtual bool JoinNewMeetingDidConfirm() { return false; }

  // Called when a pending join is cancelled, unless this page has started another one. Also called when another page's
  // join check is cancelled.
  virtual void JoinNewMeetingDidCancel() {}

  // Called when the user chooses to end `meeting_id`, which occupies the room, and join again. The result is ignored.
  virtual bool DissolveCurrentMeetingAndRejoin(uint64_t meeting_id) { return false; }

  // Called when the user dismisses the alert about an occupied room or a full meeting. Also called when a logged-in
  // user answers the alert about a missing registration, before any page opens.
  virtual void CancelDissolveCurrentMeetingAndQuit() {}

  // For the pages' own use. The manager never calls it.
  virtual void ShowBindParlo() {}

  // Called when a guest accepts or declines to register for the meeting.
  virtual void ConfirmEnrollAlert() {}
  virtual void CancelEnrollAlert() {}

  // For the pages' own use. The manager never calls it.
  virtual void ShowEnrollLimitToast(const std::string& text) {}

  // Returns the context in which the manager opens pages.
  virtual std::shared_ptr<const framework::Context> ViewModelContext() = 0;

  virtual ~IShowJoinLimitAlertManangerDelegate() = default;
};

// Checks whether the user may join a meeting now, and shows alerts that explain a failed join. A page's view model
// holds it as a member, and must reset the view model and delegate pointers to null before they dangle. Main thread
// only.
class VELMO_EXPORT ShowJoinLimitAlertManager {
 public:
  ShowJoinLimitAlertManager() = default;

  // Subscriptions are not copied.
  ShowJoinLimitAlertManager(const ShowJoinLimitAlertManager& other) { *this = other; }
  ShowJoinLimitAlertManager& operator=(const ShowJoinLimitAlertManager&) = default;

  virtual ~ShowJoinLimitAlertManager();

  // Sets the view model that shows the alerts. While it is null, no alerts are shown.
  void SetViewModel(framework::StatefulViewModel* view_model);

  void SetDelegate(IShowJoinLimitAlertManangerDelegate* delegate);

  // The manager receives the results of join checks only between these two calls. Open alerts still work after the view
  // is attached again.
  void SetViewAttached();
  void SetViewDetached();

  // Drops the join that waits for a check or for the recording alert, which is closed. Open alerts about a failed join
  // stay open, but no longer notify the delegate. CheckAndJoinNewMeeting() calls this. Call it earlier if a new join
  // has to wait first, for example for a login.
  void InvalidateAlerts();

  // Like InvalidateAlerts(), but also tells the delegate that its join is over, unless the view is detached.
  void CancelJoin();

  // Returns whether a join waits for the recording alert or for the result of a check. A result that arrives while the
  // view is detached is missed. The join then stays pending, and CancelJoin() ends it.
  bool HasPendingJoin() const;

  // Stores the flag. The manager does not use it.
  void SetIsOutMeeting(bool is_out_meeting);

  // ---- Checking a join ----

  // Asks the in-meeting module whether the meeting may be joined, and notifies the delegate of the result, possibly
  // before this function returns. If the module's call fails, the delegate is not notified. If a recording is running,
  // first asks the user to stop it; a newer join replaces that alert.
  //
  // If an earlier check is still pending, the module may refuse this one. The result of the earlier check then counts
  // for the latest join, so that a double click opens the meeting. Pass 0 as `meeting_id` if it is unknown.
  void CheckAndJoinNewMeeting(uint64_t meeting_id, const std::string& subject, const Variant* join_params);

  // These forward the result to the delegate.
  virtual void JoinNewMeetingDidCancel();
  virtual bool JoinNewMeetingDidConfirm();

  // ---- Explaining a failed join ----
  //
  // An open alert stops notifying the delegate after InvalidateAlerts(), and while the user is in another meeting.

  // Sets the meeting that the alerts refer to. Call this before the functions below.
  void UpdateJoiningMeetingInfo(const Variant& meeting_item);

  // Shows an alert if `error_code` means that another meeting occupies the room. `info` describes that meeting:
  // {in_using_meeting_id: uint64, in_using_meeting_code, in_using_meeting_subject, pmi_code: string,
  // in_using_meeting_member_limit: uint32}. Returns false for any other error, or if the user owns the room and `info`
  // has no meeting id. The caller must then report the error.
  bool DoHandleJoinMultiMeetingRoomError(int error_code, const Variant& info);

  // Returns the id of the meeting that occupies the room.
  uint64_t InUsingMeetingId() const;

  void ShowMeetingRoomIsFullAlert();

  // These show `message` in an alert that leads to the meeting's registration page. Guests get a fixed text instead,
  // and their choice goes to the delegate.
  void ShowNotEnrolledAlert(const std::string& message);
  void ShowNotEnrolledAlert(const std::string& unused, const std::string& message);

  std::string GetNotEnrolledErrorMessage(const Variant& meeting_item);

  // Calls `closed` when the alert is dismissed, unless the account is linked to a Parlo account. `closed` may be empty.
  // It also runs after a detach or a later join, so it must check for itself before it leaves a meeting.
  void ShowPrivateNoPermissionError(std::function<void()> closed);

  // Logs out and returns to the guide page.
  void Logout();

 private:
  using DelegateCaller = std::function<void(const std::function<void(IShowJoinLimitAlertManangerDelegate&)>& call)>;

  void SubscribeToLogout();
  void OnLoggedOut(const Variant* event, bool& pass_on);
  void CheckMeetingStateAndJoinNewMeeting(const Variant& join);
  void OnEventJoinMeetingConfirmNotify(const Variant* event, bool& pass_on);
  void OnEventJoinMeetingCancelNotify(const Variant* event);

  // Defined in join_limit_alerts.cpp.
  framework::UIViewModel::AlertBuilder Alert(const velmo_common::utils::AlertTexts& texts,
                                             std::function<void(int button)> pressed);
  void ShowJoinMultiMeetingRoomAlertForOwner();
  void ShowJoinMultiMeetingRoomAlertForMember();
  void ShowRoomInUseAlert(framework::UIViewModel::AlertBuilder alert);
  std::function<void(const std::string& event)> MakeRoomInUseReporter() const;
  static bool IsMeetingCreateBySelf(const Variant& meeting_item);
  DelegateCaller MakeDelegateCaller() const;
  static void NavigateToEnrollUrl(const std::string& enroll_url, std::shared_ptr<const framework::Context> context);
  std::shared_ptr<const framework::Context> ViewModelContext() const;

  framework::StatefulViewModel* view_model_ = nullptr;
  IShowJoinLimitAlertManangerDelegate* delegate_ = nullptr;
  bool is_out_meeting_ = false;
  bool is_attached_ = false;
  bool is_checking_ = false;        // Whether a check waits for its result, even if a later join was refused.
  bool has_reached_check_ = false;  // Whether a confirmation counts for the latest join.
  int64_t record_alert_id_ = 0;     // 0 if no join waits for the recording alert.
  int64_t room_in_use_alert_id_ = 0;
  Variant joining_meeting_;   // The item of the meeting that could not be joined.
  Variant in_using_meeting_;  // The meeting that occupies its room.
  bool is_limit_error_ = false;
  velmo_common::utils::ModelEvents join_events_{this};
  velmo_common::utils::ModelEvents logout_events_{this};
  velmo_common::utils::Life life_;
  velmo_common::utils::Life join_life_;  // Ends when the latest join is cancelled or replaced.
};

}  // namespace velmo
