/*
 * Shows the alarms of a meeting one at a time in a bar, by publishing records in kPropAlarmInfo.
 * UpdateAlarm() compares the model's current alarm with cur_alarm_, the one in the bar, and shows,
 * refreshes or hides it. While an animation runs no update is made. Its end, reported by the view,
 * triggers the next check, so replacing an alarm takes two rounds: the old one is hidden first,
 * then the new one is shown. When the bar itself has to go, ClearAlarm() removes the alarm without
 * animation. The button of an alarm uses a promotion card or opens an upgrade page.
 */
#include "module_api/viewmodel/in_meeting/meeting_alarm_view_model.h"

#include <map>
#include <utility>

#include "framework/models/event_bus.h"
#include "framework/models/in_meeting.h"
#include "framework/models/in_meeting_alarm.h"
#include "framework/models/main_window.h"
#include "framework/models/meeting_mode.h"
#include "framework/models/meeting_time_limit.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/while_alive.h"
#include "module_api/utils/in_meeting/dashboard.h"
#include "module_api/utils/in_meeting/layout/in_meeting_window.h"
#include "module_api/utils/meeting/meeting_type.h"
#include "module_api/utils/web/open_web_page.h"
#include "module_api/utils/web/url_parameters.h"
#include "util/time.h"
#include "util/url.h"
#include "utils/foundation/p2p_call.h"
#include "utils/web/log_values.h"
#include "utils/web/pay_window.h"
#include "viewmodel/action_guard.h"

namespace velmo {
namespace {

namespace alarm_model = models::in_meeting_alarm;
using namespace velmo_common::utils;
using util::time::GetTickTimestampMsec;
using Properties = std::map<std::string, std::string>;

constexpr int kTips = 0xCD099DA3_id;

// Keys of the alarm record.
constexpr char kVisible[] = "MeetingAlarmAlarmInfoFields_kBooleanVisible";
constexpr char kAnimationType[] = "MeetingAlarmAlarmInfoFields_kIntegerAnimationType";
constexpr char kTitle[] = "MeetingAlarmAlarmInfoFields_kStringTitle";
constexpr char kMeetingInfoType[] = "MeetingAlarmAlarmInfoFields_kIntegerMeetingInfoType";
constexpr char kButtonType[] = "MeetingAlarmAlarmInfoFields_kIntegerBtnType";
constexpr char kButtonTitle[] = "MeetingAlarmAlarmInfoFields_kStringBtnTitle";
constexpr char kButtonTips[] = "MeetingAlarmAlarmInfoFields_kStringBtnTips";
constexpr char kButtonData[] = "btn_data";

constexpr int kNoAnimation = 0;
constexpr int kHideAnimation = 1;

constexpr int kPromotionCardButton = 1;
constexpr int kUpgradeButton = 2;
// Further clicks on the promotion card button are ignored for this long, unless an error ends the
// pause sooner. After a click at tick 50000, one at 59999 is ignored and one at 60000 counts.
constexpr uint64_t kPromotionCardPauseMs = 10000;

bool IsMainWindowImmersive() { return inmeeting::GetImmersiveMode(InMeetingWindow::kWindowTypeMain); }

// Returns `record` filled with the model's `alarm`. Keys that a derived class added to the record are kept.
Variant Showing(Variant record, const Variant& alarm, int animation) {
  for (const char* key : {"id", "category", "stay_duration"}) record.Set(key, alarm.GetInt32(key));
  record.Set(kVisible, true);
  record.Set(kAnimationType, animation);
  record.Set(kTitle, alarm.GetString("title"));
  record.Set(kMeetingInfoType, alarm.GetInt32("meeting_info_type"));
  record.Set(kButtonType, alarm.GetInt32("btn_type"));
  record.Set(kButtonTitle, alarm.GetString("btn_title"));
  record.Set(kButtonTips, alarm.GetString("btn_tips"));
  record.Set(kButtonData, alarm.GetString("btn_data"));
  return record;
}

// Changes only two fields. The title and button data stay, so the view still has them while the
// alarm is animated away.
Variant Hiding(Variant record, int animation) {
  record.Set(kVisible, false);
  record.Set(kAnimationType, animation);
  return record;
}

Properties ReportProperties(const std::string& from_entrance) {
  Properties properties;
  meeting_dashboard::GenerateStatisticsParams(properties);
  properties["from_entrance"] = from_entrance;
  return properties;
}

// Works on a copy, so the caller can go on using its own map for another event without the added
// key.
Properties With(Properties properties, const char* key, std::string value) {
  properties[key] = std::move(value);
  return properties;
}

}  // namespace

MeetingAlarmViewModel::MeetingAlarmViewModel() = default;
MeetingAlarmViewModel::~MeetingAlarmViewModel() = default;

MeetingAlarmViewModel::MeetingAlarmViewModel(MeetingAlarmViewModel&& other) : MeetingAlarmViewModel() {
  *this = std::move(other);
}

MeetingAlarmViewModel& MeetingAlarmViewModel::operator=(MeetingAlarmViewModel&&) = default;

void MeetingAlarmViewModel::OnViewAttached(const Variant* view_params) {
  using Self = MeetingAlarmViewModel;
  StatefulViewModel::OnViewAttached(view_params);
  alarm_events_.Subscribe({
      {models::in_meeting::kJoinCompleted, Handler(this, &Self::OnEventJoinComplete)},
      {models::in_meeting::kLeaveCompleted, Handler(this, &Self::OnEventLeaveComplete)},
      {models::in_meeting::kMovedToMeetingRoom, Handler(this, &Self::OnEventSelfMoveToMeetingRoom)},
      {models::in_meeting::kMovedToWaitingRoom, Handler(this, &Self::OnEventSelfMoveToWaitingRoom)},
      {models::meeting_mode::kModeChanged, Handler(this, &Self::OnEventMeetingModeChanged)},
      {models::main_window::kImmersiveModeChanged, Handler(this, &Self::OnEventImmersiveModeChanged)},
      {alarm_model::kAlarmUpdated, Handler(this, &Self::OnEventAlarmUpdated)},
      {models::meeting_time_limit::kPromotionCardUsed, Handler(this, &Self::OnEventUsePromotionCardResult)},
      {models::event_bus::kEnterImmersiveMode, Handler(this, &Self::OnEventMeetingDidEnterImmersiveMode)},
      {models::event_bus::kLeaveImmersiveMode, Handler(this, &Self::OnEventMeetingDidLeaveImmersiveMode)},
  });
  // Changes made while no view was attached were not heard, so the state is read afresh. This must
  // precede UpdateAlarm(), which does nothing while visible_ is false.
  immersive_ = IsMainWindowImmersive();
  UpdateVisible();
  const bool joined = CallModel(models::in_meeting::kIsMediaRoomJoined);
  VELMO_LOG(Trace) << "visible(" << visible_ << ") immersive(" << immersive_ << ") is_media_room_joined = " << joined;
  // Otherwise OnEventJoinComplete() makes the first update.
  if (joined) UpdateAlarm();
}

void MeetingAlarmViewModel::OnViewDetached() {
  VELMO_LOG(Trace) << DescribeState();
  timer_.reset();
  // A detached view can no longer report the end of its animation. If is_animating_ stayed set,
  // UpdateAlarm() would do nothing for the next view.
  visible_ = immersive_ = is_animating_ = false;
  // Forgotten, so that the next view gets the alarm as a new one.
  cur_alarm_ = Variant();
  PickPropValue(kPropAlarmInfo);
  alarm_events_.Drop();
  StatefulViewModel::OnViewDetached();
}

void MeetingAlarmViewModel::HandleAction(int action, const Variant* arguments) {
  analytics::LogActionEvent(arguments);
  if (action == kActionAnimationEnd) {
    // Not subject to the checks for clicks below, because a dropped report would leave
    // is_animating_ set and block further updates.
    HandleAlarmInfoAnimationEnd(arguments);
  } else if (action == kActionClickButton) {
    if (!IsRepeatedAction(this, action, arguments) && CheckAuthorized(this)) HandleClickExtraBtn(arguments);
  }
}

void MeetingAlarmViewModel::InitStatelessData(Variant& data) { data.Set("tips", GetLocalizedString(kTips)); }

std::string MeetingAlarmViewModel::DescribeState() const {
  return "visible(" + std::to_string(visible_) + ") immersive(" + std::to_string(immersive_) + ") is_animating_(" +
         std::to_string(is_animating_) + ")";
}

// ---- Updating the bar ----

Variant MeetingAlarmViewModel::GenerateNewAlarmInfo() {
  // Decides the next record from the alarm in the bar and the model's alarm. Suppose 5 is in the
  // bar. If the model still has 5, it is refreshed without animation. If the model has 7 or none,
  // 5 is hidden, and 7 is shown by a later call, once cur_alarm_ is null. A null result means that
  // nothing needs to change.
  const auto alarm = ReadModelAnswer<Variant>(alarm_model::kGetCurrentAlarm);
  const int id = alarm.GetInt32("id");
  // An id of 0 or less stands for no alarm.
  const bool has_alarm = id > 0;

  if (cur_alarm_.IsNull()) {
    if (!has_alarm) {
      VELMO_LOG(Trace) << "no alarm need to show";
      return Variant();
    }
    VELMO_LOG(Trace) << "show new alarm[" << id << "]: " << alarm.GetString("title");
    return Showing(Variant(), alarm, alarm.GetInt32("animation_type"));
  }
  if (has_alarm && id == cur_alarm_.GetInt32("id")) {
    VELMO_LOG(Trace) << "update current alarm[" << id << "]: " << alarm.GetString("title");
    return Showing(cur_alarm_, alarm, kNoAnimation);
  }
  VELMO_LOG(Trace) << "hide current alarm[" << cur_alarm_.GetInt32("id") << "]: " << cur_alarm_.GetString(kTitle);
  // The animation is skipped only if no other alarm follows and the main window is immersive.
  return Hiding(cur_alarm_, !has_alarm && IsMainWindowImmersive() ? kNoAnimation : kHideAnimation);
}

// Returns null if the bar is empty, so that nothing is published for it.
Variant MeetingAlarmViewModel::GenerateClearAlarmInfo() {
  return cur_alarm_.IsMap() ? Hiding(cur_alarm_, kNoAnimation) : Variant();
}

void MeetingAlarmViewModel::SetAlarmInfoProp(Variant& info) {
  // The button's data is a URL, whose query must not be logged.
  VELMO_LOG(Trace) << framework::VariantToStringWithout(web::WithoutSecrets(info), {kButtonData});
  // Set before the record is published. The view may report the end at once, and
  // HandleAlarmInfoAnimationEnd() rejects that report if the flag is still false.
  is_animating_ = info.GetInt32(kAnimationType) != kNoAnimation;
  SetPropValue(kPropAlarmInfo, info);
}

void MeetingAlarmViewModel::UpdateAlarm() {
  // Nothing is lost by returning here. The model is asked again when the animation ends and when
  // the bar becomes visible.
  if (!visible_ || is_animating_) return;
  Variant info = GenerateNewAlarmInfo();
  if (info.IsNull()) return;
  const int id = info.GetInt32("id");
  // Has to be compared before cur_alarm_ takes over the new record, after which the ids would be
  // equal.
  const bool is_new = cur_alarm_.GetInt32("id") != id;
  // Set before the record is published, because the view may report the end of the animation at once.
  if (id > 0) cur_alarm_ = info;
  SetAlarmInfoProp(info);
  // The view may have detached in response to the record.
  if (id <= 0 || !visible_) return;

  // Applies to showing and hiding alike. The remaining steps then wait for
  // HandleAlarmInfoAnimationEnd().
  if (info.GetInt32(kAnimationType) != kNoAnimation) {
    CallModel(alarm_model::kAnimatedAlarmHandedOver, id);
  } else if (!info.GetBoolean(kVisible)) {
    VELMO_LOG(Trace) << "hide current alarm[" << id << "] without animation";
    // No end of an animation will be reported, so the bar is freed here and the model asked for a
    // following alarm.
    cur_alarm_ = Variant();
    CheckAlarmAsync();
  } else if (!is_new) {
    // A refreshed alarm has been reported before, so it is not counted as shown again.
    VELMO_LOG(Trace) << "update alarm[" << id << "]";
  } else {
    VELMO_LOG(Trace) << "show alarm[" << id << "] without animation";
    NotifyAlarmShown();
  }
}

void MeetingAlarmViewModel::UpdateState() {
  const bool was_visible = visible_;
  UpdateVisible();
  // Several events can lead here for one change. Only a real change of visibility may clear or
  // refill the bar.
  if (visible_ == was_visible) return;
  if (!visible_) {
    ClearAlarm();
  } else if (is_animating_) {
    VELMO_LOG(Error) << "is_animating_ is true";
  } else {
    UpdateAlarm();
  }
}

void MeetingAlarmViewModel::ClearAlarm() {
  // The hidden record is published first, so that the view learns of it, and is then picked from
  // the property, so that it does not stay there.
  Variant info = GenerateClearAlarmInfo();
  if (info.IsMap()) SetAlarmInfoProp(info);
  cur_alarm_ = Variant();
  PickPropValue(kPropAlarmInfo);
}

void MeetingAlarmViewModel::CheckAlarmAsync() {
  auto update = [this] {
    timer_.reset();
    UpdateAlarm();
  };
  // Posted with no delay, so the current event is finished before the next record is published.
  // The guard covers the case that this object is gone by then.
  timer_ = timer::Post(WhileAlive(this, update), /*delay_ms=*/0, BASE_HERE);
}

void MeetingAlarmViewModel::HandleAlarmInfoAnimationEnd(const Variant*) {
  // ClearAlarm() has already removed the alarm, so a report that arrives late has nothing left to
  // finish.
  if (!visible_) {
    VELMO_LOG(Notice) << "alarm should be hidden with no animation";
    return;
  }
  if (!is_animating_) {
    VELMO_LOG(Error) << "current alarm need no animation";
    return;
  }
  is_animating_ = false;
  if (cur_alarm_.IsNull()) return;
  // The flag tells which animation has ended. After showing, the alarm is reported as shown. After
  // hiding, the bar is freed for the next one.
  if (cur_alarm_.GetBoolean(kVisible)) {
    NotifyAlarmShown();
  } else {
    cur_alarm_ = Variant();
  }
  // The model's alarm may have changed during the animation, while UpdateAlarm() was returning
  // early.
  CheckAlarmAsync();
}

void MeetingAlarmViewModel::NotifyAlarmShown() {
  // The model may move on to its next alarm during the call, so the reports use a copy.
  const Variant shown = cur_alarm_;
  // If the model does not accept the call, no exposure is reported.
  if (!CallModel(alarm_model::kAlarmShown, shown.GetInt32("id"))) return;

  Properties properties = ReportProperties(from_entrance_);
  analytics::LogEventWithProperties("e#meeting#i_tips#exposure",
                                    With(properties, "alarm_type", std::to_string(shown.GetInt32("category"))));
  const int button = shown.GetInt32(kButtonType);
  // The properties sent here lack alarm_type, which was added only to a copy for the general event
  // above.
  if (button == kPromotionCardButton) {
    analytics::LogEventWithProperties("e#i_time_tips#time_card#exposure", std::move(properties));
  } else if (button == kUpgradeButton) {
    analytics::LogEventWithProperties("e#i_time_tips#go_upgrade#exposure", With(properties, "mid", GetCurrentMid()));
  }
}

// ---- The button ----

void MeetingAlarmViewModel::HandleClickExtraBtn(const Variant*) {
  if (cur_alarm_.IsNull()) {
    VELMO_LOG(Error) << "cur_alarm is null";
    return;
  }
  const int id = cur_alarm_.GetInt32("id");
  const int button = cur_alarm_.GetInt32(kButtonType);
  // Only the promotion card has a pause. The upgrade button can be used again at once.
  if (button == kPromotionCardButton && GetTickTimestampMsec() < next_card_at_) {
    VELMO_LOG(Trace) << "alarm_id[" << id << "] has just used a promotion card";
    return;
  }
  // Collected before the action, because using the card may change or clear cur_alarm_ during the
  // call.
  Properties properties =
      With(ReportProperties(from_entrance_), "tic_toc", std::to_string(cur_alarm_.GetInt32("stay_duration")));
  if (button == kPromotionCardButton) {
    UsePromotionCard();
    analytics::LogEventWithProperties("e#i_time_tips#time_card#click", std::move(properties));
  } else if (button == kUpgradeButton) {
    Upgrade();
    analytics::LogEventWithProperties("e#i_time_tips#go_upgrade#click", With(properties, "mid", GetCurrentMid()));
  } else {
    // An unknown button does nothing and sends no click event.
    VELMO_LOG(Error) << "alarm_id[" << id << "] unknown btn_type: " << button;
  }
}

void MeetingAlarmViewModel::UsePromotionCard() {
  VELMO_LOG(Trace) << "alarm_id[" << cur_alarm_.GetInt32("id") << "]";
  // Set before the call, because the model may send the result at once.
  next_card_at_ = GetTickTimestampMsec() + kPromotionCardPauseMs;
  if (!CallModelP2P(models::meeting_time_limit::kUsePromotionCard, framework::SubscriberKey(this),
                    VariantMap{{"from_entrance", from_entrance_}})) {
    // The call failed, so the pause is lifted and the next click can try again.
    next_card_at_ = 0;
  }
}

void MeetingAlarmViewModel::Upgrade() {
  const int id = cur_alarm_.GetInt32("id");
  // For this button the data is the address of the upgrade page.
  const std::string page = cur_alarm_.GetString(kButtonData);
  if (page.empty()) {
    VELMO_LOG(Error) << "alarm_id[" << id << "] has no upgrade page";
    return;
  }
  VELMO_LOG(Trace) << "alarm_id[" << id << "] do upgrade: " << web::WithoutQuery(page);
  // The completed URL is used twice, as a parameter of the page and as the address to open, so
  // both carry the same mid.
  const std::string url = GetUrlWithMid(page);
  Variant parameters = VariantMap{{"url", url}};
  web::AddPayWindowParams(parameters);
  NavigateParams options;
  options.instance_id = web::kDefaultInstanceId;
  OpenWebPage(url, context(), /*inside=*/true, &parameters, std::move(options));
}

// The same value goes into the upgrade URL and the analytics events, so the two can be matched.
std::string MeetingAlarmViewModel::GetCurrentMid() {
  return webinar::IsMeetingWebinar() ? "win.n.time.wbn_10min_i" : "win.p.djs.sjbt";
}

std::string MeetingAlarmViewModel::GetUrlWithMid(const std::string& url) {
  // A page that brings its own mid keeps it.
  if (url.find("mid=") != std::string::npos) return url;
  return url + util::url::AppendQueryParams(url, "mid", GetCurrentMid());
}

// ---- Model events ----

void MeetingAlarmViewModel::OnEventJoinComplete(const Variant* payload) {
  // Without a payload the join counts as failed, so the bar stays as it is.
  if (!payload || payload->GetInt32("result") != 0) return;
  VELMO_LOG(Trace) << DescribeState();
  UpdateAlarm();
}

void MeetingAlarmViewModel::OnEventLeaveComplete(const Variant*) {
  VELMO_LOG(Trace) << DescribeState();
  // If the bar is not visible, UpdateState() has cleared it already.
  if (visible_) ClearAlarm();
}

void MeetingAlarmViewModel::OnEventSelfMoveToMeetingRoom(const Variant*) {
  VELMO_LOG(Trace) << DescribeState();
  UpdateAlarm();
}

void MeetingAlarmViewModel::OnEventSelfMoveToWaitingRoom(const Variant*) {
  VELMO_LOG(Trace) << DescribeState();
  if (visible_) ClearAlarm();
}

void MeetingAlarmViewModel::OnEventAlarmUpdated(const Variant*) {
  VELMO_LOG(Trace) << "visible(" << visible_ << ") animating(" << is_animating_ << ") immersive("
                   << IsMainWindowImmersive() << ")";
  UpdateAlarm();
}

void MeetingAlarmViewModel::OnEventImmersiveModeChanged(const Variant* immersive) {
  if (!immersive) return;
  // The value comes from the event and has to be stored before the visibility is computed again.
  immersive_ = immersive->AsBoolean();
  UpdateState();
}

// These three only compute the visibility again. Among the event handlers, just
// OnEventImmersiveModeChanged() changes immersive_.
void MeetingAlarmViewModel::OnEventMeetingModeChanged(const Variant*) { UpdateState(); }
void MeetingAlarmViewModel::OnEventMeetingDidEnterImmersiveMode(const Variant*) { UpdateState(); }
void MeetingAlarmViewModel::OnEventMeetingDidLeaveImmersiveMode(const Variant*) { UpdateState(); }

void MeetingAlarmViewModel::OnEventUsePromotionCardResult(const Variant* result) {
  if (!result || !result->IsMap()) {
    VELMO_LOG(Error) << "result is invalid , " << (result ? web::WithoutSecrets(*result).ToString() : "nullptr");
    return;
  }
  VELMO_LOG(Trace) << web::WithoutSecrets(*result).ToString();
  const std::string error = result->GetString("err_msg");
  // Without an error text the pause goes on for its full 10 seconds, so the card is not used twice
  // in a row.
  if (error.empty()) {
    VELMO_LOG(Error) << "no error msg";
    return;
  }
  // The card was not used, so the user may try again without waiting.
  next_card_at_ = 0;
  velmo_common::utils::ShowToast(this, error);
}

}  // namespace velmo
