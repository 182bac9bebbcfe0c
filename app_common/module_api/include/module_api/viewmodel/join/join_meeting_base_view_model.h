#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/alerts/join_limit_manager.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/timer.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/viewmodel/auth/authorize_view_model.h"

namespace velmo {

// Base class for the pages from which a user joins a meeting. A join logs the user in if necessary, checks that joining
// is allowed now, asks the user to leave any current meeting, and opens the in-meeting page, which then connects to the
// meeting. A derived page only passes in the meeting item and implements JoinFrom():
//
//   class HistoryPage : public JoinMeetingBaseViewModel {
//    public:
//     enum Action { kJoin = 1 };
//
//     void HandleAction(int action, const Variant* arguments) override {
//       if (action == kJoin && arguments) return NormalJoin(*arguments);
//       JoinMeetingBaseViewModel::HandleAction(action, arguments);
//     }
//
//    protected:
//     int JoinFrom() override { return 1; }  // The client's code for this page.
//   };
//
// In a test, the in-meeting module must accept the join and then confirm it:
//
//   client.LogIn();
//   client.Answer(models::in_meeting::kCheckNewJoin, true);
//   auto& page = client.Show(std::make_shared<HistoryPage>());
//   page.Act(HistoryPage::kJoin, VariantMap{{"meeting_code", "123456789"}});
//   client.Fire(models::in_meeting::kJoinConfirmed, client.Calls(models::in_meeting::kCheckNewJoin).back());
//
// Starting a join cancels an earlier one that is still pending, even on another page. If the in-meeting module refuses
// the new one, that of another page goes on. A logout also cancels a pending join. Main thread only.
class VELMO_EXPORT JoinMeetingBaseViewModel : public AuthorizeViewModelT<framework::StatefulViewModel>,
                                              public base::statemachine::StateMachine::Delegate,
                                              public IShowJoinLimitAlertManangerDelegate {
 public:
  enum Action : int {
    // The pointer rests on the multi-device join option. Takes the option's rectangle as doubles:
    // {JoinMeetingBaseMultiDeviceMouseHoverFields_kDoubleX, ...Y, ...W, ...H}.
    kActionMultiDeviceMouseHover = 659746,
    // Takes the pointer's position: {JoinMeetingBaseMultiDeviceMouseMoveFields_kDoubleX, ...Y}.
    kActionMultiDeviceMouseMove = 925594,
  };
  enum Property : int {
    kPropPayGuideOpen = 286882,  // bool
  };

  JoinMeetingBaseViewModel();
  ~JoinMeetingBaseViewModel() override;

  void OnViewAttached(const Variant* view_params) override;
  void OnViewDetached() override;
  void HandleAction(int action, const Variant* arguments) override;

 protected:
  // Starts a join. `meeting_item` must have "meeting_code"; otherwise the join ends with a logged error. It may also
  // have "meeting_id", "subject" and "join_switch_instance", a string that is passed on to the in-meeting page.
  void NormalJoin(const Variant& meeting_item);

  // Like NormalJoin(), but moves the meeting here from the user's other device.
  void SwitchDeviceJoin(const Variant& meeting_item);

  // Like NormalJoin(), but the user's other device stays in the meeting.
  void MultiDeviceJoin(const Variant& meeting_item);

  // Called before and after the in-meeting page is opened. `join` is {nickname, meeting_item}.
  virtual void OnWillNavigateToInMeeting(const Variant& join) {}
  virtual void OnDidNavigateToInMeeting(const Variant& join) {}

  // ---- The pay guide: a purchase pop-up that opens when the user hovers over the multi-device join option ----

  // Override these to allow the pay guide and to supply its meeting id. `hover` holds the arguments of the view's hover
  // action, including the option's position and size.
  virtual bool CanShowMultiDevicePayGuide(const Variant* hover) { return false; }
  virtual uint64_t ExtractMeetingId(const Variant* hover) { return 0; }

  // Each event of the pay guide has a "scene" number, which says which join page it is for. Override this to return
  // true for this page's number: 1 if JoinFrom() returns 44, and 2 if it returns 43. Other pages have none.
  virtual bool IsMyScene(int scene) { return false; }

  // Called when the user accepts the offer. Override this to open `url`, for example with
  // multi_device_join::OpenPayGuideUrl().
  virtual void OpenMultiDeviceJoinPayPageDesktop(const std::string& url) {}

  // ---- Where the user joins from ----

  // Returns the client's code for this page, which the in-meeting page receives as "join_from".
  virtual int JoinFrom() = 0;

  // Returns the URL of this page, which the in-meeting page receives as "from_where".
  virtual std::string JoinFromScheme() { return ""; }

  // ---- For pages that open and close the pay guide themselves ----

  // Opens the pay guide below the option of the last kActionMultiDeviceMouseHover. `hover` is only passed to
  // ExtractMeetingId().
  void GuideToPayGuidePage(const Variant* hover);

  // Does nothing if this page has not opened the pay guide.
  void DismissMultiDeviceJoinPayGuide();

  // Closes the pay guide if the mouse pointer is over neither the guide nor the multi-device join option.
  void DismissMultiDeviceJoinPayGuideIfNeeded();

  // ---- Callbacks of the state machine and the join-limit manager. An override must call the base. ----

  void WillEnterState(StateMachine* machine, std::shared_ptr<StateMachine::State> state,
                      std::shared_ptr<void> data) override;
  void WillExitState(StateMachine* machine, unsigned event, std::shared_ptr<StateMachine::State> state,
                     std::shared_ptr<void> data) override;
  void WillAbort(StateMachine* machine, std::shared_ptr<StateMachine::State> state,
                 std::shared_ptr<void> data) override;
  bool JoinNewMeetingDidConfirm() override;
  std::shared_ptr<const framework::Context> ViewModelContext() override { return context(); }

 private:
  void StartJoin(unsigned event, const Variant& meeting_item);
  void CancelJoin();
  void ForgetJoin();
  void DoJoin(const Variant& meeting_item);
  void JoinIfNeeded(Variant meeting_item);
  void Join(const Variant& meeting_item);

  // multi_device_pay_guide.cpp
  void SubscribeToPayGuide();
  void HandleMultiDeviceMouseHover(const Variant* hover);
  void HandleMultiDeviceMouseMove(const Variant* pointer);
  void OnPointerMoved(double x, double y);
  void OnEventShowMultiDeviceJoinAlertBeforePay(const Variant* data);
  void OnEventDismissMultiDeviceJoinPayGuide(const Variant* data);

  struct Rectangle {
    double x = 0, y = 0, width = 0, height = 0;
    bool Contains(double px, double py) const;  // Includes the edges.
  };

  ShowJoinLimitAlertManager join_limit_alert_manager_;
  std::function<void()> pending_join_;  // Waits for the manager's confirmation.
  int64_t switch_alert_id_ = 0;         // The open alert that asks to leave the current meeting, or 0.
  Rectangle hover_;                     // The option that the pointer last hovered over.
  std::unique_ptr<velmo_common::utils::timer::VelTimer> cursor_timer_;  // Runs while the guide is open.
  velmo_common::utils::ModelEvents pay_guide_events_{this};

  // Waits for the logout that cancels the join. Has its own subscriber key, so that it survives a detach.
  velmo_common::utils::ModelEvents logout_events_{&pending_join_, this};
};

}  // namespace velmo
