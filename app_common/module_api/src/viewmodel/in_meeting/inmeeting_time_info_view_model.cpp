/*
 * Publishes the meeting's time label, which shows either the user's attendance time or the used
 * part of the meeting's time limit. Attendance seconds arrive as events, while the used limit is
 * computed from the server's clock by a one-second timer. Both end in ProcessTimeInfo(), which
 * builds the whole kPropTimeInfo record, whereas changes of visibility and selection only alter
 * fields of the existing one. Which time is shown is kept in the time type model and read again
 * wherever it matters. AutomaticSwitch is shared state that stops later limit updates from
 * overriding the user's choice.
 */
#include "module_api/viewmodel/in_meeting/inmeeting_time_info_view_model.h"

#include <algorithm>
#include <map>
#include <utility>

#include "framework/models/attendance.h"
#include "framework/models/event_bus.h"
#include "framework/models/in_meeting.h"
#include "framework/models/in_meeting_alarm.h"
#include "framework/models/meeting_settings.h"
#include "framework/models/meeting_time_limit.h"
#include "framework/models/time_type.h"
#include "framework/navigator.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/foundation/scope_singleton.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/foundation/while_alive.h"
#include "module_api/utils/identity/local_account.h"
#include "module_api/utils/join/join.h"
#include "module_api/utils/meeting/current_meeting.h"
#include "module_api/utils/meeting/meeting_type.h"
#include "module_api/utils/text/number_text.h"
#include "util/time.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;
using util::time::GetTickTimestampMsec;

constexpr int kAttendancePrefix = 0x5C0A70AF_id;
constexpr int kAttendanceTips = 0x48A830D9_id;
constexpr int kLimitPrefix = 0xA99E24FD_id;
constexpr int kLimitTotalPrefix = 0x3483284D_id;
constexpr int kWebinarLimitTips = 0xEA521743_id;
constexpr int kExtendedLimitTips = 0xC2BE28A3_id;
constexpr int kLimitTips = 0x4B754F15_id;
constexpr int kHoursUnit = 0x896C55CC_id;
constexpr int kMinutesUnit = 0xD8BD79CC_id;

// Keys of kPropTimeInfo.
constexpr char kVisibility[] = "InmeetingTimeInfoTimeInfoFields_kBooleanVisibility";
// Leaves mini mode out of account, unlike kVisibility, which is false in mini mode as well.
constexpr char kSettingVisibility[] = "InmeetingTimeInfoTimeInfoFields_kBooleanSettingVisibility";
constexpr char kShowArrow[] = "InmeetingTimeInfoTimeInfoFields_kBooleanShowArrowIcon";
constexpr char kText[] = "InmeetingTimeInfoTimeInfoFields_kStringTimeInfo";
constexpr char kTips[] = "InmeetingTimeInfoTimeInfoFields_kStringTips";
constexpr char kSelected[] = "InmeetingTimeInfoTimeInfoFields_kBooleanSelected";
constexpr char kShowType[] = "InmeetingTimeInfoTimeInfoFields_kIntegerShowType";

// The event name also decides which properties ReportMeetingTimeInfo() adds.
constexpr char kAttendanceExposure[] = "e#meeting#attend_time#exposure";
constexpr char kLimitExposure[] = "e#meeting#meeting_time#exposure";
constexpr char kTimeTypeClick[] = "e#meeting#time_bar#click";

constexpr uint64_t kMinute = 60;
constexpr uint64_t kHour = 60 * kMinute;
constexpr int64_t kTickMs = 1000;
// A redraw that takes longer than this logs the times of its steps.
constexpr uint64_t kSlowRedrawMs = 200;

// All bars switch to the first limit of a meeting automatically, but only once. This class remembers whether they have.
// After that, the user's choice holds until the user leaves the meeting. Switching rooms is not leaving.
class AutomaticSwitch {
 public:
  static AutomaticSwitch* GetInstance() { return ScopeSingleton<AutomaticSwitch>::Get(); }

  bool IsDone() const { return is_done_; }

  void SetDone(bool done) {
    is_done_ = done;
    // Leaving matters only after a switch. OnEventLeave() gets here too, so the subscriptions are
    // dropped while one of their own events is being handled.
    if (!done) return events_.Drop();
    events_.Subscribe({
        {models::in_meeting::kLeaveCompleted, Handler(this, &AutomaticSwitch::OnEventLeave)},
        {models::in_meeting::kDismissCompleted, Handler(this, &AutomaticSwitch::OnEventLeave)},
    });
  }

 private:
  void OnEventLeave(const Variant*) {
    if (!join::IsRoomSwitching()) SetDone(false);
  }

  bool is_done_ = false;
  ModelEvents events_{this};
};

// Gives 0 where plain unsigned subtraction would wrap to a huge number: 8 and 5 give 3, but 5 and
// 8 give 0. This matters when the server's clock is still before the start of the limit.
uint64_t SaturatingSubtract(uint64_t a, uint64_t b) { return a > b ? a - b : 0; }

// Stays a Variant because the answer may not be a number. Callers check IsInteger() before they
// use it.
Variant GetAttendanceSeconds() { return AskModel<Variant>(models::attendance::kGetAttendanceSeconds); }

// Without the settings model the time counts as enabled.
bool IsElapsedTimeEnabled() {
  return !HasModel(models::kMeetingSettings) ||
         ReadModelMap(models::meeting_settings::kGetElapsedTimeSetting).GetBoolean("is_elapsed_time_enabled");
}

bool IsSelfCreator() { return GetCurrentMeetingItem().GetString("creator_uid") == GetSelfAppUid(); }

}  // namespace

InmeetingTimeInfoViewModel::InmeetingTimeInfoViewModel() = default;
InmeetingTimeInfoViewModel::~InmeetingTimeInfoViewModel() = default;

// Delegates to the default constructor, so that the assignment works on a fully initialized
// object.
InmeetingTimeInfoViewModel::InmeetingTimeInfoViewModel(InmeetingTimeInfoViewModel&& other)
    : InmeetingTimeInfoViewModel() {
  *this = std::move(other);
}

InmeetingTimeInfoViewModel& InmeetingTimeInfoViewModel::operator=(InmeetingTimeInfoViewModel&&) = default;

void InmeetingTimeInfoViewModel::OnViewAttached(const Variant* view_params) {
  using Self = InmeetingTimeInfoViewModel;
  StatefulViewModel::OnViewAttached(view_params);
  // Must come before the check at the end, because ProcessTimeInfo() and ShowLimitIfChosen() draw
  // nothing while this is false.
  is_attached_ = true;
  time_events_.Subscribe({
      {models::meeting_time_limit::kLimitInfoUpdated, Handler(this, &Self::OnEventMeetingLimitInfoUpdate)},
      {models::attendance::kAttendanceSecondsChanged, Handler(this, &Self::OnEventElapsedTime)},
      {models::time_type::kTimeTypeChanged, Handler(this, &Self::OnTimeTypeDidChange)},
      {models::time_type::kTimeMenuClosed, Handler(this, &Self::OnTimeMenuClose)},
      {models::meeting_settings::kElapsedTimeSettingChanged, Handler(this, &Self::OnEventElapsedTimeVisibilityChanged)},
      {models::in_meeting_alarm::kAlarmUpdated, Handler(this, &Self::OnEventAlarmUpdated)},
      {models::event_bus::kEnterImmersiveMode, Handler(this, &Self::OnEventDidEnterImmersiveMode)},
      {models::event_bus::kLeaveImmersiveMode, Handler(this, &Self::OnEventDidLeaveImmersiveMode)},
      {models::in_meeting::kJoinCompleted, Handler(this, &Self::OnEventJoinComplete)},
      {models::in_meeting::kMovedToMeetingRoom, Handler(this, &Self::OnEventJoinComplete)},
  });
  // Fills the label at once, since the next event may be long in coming.
  CheckMeetingLimitInfoWhenAttached();
}

void InmeetingTimeInfoViewModel::OnViewDetached() {
  is_attached_ = false;
  time_events_.Drop();
  limit_timer_.reset();
  // Mode changes are not heard while no view is attached, so the next view starts from the plain
  // state. The elapsed_time_visibility_ value stays and is computed again on attaching.
  is_mini_mode_ = is_immersive_mode_ = false;
  PickPropValue(kPropTimeInfo);
  StatefulViewModel::OnViewDetached();
}

void InmeetingTimeInfoViewModel::HandleAction(int action, const Variant* arguments) {
  StatefulViewModel::HandleAction(action, arguments);
  analytics::LogActionEvent(arguments);
  switch (action) {
    case kActionClick:
      return HandleActionOnTimeClick(arguments);
    case kActionHover:
      return HandleActionOnTimeHover(arguments);
    case kActionMiniModeChange:
      return HandleActionOnMiniModeChange(arguments);
  }
}

// These three answers adapt the label. The first puts a localized prefix before the clock, the
// second hides the label in immersive mode, and the third hides it while an alarm is showing.
bool InmeetingTimeInfoViewModel::NeedTimeInfoPrefix() { return false; }
bool InmeetingTimeInfoViewModel::NeedResponseImmersiveMode() { return false; }
bool InmeetingTimeInfoViewModel::NeedResponseCountdownAlarm() { return true; }

// ---- The label ----

void InmeetingTimeInfoViewModel::CheckMeetingLimitInfoWhenAttached() {
  limit_timer_.reset();
  // Cleared first, because ReadLimitInfo() keeps old values for most absent fields and would
  // otherwise carry over those of an earlier meeting.
  limit_start_time_ = limit_end_time_ = limit_used_time_ = meeting_limit_grade_ = 0;
  used_promotion_card_num_ = 0;
  UpdateElapsedTimeVisibility(/*force=*/false);
  // Outside a meeting only the visibility is brought up to date. OnEventJoinComplete() runs this
  // method again after joining.
  if (!CallModel(models::in_meeting::kIsInMeeting)) return;
  CheckMeetingLimitInfo(/*force=*/false);
  // The type is read only now, because the limit check may have switched it. If the limit is
  // chosen, that check has already drawn the label.
  if (GetCurrentTimeType() == kTypeNormal) GetNormalMeetingTimeAndShow();
}

void InmeetingTimeInfoViewModel::OnEventJoinComplete(const Variant* payload) {
  // Without a payload the join counts as successful.
  if (payload && payload->GetInt32("result") != 0) return;
  // A new meeting starts with the attendance time. A breakout room keeps the chosen one.
  if (!AutomaticSwitch::GetInstance()->IsDone()) SetCurrentTimeType(kTypeNormal);
  CheckMeetingLimitInfoWhenAttached();
  // Only the attendance time is reported here, because an automatic switch to the limit sends its
  // own report.
  if (GetCurrentTimeType() == kTypeNormal) ReportMeetingTimeInfoWithVisibilityCheck();
}

void InmeetingTimeInfoViewModel::OnEventElapsedTime(const Variant* seconds) {
  // Ignored while the limit is shown, or attendance seconds would overwrite the used time between
  // two ticks of the timer.
  if (seconds && GetCurrentTimeType() == kTypeNormal) ProcessTimeInfo(seconds->AsUint64());
}

void InmeetingTimeInfoViewModel::OnTimeTypeDidChange(const Variant*) {
  ReportMeetingTimeInfo(kTimeTypeClick);
  // The payload is not used. The model is asked instead, so the label follows the type that holds
  // now.
  const unsigned int type = GetCurrentTimeType();
  VELMO_LOG(Trace) << "current timt type" << type;
  if (type == kTypeNormal) {
    VELMO_LOG(Trace) << "show change to time kTypeNormal." << type;
    GetNormalMeetingTimeAndShow();
  } else if (type == kTypeLimit) {
    VELMO_LOG(Trace) << "show change to time kTypeLimit." << type;
    // Leads to ShowLimitIfChosen() whether or not the model answers, so the label is drawn and the
    // timer restarted in both cases.
    CheckMeetingLimitInfo(/*force=*/false);
  } else {
    return;
  }
  ReportMeetingTimeInfoWithVisibilityCheck();
}

unsigned int InmeetingTimeInfoViewModel::GetCurrentTimeType() {
  // Falls back to the attendance time if the model gives no type.
  return ReadModelMap(models::time_type::kGetTimeType).GetUint32("current_time_type", kTypeNormal);
}

void InmeetingTimeInfoViewModel::SetCurrentTimeType(unsigned int type) {
  // Set before the call, which re-enters OnEventMeetingLimitInfoUpdate(). Only automatic changes get here, because the
  // time menu sets the type itself.
  AutomaticSwitch::GetInstance()->SetDone(type == kTypeLimit);
  CallModel(models::time_type::kSetTimeType, type);
}

void InmeetingTimeInfoViewModel::GetNormalMeetingTimeAndShow() {
  const Variant seconds = GetAttendanceSeconds();
  // Without a number the label keeps its last text instead of dropping to zero.
  if (seconds.IsInteger()) ProcessTimeInfo(seconds.AsUint64());
}

// Draws the label for either time type. The caller chooses the seconds, while the prefix, suffix
// and tips follow the current type. The tick values taken between the steps serve only the log of
// slow redraws at the end.
void InmeetingTimeInfoViewModel::ProcessTimeInfo(uint64_t seconds) {
  if (!is_attached_) return;
  const uint64_t started_at = GetTickTimestampMsec();
  const std::string clock = FormatElapsedTime(seconds);
  const uint64_t formatted_at = GetTickTimestampMsec();
  const unsigned int type = GetCurrentTimeType();
  const uint64_t type_read_at = GetTickTimestampMsec();

  if (type == kTypeLimit && limit_used_time_ >= GetLimitTotalTime()) {
    // Only the label stops. The timer keeps running, because the server's clock may have been wrong for a moment.
    VELMO_LOG(Trace) << "total_limit_time out, limit_timer_ stop.";
  }
  const Label label = type == kTypeLimit
                          ? GetLimitLabel()
                          : Label{GetLocalizedString(kAttendancePrefix), "", GetLocalizedString(kAttendanceTips)};
  // The record is built from scratch, so a field that must outlast a redraw has to be carried over
  // by hand, as is done for kSelected below.
  Variant time_info = VariantMap{
      {kVisibility, ConfigTimeInfoViewHiddenIfShould()},
      {kSettingVisibility, elapsed_time_visibility_},
      {kShowArrow, IsLimitMeeting()},
      {kText, (NeedTimeInfoPrefix() ? label.prefix : "") + clock + label.suffix},
      {kTips, label.tips},
      {kShowType, type},
  };
  const std::shared_ptr<Variant> previous = PickPropValue(kPropTimeInfo);
  const uint64_t picked_at = GetTickTimestampMsec();
  // The selection belongs to the open menu and not to the time. Without this line the next tick
  // would unmark the label while the menu is still open. The first record starts unselected.
  time_info.Set(kSelected, previous && previous->GetBoolean(kSelected));
  const uint64_t publishing_at = GetTickTimestampMsec();
  SetPropValue(kPropTimeInfo, std::move(time_info));

  const uint64_t ended_at = GetTickTimestampMsec();
  if (ended_at - started_at <= kSlowRedrawMs) return;
  VELMO_LOG(Trace) << "funtion_start_time:" << started_at << " format_elapsed_time:" << formatted_at
                   << " get_current_time_type_time:" << type_read_at << " pick_prop_time" << picked_at
                   << " set_prop_time:" << publishing_at << " function_end_time:" << ended_at;
}

// Shows hours only from one hour on. 3725 seconds give 3725 / 3600 = 1 hour, 125 / 60 = 2 minutes
// and 5 seconds, so "01:02:05", while 125 seconds give "02:05".
std::string InmeetingTimeInfoViewModel::FormatElapsedTime(uint64_t seconds) {
  const std::string hours = seconds >= kHour ? ConvertNumToStringTime(seconds / kHour) + ":" : "";
  return hours + ConvertNumToStringTime(seconds % kHour / kMinute) + ":" + ConvertNumToStringTime(seconds % kMinute);
}

std::string InmeetingTimeInfoViewModel::ConvertNumToStringTime(uint64_t number) {
  return FormatIntegerZeroPadded(static_cast<int64_t>(number), 2);
}

void InmeetingTimeInfoViewModel::SetPropForTimeInfo(std::shared_ptr<Variant> time_info) {
  SetPropValue(kPropTimeInfo, std::move(time_info));
}

// ---- Visibility ----

void InmeetingTimeInfoViewModel::UpdateElapsedTimeVisibility(bool force) {
  // Mini mode is left out here and added by ConfigTimeInfoViewHiddenIfShould(). A change of mini
  // mode therefore leaves this value as it was, and its handler has to pass `force` to get past
  // the early return.
  const bool visible =
      IsElapsedTimeEnabled() &&
      !(NeedResponseCountdownAlarm() && ReadModelAnswer<bool>(models::in_meeting_alarm::kIsAlarmShowing)) &&
      !(NeedResponseImmersiveMode() && is_immersive_mode_);
  if (visible == elapsed_time_visibility_ && !force) return;
  // Has to be stored before the next line, which reads it.
  elapsed_time_visibility_ = visible;
  const bool shown = ConfigTimeInfoViewHiddenIfShould();
  VELMO_LOG(Trace) << "visibility changed to " << shown;

  std::shared_ptr<Variant> time_info = PickPropValue(kPropTimeInfo);
  // Before the first redraw there is no record to alter. The stored value is enough then, because
  // ProcessTimeInfo() writes it into each new record.
  if (!time_info) return;
  time_info->Set(kVisibility, shown);
  time_info->Set(kSettingVisibility, visible);
  SetPropForTimeInfo(std::move(time_info));
  // Counts as a new exposure only if the label is now shown, which the method checks itself.
  ReportMeetingTimeInfoWithVisibilityCheck();
}

// Returns true when the label is to be shown, not when it is to be hidden.
bool InmeetingTimeInfoViewModel::ConfigTimeInfoViewHiddenIfShould() {
  return !is_mini_mode_ && elapsed_time_visibility_;
}

void InmeetingTimeInfoViewModel::OnEventElapsedTimeVisibilityChanged(const Variant*) {
  VELMO_LOG(Trace) << "elapsed_time_visibility_ is " << elapsed_time_visibility_;
  UpdateElapsedTimeVisibility(/*force=*/false);
}

void InmeetingTimeInfoViewModel::OnEventAlarmUpdated(const Variant*) { UpdateElapsedTimeVisibility(/*force=*/false); }

void InmeetingTimeInfoViewModel::OnEventDidEnterImmersiveMode(const Variant*) {
  // Remembered even if NeedResponseImmersiveMode() is false. The update then finds the visibility
  // unchanged and does nothing.
  is_immersive_mode_ = true;
  UpdateElapsedTimeVisibility(/*force=*/false);
}

void InmeetingTimeInfoViewModel::OnEventDidLeaveImmersiveMode(const Variant*) {
  is_immersive_mode_ = false;
  UpdateElapsedTimeVisibility(/*force=*/false);
}

void InmeetingTimeInfoViewModel::HandleActionOnMiniModeChange(const Variant* arguments) {
  if (!arguments || !arguments->Has("mini_ui")) {
    VELMO_LOG(Error) << "params error, need mini_ui";
    return;
  }
  const bool mini = arguments->GetBoolean("mini_ui");
  // A repeated value must stop here, because the forced update below would publish the record and
  // report the exposure again.
  if (mini == is_mini_mode_) return;
  VELMO_LOG(Trace) << "time_info mini_ui mode change" << is_mini_mode_;
  is_mini_mode_ = mini;
  UpdateElapsedTimeVisibility(/*force=*/true);
}

// ---- The time limit ----

void InmeetingTimeInfoViewModel::CheckMeetingLimitInfo(bool force) {
  VELMO_LOG(Trace) << "CheckMeetingLimitInfo - force:" << force;
  Variant info;
  // An answer takes the same path as an update pushed by the model. If the call fails, the label
  // is still refreshed from the limit values known so far. The `force` flag is only passed on and
  // changes nothing here.
  if (CallModel(models::meeting_time_limit::kGetLimitInfo, VariantMap{{"force_refresh", force}}, &info)) {
    OnEventMeetingLimitInfoUpdate(&info);
  } else {
    VELMO_LOG(Error) << "get meeting limit info failed";
    ShowLimitIfChosen();
  }
}

void InmeetingTimeInfoViewModel::OnEventMeetingLimitInfoUpdate(const Variant* info) {
  // If switching is disabled, the new values are not read, but the label is still refreshed below.
  if (IsChangeInmeetingTimeTypeEnable()) {
    ReadLimitInfo(info ? *info : Variant::Null());
    // A nested run of this method, caused by setting the type, finds IsDone() true already and so
    // does not switch a second time.
    if (IsLimitMeeting() && !AutomaticSwitch::GetInstance()->IsDone()) {
      VELMO_LOG(Trace) << "is_first_enter_limit auto shift to kTypeLimit";
      SetCurrentTimeType(kTypeLimit);
      ReportMeetingTimeInfoWithVisibilityCheck();
    }
  }
  ShowLimitIfChosen();
}

void InmeetingTimeInfoViewModel::ReadLimitInfo(const Variant& info) {
  // Bad input is logged but does not stop the reading.
  if (!info.IsMap()) VELMO_LOG(Error) << "params should be a map.";
  if (!info.Has("limit_end_time")) VELMO_LOG(Error) << "limit_end_time is required.";
  // The end is the one value without a fallback to the old one, so an update that lacks it does
  // not keep the previous end. The three fields below keep their values when absent.
  limit_end_time_ = info.GetUint64("limit_end_time");
  limit_start_time_ = info.GetUint64("limit_start_time", limit_start_time_);
  meeting_limit_grade_ = info.GetUint64("meeting_limit_grade", meeting_limit_grade_);
  used_promotion_card_num_ = info.GetUint32("used_promotion_card_num", used_promotion_card_num_);
}

// Brings the timer and the label in line with the current type and limit. It can be called at any
// time, also repeatedly, because it starts from a stopped timer.
void InmeetingTimeInfoViewModel::ShowLimitIfChosen() {
  if (limit_timer_) VELMO_LOG(Trace) << "limit_timer_ refresh";
  // Stopped before the checks, so that no early return leaves it ticking for a detached view or
  // for the attendance time.
  limit_timer_.reset();
  if (!is_attached_ || GetCurrentTimeType() != kTypeLimit) return;
  // The limit was lifted while it was being shown, so the attendance time becomes the chosen type
  // again.
  if (!IsLimitMeeting()) return SetCurrentTimeType(kTypeNormal);
  VELMO_LOG(Trace) << "meeting limit_start_time:" << limit_start_time_ << ", limit_end_time:" << limit_end_time_;
  // Without a start there is nothing to count. The label is then drawn just once, with both the
  // used and the total time at 0, which gives "00:00".
  if (limit_start_time_ == 0) {
    VELMO_LOG(Error) << "limit_start_time_ error";
  } else {
    limit_timer_ = timer::CreateTimer(WhileAlive(this, [this] { UpdateLimitUsedTime(/*force=*/false); }), BASE_HERE);
    limit_timer_->Start(kTickMs, /*repeat=*/true);
  }
  // Drawn last, because the view may detach in response, which must stop the timer.
  UpdateLimitUsedTime(/*force=*/true);
}

bool InmeetingTimeInfoViewModel::IsChangeInmeetingTimeTypeEnable() {
  // Switching is allowed unless the configuration says otherwise.
  const bool enabled = GetUIControlConfigBool("inmeeting", "enable_change_inmeeting_limit_time_type", true);
  VELMO_LOG(Trace) << "enable_change_inmeeting_time_type Ability : " << enabled;
  return enabled;
}

// Computes the used time afresh from the clock at each tick instead of adding a second, so late or
// missed ticks cause no drift.
void InmeetingTimeInfoViewModel::UpdateLimitUsedTime(bool force) {
  const uint64_t now = util::time::GetServerTimestamp();
  const uint64_t total = GetLimitTotalTime();
  limit_used_time_ = limit_start_time_ != 0 ? SaturatingSubtract(now, limit_start_time_) : 0;
  // With start 1000 and end 3400 the total is 2400. At 2500 the used time is 1500, shown as
  // "25:00". At 3400 it equals the total and "40:00" is drawn, but from 3401 on the ticks draw
  // nothing. A forced call still draws, cut to "40:00".
  if (limit_used_time_ > total && !force) return;
  if (GetCurrentTimeType() == kTypeLimit) ProcessTimeInfo(std::min(limit_used_time_, total));
}

// Length of the limit in seconds, or 0 if the start is unknown or the end does not lie after it.
uint64_t InmeetingTimeInfoViewModel::GetLimitTotalTime() const {
  return limit_start_time_ != 0 ? SaturatingSubtract(limit_end_time_, limit_start_time_) : 0;
}

InmeetingTimeInfoViewModel::Label InmeetingTimeInfoViewModel::GetLimitLabel() {
  const std::string total = TimeToString(GetLimitTotalTime());
  // A webinar gets its own tips even if promotion cards were used, because it is tested first.
  const int tips = webinar::IsMeetingWebinar()    ? kWebinarLimitTips
                   : used_promotion_card_num_ > 0 ? kExtendedLimitTips
                                                  : kLimitTips;
  return {
      GetLocalizedString(kLimitPrefix), "(" + GetLocalizedString(kLimitTotalPrefix) + total + ")",
      FormatString(tips).Arg("limit_grade", std::to_string(meeting_limit_grade_)).Arg("limit_time_str", total).Str()};
}

// Uses hours only for whole hours above one: 7200 gives 2 hours, but 5400 gives 90 minutes and
// 3600 gives 60 minutes. Left-over seconds are dropped, so 2430 gives 40 minutes.
std::string InmeetingTimeInfoViewModel::TimeToString(uint64_t seconds) {
  if (seconds > kHour && seconds % kHour == 0) return std::to_string(seconds / kHour) + GetLocalizedString(kHoursUnit);
  return std::to_string(seconds / kMinute) + GetLocalizedString(kMinutesUnit);
}

// ---- The menu ----

void InmeetingTimeInfoViewModel::HandleActionOnTimeClick(const Variant* arguments) {
  // Without a limit there is no second time to choose, so the menu stays closed.
  if (!IsLimitMeeting()) {
    VELMO_LOG(Trace) << "not in limt meeting, can't shift time.";
    return;
  }
  const Variant& click = arguments ? *arguments : Variant::Null();
  // Missing coordinates are only logged, and the menu opens all the same.
  if (!click.Has("menu_x") || !click.Has("menu_y")) VELMO_LOG(Error) << "need x,y for menu.";
  // Marked before the menu is pushed. If the menu closes at once, OnTimeMenuClose() still comes
  // last and clears the mark.
  SetSelected(true);

  const int x = click.GetInt32("menu_x");
  const int y = click.GetInt32("menu_y");
  // Reduces each alignment other than 0 to 1, so the menu receives one of two values.
  const int align = GetMenuPopupAlign() != 0 ? 1 : 0;
  VELMO_LOG(Trace) << "time menu should open, button style should change.";
  VELMO_LOG(Trace) << "Push to SCHEME_MEETING_ELAPSEDTIME, x:" << x << "y:" << y << "popup_align:" << align;
  Variant menu = VariantMap{{"menu_x", x},
                            {"menu_y", y},
                            {"popup_align", align},
                            {"is_top_most", true},
                            {"from_entrance", "inmeeting_status_bar"}};
  framework::module::Navigator::Of(context(), framework::PageStack::kWindow).Push(pages::kTimeMenu, std::move(menu));
  // Carries no value and only tells the view that the menu was opened.
  SetPropValue(kPropMenuOpened, nullptr);
}

void InmeetingTimeInfoViewModel::OnTimeMenuClose(const Variant*) {
  VELMO_LOG(Trace) << "time menu did close, button style should change.";
  SetSelected(false);
}

void InmeetingTimeInfoViewModel::SetSelected(bool selected) {
  std::shared_ptr<Variant> time_info = PickPropValue(kPropTimeInfo);
  // With no record there is no label to mark. Later records copy the mark from the one before.
  if (!time_info) return;
  time_info->Set(kSelected, selected);
  SetPropForTimeInfo(std::move(time_info));
}

// ---- Analytics ----

void InmeetingTimeInfoViewModel::HandleActionOnTimeHover(const Variant*) {
  analytics::LogEvent("e#meeting#meeting_duration_hover#exposure");
}

void InmeetingTimeInfoViewModel::ReportMeetingTimeInfo(std::string event) {
  if (!NeedReportTimeInfo()) return;
  std::map<std::string, std::string> properties = {{"is_limit", IsLimitMeeting() ? "1" : "0"}};
  if (event == kAttendanceExposure) {
    properties["is_creator"] = IsSelfCreator() ? "1" : "0";
    const Variant seconds = GetAttendanceSeconds();
    // Left out if the model gives no number, so that a missing time is not reported as 0.
    if (seconds.IsInteger()) properties["attend_time"] = std::to_string(seconds.AsUint64());
  } else if (event == kLimitExposure) {
    properties["is_creator"] = IsSelfCreator() ? "1" : "0";
    // The real used time, which can exceed the total, whereas the label stops at the total.
    properties["meeting_time"] = std::to_string(limit_used_time_);
  } else if (event == kTimeTypeClick) {
    // Read after the change, so this names the time that was switched to.
    properties["change_tiem"] = GetCurrentTimeType() == kTypeLimit ? "meeting_time" : "attend_time";
  } else {
    VELMO_LOG(Error) << "unkonwn report event, check it.";
    return;
  }
  analytics::LogEventWithProperties(event, std::move(properties));
}

void InmeetingTimeInfoViewModel::ReportMeetingTimeInfoWithVisibilityCheck() {
  // A hidden label is no exposure. Clicks are reported without this check, because
  // OnTimeTypeDidChange() calls ReportMeetingTimeInfo() directly.
  if (!ConfigTimeInfoViewHiddenIfShould()) return;
  const unsigned int type = GetCurrentTimeType();
  if (type == kTypeNormal) ReportMeetingTimeInfo(kAttendanceExposure);
  if (type == kTypeLimit) ReportMeetingTimeInfo(kLimitExposure);
}

}  // namespace velmo
