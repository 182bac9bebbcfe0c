#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>

#include "framework/context.h"
#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/timer.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/foundation/while_alive.h"

// The alert that ends a meeting in which the user has been alone for too long.
namespace velmo {

class VELMO_EXPORT IShowOnePersonOvertimeAlertManagerDelegate {
 public:
  // Asks the delegate to leave the meeting. If the countdown has ended, the alert stays open until the view detaches.
  virtual void OnePersonOvertimeQuitMeeting() {}

  // Called once a second during the countdown. The delegate passes both arguments to UIViewModel::UpdateAlert().
  virtual void OnePersonOvertimeUpdateAlertUI(int64_t alert_id, Variant* update) {}

  // Called with false when the in-meeting module requests the alert, and with true when the user answers it or its
  // countdown ends. Not called when the module dismisses the alert.
  virtual void OnePersonOvertimeNeedShowBottomExitMeetingDialog(bool need_show) {}

  // Returns the owner's context. The manager never calls this.
  virtual std::shared_ptr<const framework::Context> ViewModelContext() = 0;

  virtual ~IShowOnePersonOvertimeAlertManagerDelegate() = default;
};

// Shows the alert and counts down from ten seconds. If the user does not answer and is still alone, asks the delegate
// to leave the meeting. The delegate may destroy the manager in any notification. Main thread only.
class VELMO_EXPORT ShowOnePersonOvertimeAlertManager {
 public:
  ShowOnePersonOvertimeAlertManager();

  // Stops the countdown. An open alert stays open, and answering it only closes it.
  virtual ~ShowOnePersonOvertimeAlertManager();

  // The manager owns neither pointer, and either may be null. A null delegate stops the countdown.
  void SetViewModel(framework::StatefulViewModel* view_model);
  void SetDelegate(IShowOnePersonOvertimeAlertManagerDelegate* delegate);

  // The in-meeting module can show the alert only between these two calls. Detaching doesn't stop the countdown,
  // because the meeting goes on. The end of the meeting stops it. Without a countdown, the alert closes with its view.
  void SetViewAttached();
  void SetViewDetached();

  // Shows the alert in place of the previous one and restarts the countdown. Does nothing without a view model. `data`
  // is {alert_title, alert_content_raw}; the content may contain "{time_minutes}". `on_end` may be empty. It runs when
  // the user answers or the countdown ends, but not when the alert is replaced or disposed.
  void ShowOnePersonOvertimeAlert(const Variant* data, std::function<void()> on_end);

  // Closes the alert and stops the countdown.
  void DisposeOnePersonOvertimeAlert();

 private:
  void OnShowOnePersonTimeDissolveAlert(const Variant* data);
  void OnDismissOnePersonTimeDissolveAlert(const Variant* unused);
  void OnAlertAnswered(int button, bool is_checked, std::function<void()> on_end);
  void OnCountdownTick(int seconds_left, const std::function<void()>& on_end);
  bool EndCountdown(std::function<void()> on_end);
  void DisposeAlert(int64_t alert_id);
  void LeaveMeeting();
  void UpdateAlertUI(int64_t alert_id, Variant* update);

  framework::StatefulViewModel* view_model_ = nullptr;
  IShowOnePersonOvertimeAlertManagerDelegate* delegate_ = nullptr;
  std::unique_ptr<velmo_common::utils::timer::VelTimer> countdown_;
  bool is_attached_ = false;
  int64_t alert_id_ = 0;                  // The latest alert, or 0 if none was shown.
  std::optional<uint64_t> main_meeting_;  // Where it was shown. It must not end another meeting.
  velmo_common::utils::ModelEvents events_{this};
  velmo_common::utils::Life life_;
};

}  // namespace velmo
