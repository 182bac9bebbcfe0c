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

// Base class of the in-meeting time bar. The bar shows how long the user has been in the meeting. In a meeting with a
// time limit it can show how much of the limit is used instead, and a click opens a menu to choose between the two. The
// choice is stored in the time type model, so all bars show the same time.
//
// A derived class implements GetMenuPopupAlign() and NeedReportTimeInfo(). Main thread only.
class VELMO_EXPORT InmeetingTimeInfoViewModel : public framework::StatefulViewModel {
 public:
  enum Action : int {
    kActionClick = 191578,  // {menu_x, menu_y}
    kActionHover = 236410,
    kActionMiniModeChange = 746849,  // {mini_ui}
  };
  enum Property : int {
    // A map with the keys InmeetingTimeInfoTimeInfoFields_X, for each X of kStringTimeInfo (the text), kStringTips (the
    // tooltip), kBooleanVisibility, kBooleanSettingVisibility (ignores mini mode), kBooleanShowArrowIcon,
    // kBooleanSelected and kIntegerShowType (a TimeType).
    kPropTimeInfo = 747314,

    kPropMenuOpened = 1011160,  // Set to null to notify the view that the menu has opened.
  };
  enum TimeType : unsigned int {
    kTypeNormal = 1,  // The attendance time.
    kTypeLimit = 2,   // How much of the meeting's time limit has elapsed.
  };

  // Move a view model only while its view is detached, because subscriptions and timer tasks stay bound to `other`.
  InmeetingTimeInfoViewModel(InmeetingTimeInfoViewModel&& other);
  InmeetingTimeInfoViewModel& operator=(InmeetingTimeInfoViewModel&& other);

  ~InmeetingTimeInfoViewModel() override;

 protected:
  InmeetingTimeInfoViewModel();

  void OnViewAttached(const Variant* view_params) override;
  void OnViewDetached() override;
  void HandleAction(int action, const Variant* arguments) override;

  // Returns whether a caption precedes the time. The default is false.
  virtual bool NeedTimeInfoPrefix();

  // Returns whether immersive mode hides the time. The default is false.
  virtual bool NeedResponseImmersiveMode();

  // Returns whether the time is hidden while the alarm bar (see MeetingAlarmViewModel) shows an alarm. The default is
  // true.
  virtual bool NeedResponseCountdownAlarm();

  // Returns the "popup_align" parameter of the menu page, 0 or 1. Any other value counts as 1.
  virtual int GetMenuPopupAlign() = 0;

  // Returns whether this bar sends analytics events when it is shown and when the time type changes. Hovering is always
  // reported.
  virtual bool NeedReportTimeInfo() = 0;

  // Recomputes the visibility and publishes it if it changed or if `force` is true.
  void UpdateElapsedTimeVisibility(bool force);

 private:
  struct Label {
    std::string prefix, suffix, tips;
  };

  virtual void OnEventDidEnterImmersiveMode(const Variant* payload);
  virtual void OnEventDidLeaveImmersiveMode(const Variant* payload);

  // ---- The label and its visibility ----

  // Forgets the limit and reads everything about the current meeting. Also called when the user joins another one or a
  // breakout room while the view is open.
  void CheckMeetingLimitInfoWhenAttached();

  void OnEventJoinComplete(const Variant* payload);
  void OnEventElapsedTime(const Variant* seconds);
  void OnEventElapsedTimeVisibilityChanged(const Variant* payload);
  void OnEventAlarmUpdated(const Variant* payload);
  void OnTimeTypeDidChange(const Variant* payload);
  void HandleActionOnMiniModeChange(const Variant* arguments);

  unsigned int GetCurrentTimeType();

  // If the type changes, OnTimeTypeDidChange() runs before this returns.
  void SetCurrentTimeType(unsigned int type);

  void GetNormalMeetingTimeAndShow();

  // Publishes the label for `seconds` of the current time type.
  void ProcessTimeInfo(uint64_t seconds);

  std::string FormatElapsedTime(uint64_t seconds);
  std::string ConvertNumToStringTime(uint64_t number);

  // Returns true if the time is visible, taking mini mode into account.
  bool ConfigTimeInfoViewHiddenIfShould();

  void SetPropForTimeInfo(std::shared_ptr<Variant> time_info);

  // ---- The time limit ----

  void CheckMeetingLimitInfo(bool force);
  void OnEventMeetingLimitInfoUpdate(const Variant* info);
  void ReadLimitInfo(const Variant& info);
  bool IsLimitMeeting() const { return limit_end_time_ != 0; }

  // Draws the limit every second if it is the current time type. Switches to the attendance time if there is no limit.
  void ShowLimitIfChosen();

  bool IsChangeInmeetingTimeTypeEnable();

  // Computes how much of the limit is used, and publishes the label if the limit is shown. Past the total, the label is
  // published only if `force` is true, and then shows the total.
  void UpdateLimitUsedTime(bool force);

  uint64_t GetLimitTotalTime() const;
  Label GetLimitLabel();

  // Returns the length of a limit in whole hours or minutes, with its unit.
  std::string TimeToString(uint64_t seconds);

  // ---- The menu and analytics ----

  void HandleActionOnTimeClick(const Variant* arguments);
  void HandleActionOnTimeHover(const Variant* arguments);
  void OnTimeMenuClose(const Variant* payload);
  void SetSelected(bool selected);
  void ReportMeetingTimeInfo(std::string event);
  void ReportMeetingTimeInfoWithVisibilityCheck();

  uint64_t limit_start_time_ = 0;  // In seconds of the server's clock.
  uint64_t limit_end_time_ = 0;    // In seconds of the server's clock. 0 means no limit.
  uint64_t meeting_limit_grade_ = 0;
  uint64_t limit_used_time_ = 0;  // In seconds.
  uint32_t used_promotion_card_num_ = 0;
  std::unique_ptr<velmo_common::utils::timer::VelTimer> limit_timer_;
  bool elapsed_time_visibility_ = true;  // Does not take mini mode into account.
  bool is_mini_mode_ = false;
  bool is_immersive_mode_ = false;
  bool is_attached_ = false;  // A view may close in response to a property while a function here is still running.
  velmo_common::utils::ModelEvents time_events_{this};
};

}  // namespace velmo
