#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/foundation/while_alive.h"

namespace velmo {

// What the manager below tells the page from which the user joins. The page has to answer the last one only.
class VELMO_EXPORT IShowJoinLimitAlertManangerDelegate {
 public:
  virtual ~IShowJoinLimitAlertManangerDelegate() = default;
  // The meeting may be joined. True: the page joins it, and nobody else hears of it.
  virtual bool JoinNewMeetingDidConfirm() { return false; }
  virtual void JoinNewMeetingDidCancel() {}
  // The meeting that occupies the room is to end, and the user to join again.
  virtual bool DissolveCurrentMeetingAndRejoin(uint64_t meeting_id) { return false; }
  virtual void CancelDissolveCurrentMeetingAndQuit() {}  // the alert about a failed join is closed
  virtual void ShowBindParlo() {}                        // for the pages themselves, as is ShowEnrollLimitToast
  virtual void ConfirmEnrollAlert() {}                   // a guest wants to register for the meeting
  virtual void CancelEnrollAlert() {}
  virtual void ShowEnrollLimitToast(const std::string& text) {}
  virtual std::shared_ptr<const framework::Context> ViewModelContext() = 0;  // where pages are opened
};

// Finds out whether the user may join a meeting now, and tells him why a join has failed. The page's view model holds
// it as a member and takes both pointers back before it goes. Main looper.
class VELMO_EXPORT ShowJoinLimitAlertManager {
 public:
  ShowJoinLimitAlertManager() = default;
  ShowJoinLimitAlertManager(const ShowJoinLimitAlertManager&) = default;  // hears nothing until its view is attached
  ShowJoinLimitAlertManager& operator=(const ShowJoinLimitAlertManager&) = default;
  virtual ~ShowJoinLimitAlertManager();

  void SetViewModel(framework::StatefulViewModel* view_model);  // shows the alerts; null: there are none
  void SetDelegate(IShowJoinLimitAlertManangerDelegate* delegate);
  void SetViewAttached();
  void SetViewDetached();
  void SetIsOutMeeting(bool is_out_meeting);  // nothing here asks it

  // ---- May the user join? ----

  // The delegate hears the answer, or nothing when the in-meeting module can't be asked. A recording that is running
  // has to end first: the user is asked, and asked anew when another join comes meanwhile. Only the latest join can be
  // confirmed, and only after its own check was sent.
  void CheckAndJoinNewMeeting(uint64_t meeting_id, const std::string& subject, const Variant* join_params);
  virtual void JoinNewMeetingDidCancel();  // these two pass the answer on to the delegate
  virtual bool JoinNewMeetingDidConfirm();

  // ---- Why it has failed ----

  void UpdateJoiningMeetingInfo(const Variant& meeting_item);  // first: the meeting that the alerts are about

  // Another meeting, described by `info`, occupies the room. False: the caller has to tell the user, because it is some
  // other error, or the user's own room and the meeting in it isn't known.
  bool DoHandleJoinMultiMeetingRoomError(int error_code, const Variant& info);
  uint64_t InUsingMeetingId() const;  // of that other meeting

  void ShowMeetingRoomIsFullAlert();
  // The user has not registered for the meeting. The alert leads to the page for it; a guest sees a text of its own.
  void ShowNotEnrolledAlert(const std::string& message);
  void ShowNotEnrolledAlert(const std::string& unused, const std::string& message);
  std::string GetNotEnrolledErrorMessage(const Variant& meeting_item);
  // `closed` may be empty. An account that is bound to the messaging app doesn't come back to it.
  void ShowPrivateNoPermissionError(std::function<void()> closed);
  void Logout();  // and back to the guide page

 private:
  void CheckMeetingStateAndJoinNewMeeting(const Variant& join);
  bool ConfirmsLatestJoin(const Variant& answer) const;
  void OnEventJoinMeetingConfirmNotify(const Variant* answer, bool& pass_on);
  void OnEventJoinMeetingCancelNotify(const Variant* answer);

  // join_limit_alerts.cpp
  framework::UIViewModel::AlertBuilder Alert(const velmo_common::utils::AlertTexts& texts,
                                             std::function<void(int button)> pressed);
  void ShowJoinMultiMeetingRoomAlertForOwner();
  void ShowJoinMultiMeetingRoomAlertForMember();
  void ShowRoomInUseAlert(framework::UIViewModel::AlertBuilder alert);
  std::function<void(const std::string& event)> MakeRoomInUseReporter() const;
  bool IsMeetingCreateBySelf() const;
  void CancelDissolveCurrentMeetingAndQuit();
  static void NavigateToEnrollUrl(const std::string& enroll_url, std::shared_ptr<const framework::Context> context);
  std::shared_ptr<const framework::Context> ViewModelContext() const;

  framework::StatefulViewModel* view_model_ = nullptr;
  IShowJoinLimitAlertManangerDelegate* delegate_ = nullptr;
  bool is_out_meeting_ = false;
  int64_t record_alert_id_ = 0;
  int64_t room_in_use_alert_id_ = 0;
  uint64_t join_number_ = 0;                    // Counts the joins, to recognize an alert of an earlier one.
  std::optional<uint64_t> checked_meeting_id_;  // Empty until the check of the latest join was sent.
  Variant joining_meeting_;                     // the item of the meeting whose join has failed
  Variant in_using_meeting_;                    // the one that occupies its room
  bool is_limit_error_ = false;
  velmo_common::utils::Life life_;
};

}  // namespace velmo
