#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/timer.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo {

// Base class of the in-meeting alarm bar, which shows one alarm at a time, such as "10 minutes left" with an upgrade
// button. The alarm model supplies the alarms and their texts. This class passes them to the view, waits for the
// view's animations and reports each alarm that becomes visible. A derived class decides when the bar may be shown:
//
//   void UpdateVisible() override { visible_ = !immersive_; }
//
// Main thread only.
class VELMO_EXPORT MeetingAlarmViewModel : public framework::StatefulViewModel {
 public:
  enum Action : int {
    kActionAnimationEnd = 268817,  // The view must send this after each record with a non-zero animation type.
    kActionClickButton = 742071,
  };
  enum Property : int {
    kPropAlarmInfo = 1066128,  // The alarm record: {id, category, stay_duration, btn_data, MeetingAlarmAlarmInfo...}
  };

  // Move a view model only while its view is detached, because subscriptions and timer tasks stay bound to `other`.
  MeetingAlarmViewModel(MeetingAlarmViewModel&& other);
  MeetingAlarmViewModel& operator=(MeetingAlarmViewModel&& other);

  ~MeetingAlarmViewModel() override;

 protected:
  MeetingAlarmViewModel();

  void OnViewAttached(const Variant* view_params) override;
  void OnViewDetached() override;
  void HandleAction(int action, const Variant* arguments) override;
  void InitStatelessData(Variant& data) override;

  virtual void HandleAlarmInfoAnimationEnd(const Variant* arguments);
  virtual void OnEventImmersiveModeChanged(const Variant* immersive);

  // Must set `visible_`. Called when the view attaches and when the meeting mode or the immersive mode changes.
  virtual void UpdateVisible() = 0;

  // Returns the record that shows, updates or hides an alarm, or null if there is nothing to show or hide. To replace
  // an alarm, first returns the record that hides the current one.
  virtual Variant GenerateNewAlarmInfo();

  // Returns the record that hides the current alarm without animation, or null if there is no current alarm.
  virtual Variant GenerateClearAlarmInfo();

  // ---- Updating the bar ----

  // Sends the view the next change (show, update or hide) that is needed to match the model's current alarm. Does
  // nothing while the bar is hidden or animating.
  void UpdateAlarm();

  // Calls UpdateVisible(), and shows or clears the alarm if `visible_` changed.
  void UpdateState();

  void ClearAlarm();

  // Runs UpdateAlarm() after the current task has finished.
  void CheckAlarmAsync();

  void NotifyAlarmShown();
  void SetAlarmInfoProp(Variant& info);

  // ---- The button ----

  // Carries out the button's action. Ignores the promotion card button for ten seconds after it has used a card.
  void HandleClickExtraBtn(const Variant* arguments);

  void UsePromotionCard();

  // Opens the current alarm's upgrade page. Does nothing if the alarm has none.
  void Upgrade();

  // Returns the marketing id that tells the upgrade page where it was opened from.
  std::string GetCurrentMid();

  // Returns `url` with the marketing id appended, unless it already contains "mid=".
  std::string GetUrlWithMid(const std::string& url);

  // ---- Model events ----

  void OnEventJoinComplete(const Variant* payload);
  void OnEventLeaveComplete(const Variant* payload);
  void OnEventSelfMoveToMeetingRoom(const Variant* payload);
  void OnEventSelfMoveToWaitingRoom(const Variant* payload);
  void OnEventAlarmUpdated(const Variant* payload);
  void OnEventMeetingModeChanged(const Variant* payload);
  void OnEventMeetingDidEnterImmersiveMode(const Variant* payload);
  void OnEventMeetingDidLeaveImmersiveMode(const Variant* payload);
  void OnEventUsePromotionCardResult(const Variant* result);

  bool visible_ = false;
  bool immersive_ = false;  // Whether the main window is in immersive mode.
  bool is_animating_ = false;
  std::string from_entrance_;  // Where the bar's window was opened from. Derived classes may set it for analytics.
  Variant cur_alarm_;          // The record last passed to the view. Null if there is no current alarm.
  std::unique_ptr<velmo_common::utils::timer::VelTimer> timer_;

 private:
  std::string DescribeState() const;

  uint64_t next_card_at_ = 0;  // When the next promotion card may be used, in milliseconds of the tick clock.
  velmo_common::utils::ModelEvents alarm_events_{this};
};

}  // namespace velmo
