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

// Base of the pages from which a user joins a meeting. A join logs him in if need be, asks whether he may join now,
// asks him to leave the meeting that he is still in, and opens the in-meeting page, whose module does the rest. The
// page only names the meeting, by its item, and itself:
//
//   class HistoryPage : public JoinMeetingBaseViewModel {
//     void HandleAction(int action, const Variant* arguments) override {
//       if (action == kJoin) return NormalJoin(*arguments);
//       JoinMeetingBaseViewModel::HandleAction(action, arguments);
//     }
//     int JoinFrom() override { return kJoinFromHistory; }
//   };
//
// The latest join counts: one that still waits for an answer is dropped for it. Main looper.
class VELMO_EXPORT JoinMeetingBaseViewModel : public AuthorizeViewModelT<framework::StatefulViewModel>,
                                              public base::statemachine::StateMachine::Delegate,
                                              public IShowJoinLimitAlertManangerDelegate {
 public:
  JoinMeetingBaseViewModel();
  ~JoinMeetingBaseViewModel() override;

  void OnViewAttached(const Variant* view_params) override;
  void OnViewDetached() override;
  void HandleAction(int action, const Variant* arguments) override;

 protected:
  // The item needs a meeting_code; meeting_id, subject and join_switch_instance are used when they are there.
  void NormalJoin(const Variant& meeting_item);
  void SwitchDeviceJoin(const Variant& meeting_item);  // the meeting moves here from the user's other device
  void MultiDeviceJoin(const Variant& meeting_item);   // the other device stays in it

  // Before and after the in-meeting page is opened. `join`: {nickname, meeting_item}
  virtual void OnWillNavigateToInMeeting(const Variant& join) {}
  virtual void OnDidNavigateToInMeeting(const Variant& join) {}

  // ---- The offer to join with several devices. While the pointer rests on it, a page below it tells more ----

  // `hover`: the place of the offer, as the view sent it.
  virtual bool CanShowMultiDevicePayGuide(const Variant* hover) { return false; }
  virtual uint64_t ExtractMeetingId(const Variant* hover) { return 0; }
  virtual bool IsMyScene(int scene) { return false; }  // whether an event is about this page
  virtual void OpenMultiDeviceJoinPayPageDesktop(const std::string& url) {}

  // ---- Where the user joins from ----

  virtual int JoinFrom() = 0;
  virtual std::string JoinFromScheme() { return ""; }  // the page's address

  // ---- For pages that show the offer in their own way ----

  void GuideToPayGuidePage(const Variant* hover);
  void DismissMultiDeviceJoinPayGuide();
  void DismissMultiDeviceJoinPayGuideIfNeeded();  // when the pointer has left both the offer and the guide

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
  void DoJoin(const Variant& meeting_item);
  void JoinIfNeeded(Variant meeting_item);
  void Join(const Variant& join);

  // multi_device_pay_guide.cpp
  void HandleMultiDeviceMouseHover(const Variant* hover);
  void HandleMultiDeviceMouseMove(const Variant* pointer);
  void OnPointerMoved(double x, double y);
  void OnEventShowMultiDeviceJoinAlertBeforePay(const Variant* data);
  void OnEventDismissMultiDeviceJoinPayGuide(const Variant* data);

  struct Rectangle {
    double x = 0, y = 0, width = 0, height = 0;
    bool Contains(double px, double py) const;  // its edges too
  };

  ShowJoinLimitAlertManager join_limit_alert_manager_;
  std::function<void()> pending_join_;  // waits for the manager's confirmation
  int64_t switch_alert_id_ = 0;         // 0 unless the latest join waits for the user to leave a meeting.
  Rectangle hover_;                     // of the offer that the pointer rested on last
  std::unique_ptr<velmo_common::utils::timer::VelTimer> cursor_timer_;  // while the guide is open
  velmo_common::utils::ModelEvents pay_guide_events_{this};
};

}  // namespace velmo
