#pragma once

#include <chrono>
#include <cstdint>
#include <memory>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/timer.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/meeting/current_meeting.h"

namespace velmo {

// Base class of the in-meeting indicator that shows how many of the user's devices are in the meeting. A click opens
// the device management page.
//
// When another device joins, the indicator shows a toast, waits three seconds and then lets the view animate the toast
// away. Until the animation has ended, the title keeps its old count and the window may not enter immersive mode.
//
// Main thread only.
class VELMO_EXPORT MultiDeviceStateViewModel : public framework::StatefulViewModel {
 public:
  enum Action : int {
    kActionExpand = 479601,
    kActionToastAnimationEnd = 918141,  // The argument is the toast's id.
  };
  enum Property : int {
    kPropVisible = 657878,
    kPropTitle = 206738,
    kPropToast = 962016,
    kPropToastAnimation = 678664,
    kPropBreathEffect = 148539,
    // These two only notify the view. Their value is always null.
    kPropDidEnterImmersiveMode = 293079,
    kPropDidLeaveImmersiveMode = 720325,
  };

  // Move a view model only while its view is detached, because subscriptions and timer tasks stay bound to `other`.
  MultiDeviceStateViewModel(MultiDeviceStateViewModel&& other);
  MultiDeviceStateViewModel& operator=(MultiDeviceStateViewModel&& other);

  ~MultiDeviceStateViewModel() override;

 protected:
  MultiDeviceStateViewModel();

  void OnViewAttached(const Variant* view_params) override;
  void OnViewDetached() override;
  void HandleAction(int action, const Variant* arguments) override;

  // Opens the device management page and passes `arguments` to it.
  virtual void HandleExpand(const Variant* arguments);

  virtual void OnEventImmersiveModeChanged(const Variant* immersive);

  // Refuses immersive mode while a toast is shown, by writing into `request` and clearing `pass_on`.
  virtual void OnEventWillEnterImmersiveMode(const Variant* request, bool& pass_on);

  // Announces `device`: {instance_id, device_name}. If it is the same kind of device as this one, the indicator plays
  // its "breath" animation instead of showing a toast.
  virtual void HandleNewDeviceJoinToast(const Variant* device);

  // Plays the breath effect if the indicator is visible and the server enables the effect.
  virtual void HandleBreathEffect(const Variant* arguments);

  // Override to return false to suppress toasts and breath effects.
  virtual bool GetIsNeedToast();

  // Returns whether the indicator should be shown.
  virtual bool IsDeviceListVisible();

  // ---- The indicator ----

  void UpdateVisible();

  // Publishes the number of devices, unless a toast is shown. With `delay`, publishes the old number now and the new
  // one 500 ms later, so that a burst of changes is counted once.
  void UpdateTitle(bool delay);

  // Returns 0 if the model cannot be asked.
  unsigned int GetSelfDeviceCount();

  InMeeting::MeetingMode GetMeetingMode();

  // ---- The toast ----

  // Shows a toast that names `device`, or that gives the number of new devices if `count` is greater than 1.
  void UpdateDeviceAddToast(const Variant* device, int count);

  int GetIconType(int instance_id);

  // Brings the in-meeting page to the front.
  void ShowInMeeting();

  // Plays the sound that announces a new device.
  void SetReminderSoundEffect();

  void StartToastAnimation();

  // Ends the toast after three seconds if the view has not reported the end of the animation by then.
  void UpdateIfAnimatingTimeOutNotFinish();

  // Ignores the id of a toast that has been replaced.
  void HandleToastAnimationEnd(const Variant* toast_id);

  // ---- Model events ----

  void OnEventDeviceListChanged(const Variant* payload);
  void OnEventDeviceListVisibleChanged(const Variant* payload);
  void OnEventMeetingModeChanged(const Variant* mode);
  void OnEventDidEnterImmersiveMode(const Variant* payload);
  void OnEventDidLeaveImmersiveMode(const Variant* payload);
  void OnEventNewDeviceJoin(const Variant* device);

  // Called when the client shows a toast from the server. The toast about a new device then starts its closing
  // animation at once.
  void OnEventS2CToast(const Variant* payload);

  bool visible_ = false;
  bool is_immersive_mode_ = false;
  bool is_screen_share_mode_ = false;  // Kept up to date for derived classes.
  bool is_animating_ = false;
  bool can_enter_immersive_mode_ = true;
  int32_t new_device_join_count_ = 0;  // Devices that have joined since the last toast ended.
  int32_t current_toast_id_ = 0;
  int32_t device_count_ = 1;  // The number that the title shows.

  // When the client last showed a toast from the server. The clock's origin means never.
  std::chrono::steady_clock::time_point last_s2c_toast_time_;

  // Starts the animation. It stays non-null after it has fired, until the toast ends.
  std::unique_ptr<velmo_common::utils::timer::VelTimer> toast_timer_;

  std::unique_ptr<velmo_common::utils::timer::VelTimer> animating_timer_;
  std::unique_ptr<velmo_common::utils::timer::VelTimer> delay_update_device_count_timer_;

 private:
  void OnAnimationTimeout();
  void ResetToastState();
  void FinishToast();

  velmo_common::utils::ModelEvents device_events_{this};
};

}  // namespace velmo
