/*
 * Drives an indicator that shows how many devices the user has in the meeting, and a toast with
 * sound when another one joins. Model events refresh visibility and title, while a join goes
 * through HandleNewDeviceJoinToast and UpdateDeviceAddToast to a timer, then StartToastAnimation,
 * and ends in FinishToast when the view reports the end or a timeout fires. From showing to
 * finish, toast_timer_ stays set and can_enter_immersive_mode_ false, which freezes the title and
 * vetoes immersive mode. Setting a property or opening a page can lead back into this class, so
 * state is changed before such calls.
 */
#include "module_api/viewmodel/in_meeting/multi_device_state_view_model.h"

#include <chrono>
#include <string>
#include <typeinfo>
#include <utility>

#include "framework/models/event_bus.h"
#include "framework/models/main_window.h"
#include "framework/models/media_devices.h"
#include "framework/models/meeting_mode.h"
#include "framework/models/members.h"
#include "framework/models/multi_device.h"
#include "framework/navigator.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/foundation/process_singleton.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/foundation/while_alive.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "module_api/utils/in_meeting/layout/in_meeting_window.h"
#include "module_api/utils/in_meeting/layout/window_requests.h"
#include "module_api/utils/media/audio/audio_preview.h"
#include "util/file.h"
#include "utils/system/resource_files.h"
#include "velmosdk/environment.h"
#include "viewmodel/action_guard.h"

namespace velmo {
namespace {

namespace multi_device = models::multi_device;
using namespace velmo_common::utils;
using framework::PageStack;
using framework::module::Navigator;

constexpr int kTitle = 0x60CD48AA_id;
constexpr int kOneDeviceJoined = 0xD10A9FC0_id;
constexpr int kSeveralDevicesJoined = 0xC0C17FF3_id;

// The same event has two handlers here: the one with this priority may refuse it through pass_on,
// the plain one only tells the view that immersive mode was entered.
constexpr uint32_t kImmersiveVetoPriority = 102;
constexpr double kPageOffsetWhileSharing = 5;

constexpr int64_t kTitleDelayMs = 500;
constexpr int64_t kToastWaitMs = 3000;
constexpr int64_t kAnimationTimeoutMs = 3000;
constexpr std::chrono::milliseconds kServerToastDuration(2000);

constexpr int kDefaultIcon = 0;
constexpr int kSeveralDevicesIcon = 7;
// Ids without a row get kDefaultIcon: id 6 gives icon 5, while id 5 gives 0.
constexpr struct { int instance_id, icon; } kIcons[] = {{2, 2}, {3, 3}, {4, 4}, {6, 5}, {7, 6}, {12, 8}, {16, 7}};

// Several windows may show the indicator at once, but its exposure is reported only once.
struct ExposureState {
  bool device_join_exposure_reported = false;
};

bool IsBreathEffectEnabled() {
  return GetUIControlConfigBool("inmeeting", "multiple_device_join_breath_effect", false);
}

}  // namespace

MultiDeviceStateViewModel::MultiDeviceStateViewModel() = default;
MultiDeviceStateViewModel::~MultiDeviceStateViewModel() = default;

MultiDeviceStateViewModel::MultiDeviceStateViewModel(MultiDeviceStateViewModel&& other) : MultiDeviceStateViewModel() {
  *this = std::move(other);
}

MultiDeviceStateViewModel& MultiDeviceStateViewModel::operator=(MultiDeviceStateViewModel&&) = default;

void MultiDeviceStateViewModel::OnViewAttached(const Variant* view_params) {
  using Self = MultiDeviceStateViewModel;
  VELMO_LOG(Trace) << typeid(*this).name();
  StatefulViewModel::OnViewAttached(view_params);
  device_events_.Subscribe({
      {models::meeting_mode::kModeChanged, Handler(this, &Self::OnEventMeetingModeChanged)},
      {models::main_window::kImmersiveModeChanged, Handler(this, &Self::OnEventImmersiveModeChanged)},
      {models::event_bus::kEnterImmersiveMode, kImmersiveVetoPriority,
       Handler(this, &Self::OnEventWillEnterImmersiveMode)},
      {models::event_bus::kEnterImmersiveMode, Handler(this, &Self::OnEventDidEnterImmersiveMode)},
      {models::event_bus::kLeaveImmersiveMode, Handler(this, &Self::OnEventDidLeaveImmersiveMode)},
      {multi_device::kNewDeviceJoined, Handler(this, &Self::OnEventNewDeviceJoin)},
      {multi_device::kDeviceListChanged, Handler(this, &Self::OnEventDeviceListChanged)},
      {multi_device::kIndicatorVisibilityChanged, Handler(this, &Self::OnEventDeviceListVisibleChanged)},
      {models::members::kServerToastShown, Handler(this, &Self::OnEventS2CToast)},
  });
  is_immersive_mode_ = inmeeting::GetImmersiveMode(InMeetingWindow::kWindowTypeMain);
  is_screen_share_mode_ = GetMeetingMode() == InMeeting::kMeetingModeScreenShare;
  UpdateVisible();
  if (visible_) {
    UpdateTitle(/*delay=*/false);
  } else {
    // The indicator may have been hidden while no view was attached.
    ProcessSingleton<ExposureState>::Get().device_join_exposure_reported = false;
  }
}

void MultiDeviceStateViewModel::OnViewDetached() {
  VELMO_LOG(Trace) << typeid(*this).name();
  ResetToastState();
  delay_update_device_count_timer_.reset();
  // Set directly instead of through UpdateVisible, so the shared exposure flag survives the detach
  // and a view attached while the indicator is still shown does not report it again.
  visible_ = is_immersive_mode_ = false;
  // Toast ids are incremented before use, so 0 makes an UpdateDeviceAddToast that is still running
  // see that its toast is outdated.
  current_toast_id_ = 0;
  // The next view would receive these as if they were current.
  for (const Property id : {kPropVisible, kPropTitle, kPropToast, kPropToastAnimation, kPropBreathEffect}) {
    PickPropValue(id);
  }
  device_events_.Drop();
  StatefulViewModel::OnViewDetached();
}

void MultiDeviceStateViewModel::HandleAction(int action, const Variant* arguments) {
  analytics::LogActionEvent(arguments);
  if (action == kActionExpand) {
    // Only expanding is checked for repeats and authorization; the end of an animation is matched
    // by toast id instead.
    if (!IsRepeatedAction(this, action, arguments) && CheckAuthorized(this)) HandleExpand(arguments);
  } else if (action == kActionToastAnimationEnd) {
    HandleToastAnimationEnd(arguments);
  }
}

// ---- The indicator ----

void MultiDeviceStateViewModel::HandleExpand(const Variant* arguments) {
  // Works on a copy because the incoming arguments are const; without arguments the page still
  // receives x.
  Variant parameters = arguments ? *arguments : Variant();
  parameters.Set("x", inmeeting::IsScreenSharing() ? kPageOffsetWhileSharing : 0.0);
  Navigator::Of(context(), PageStack::kWindow).Push(pages::kDeviceManage, std::move(parameters));
  analytics::LogEvent("e#device_join#button#click");
}

bool MultiDeviceStateViewModel::IsDeviceListVisible() { return AskModel<bool>(multi_device::kIsIndicatorVisible); }

unsigned int MultiDeviceStateViewModel::GetSelfDeviceCount() {
  return static_cast<unsigned int>(AskModel<Variant>(multi_device::kGetOwnDevices).AsArray().size());
}

InMeeting::MeetingMode MultiDeviceStateViewModel::GetMeetingMode() { return inmeeting::GetMeetingMode(); }

void MultiDeviceStateViewModel::UpdateVisible() {
  const bool visible = IsDeviceListVisible();
  if (visible == visible_) return;
  VELMO_LOG(Trace) << "visible change from " << visible_ << " to " << visible;
  visible_ = visible;
  ExposureState& exposure = ProcessSingleton<ExposureState>::Get();
  // Stores the new visibility and returns the old flag in one step. If two windows show the
  // indicator, the first finds false and logs, the second finds true and stays silent; hiding
  // stores false, so the next showing is logged again.
  const bool was_reported = std::exchange(exposure.device_join_exposure_reported, visible);
  if (visible && !was_reported) analytics::LogEvent("e#device_join#all#exposure");
  SetPropValue(kPropVisible, visible);
}

// With a delay, the old count is published now and a single timer reads the count again after 500
// ms, so a burst of list changes ends in one new number. If the count goes from 2 to 3 and back to
// 2 within that time, the title stays at 2.
void MultiDeviceStateViewModel::UpdateTitle(bool delay) {
  // The title is frozen during a toast. A delayed update that fires then is dropped here with its
  // timer still set, and the UpdateTitle call in FinishToast catches up and clears that timer.
  if (is_animating_ || toast_timer_) return;
  const unsigned int count = GetSelfDeviceCount();
  VELMO_LOG(Trace) << "new device count: " << count << " old device count: " << device_count_;
  if (!delay) {
    delay_update_device_count_timer_.reset();
    device_count_ = static_cast<int32_t>(count);
  } else if (delay_update_device_count_timer_) {
    VELMO_LOG(Trace) << "already start delay update device count timer";
  } else {
    VELMO_LOG(Trace) << "delay update device count";
    delay_update_device_count_timer_ =
        timer::Post(WhileAlive(this, [this] { UpdateTitle(/*delay=*/false); }), kTitleDelayMs, BASE_HERE);
  }
  SetPropValue(kPropTitle,
               VariantMap{{"MultiDeviceStateTitleFields_kStringFullText",
                           FormatString(kTitle).Arg("count", device_count_).Str()},
                          {"MultiDeviceStateTitleFields_kStringSimplifyText", std::to_string(device_count_)}});
}

void MultiDeviceStateViewModel::OnEventDeviceListChanged(const Variant*) {
  if (visible_) UpdateTitle(/*delay=*/true);
}

void MultiDeviceStateViewModel::OnEventDeviceListVisibleChanged(const Variant* payload) {
  VELMO_LOG(Trace) << (payload && payload->AsBoolean());
  UpdateVisible();
  if (visible_) UpdateTitle(/*delay=*/false);
}

// ---- Window modes ----

void MultiDeviceStateViewModel::OnEventMeetingModeChanged(const Variant* mode) {
  if (mode) is_screen_share_mode_ = mode->AsInt32() == InMeeting::kMeetingModeScreenShare;
}

void MultiDeviceStateViewModel::OnEventImmersiveModeChanged(const Variant* immersive) {
  if (immersive) is_immersive_mode_ = immersive->AsBoolean();
}

// Refuses immersive mode while a toast is pending or animating. The refusal is written into the
// request when it is writable, and the event is stopped in either case.
void MultiDeviceStateViewModel::OnEventWillEnterImmersiveMode(const Variant* request, bool& pass_on) {
  if (can_enter_immersive_mode_) return;
  if (Variant* answer = Writable(request)) {
    answer->Set("can_enter_immersive_mode", false);
    answer->Set("reason", "Multi device join toast visible");
  }
  pass_on = false;
}

void MultiDeviceStateViewModel::OnEventDidEnterImmersiveMode(const Variant*) {
  SetPropValue(kPropDidEnterImmersiveMode, nullptr);
}

void MultiDeviceStateViewModel::OnEventDidLeaveImmersiveMode(const Variant*) {
  SetPropValue(kPropDidLeaveImmersiveMode, nullptr);
}

// ---- The toast ----

bool MultiDeviceStateViewModel::GetIsNeedToast() { return true; }

void MultiDeviceStateViewModel::OnEventNewDeviceJoin(const Variant* device) {
  // The model may report the device before it reports that the indicator is visible.
  const bool was_visible = visible_;
  UpdateVisible();
  if (visible_ && !was_visible) UpdateTitle(/*delay=*/false);
  // The view may have closed together with the indicator. Its detach has then unset the property.
  if (was_visible && !GetPropValue(kPropVisible)) return;
  HandleNewDeviceJoinToast(device);
}

// A join of the current instance gets no toast, only a breath effect, and not even that while a
// toast is up. Any other device is counted: the first is announced by name, and one that joins
// before FinishToast restarts the toast as a summary.
void MultiDeviceStateViewModel::HandleNewDeviceJoinToast(const Variant* device) {
  if (!GetIsNeedToast()) {
    VELMO_LOG(Trace) << "need toast false";
    return;
  }
  if (!device) return;
  if (device->GetInt32("instance_id") == velmosdk::utils::context::GetCurrentInstanceId()) {
    if (toast_timer_) {
      VELMO_LOG(Trace) << "toast showing, no need to do breath animation";
    } else {
      HandleBreathEffect(nullptr);
    }
    return;
  }
  ++new_device_join_count_;
  // The timeout of an earlier animation must not finish the toast that is about to replace it.
  animating_timer_.reset();
  // The pointer stays set after the timer has fired, until ResetToastState, so this also catches a
  // join during the animation. A second device then gives count 2, the title for several devices
  // and icon 7.
  if (toast_timer_) {
    VELMO_LOG(Trace) << "New Device Join : " << new_device_join_count_ << " toast_timer: " << toast_timer_.get();
    toast_timer_.reset();
    const Variant several_devices = VariantMap{{"instance_id", 0}};
    UpdateDeviceAddToast(&several_devices, new_device_join_count_);
  } else {
    VELMO_LOG(Trace) << "New Device Join : " << new_device_join_count_;
    UpdateDeviceAddToast(device, new_device_join_count_);
  }
}

void MultiDeviceStateViewModel::UpdateDeviceAddToast(const Variant* device, int count) {
  // Each toast gets a new id, which marks reports about earlier toasts and an interrupted call of
  // this method as outdated.
  const int32_t toast_id = ++current_toast_id_;
  can_enter_immersive_mode_ = false;
  const bool server_toast_shown = std::chrono::steady_clock::now() < last_s2c_toast_time_ + kServerToastDuration;
  if (server_toast_shown) VELMO_LOG(Trace) << "s2c toast is showing, multi device join toast just do animation";
  // The wait is 3000 ms, or 0 if a server toast came less than 2000 ms ago. Even then the timer is
  // used, because a set toast_timer_ is what marks the toast as active.
  toast_timer_ = timer::Post(WhileAlive(this, [this] { StartToastAnimation(); }), server_toast_shown ? 0 : kToastWaitMs,
                             BASE_HERE);

  if (visible_ && is_immersive_mode_) {
    inmeeting::HandleEventBusForMeetingRequestLeaveImmersiveMode(/*request_with_no_timer=*/true,
                                                                 /*request_with_delay=*/false);
  }
  ShowInMeeting();
  // Meanwhile the view may have detached or another device may have joined.
  if (toast_id != current_toast_id_) return;

  const Variant& joined = device ? *device : Variant::Null();
  const bool several = count > 1;
  SetPropValue(kPropToast,
               VariantMap{
                   {"MultiDeviceStateToastFields_kBooleanVisible", visible_},
                   {"MultiDeviceStateToastFields_kBooleanAnimation", true},
                   {"MultiDeviceStateToastFields_kIntegerIcon",
                    several ? kSeveralDevicesIcon : GetIconType(joined.GetInt32("instance_id"))},
                   {"MultiDeviceStateToastFields_kStringTitle",
                    several ? FormatString(kSeveralDevicesJoined).Arg("count", count).Str()
                            : FormatString(kOneDeviceJoined).Arg("devicename", joined.GetString("device_name")).Str()},
               });
  // Reached only by a toast that is still current, so a call overtaken by a newer join plays no
  // extra sound.
  SetReminderSoundEffect();
}

int MultiDeviceStateViewModel::GetIconType(int instance_id) {
  for (const auto& row : kIcons) {
    if (row.instance_id == instance_id) return row.icon;
  }
  return kDefaultIcon;
}

void MultiDeviceStateViewModel::ShowInMeeting() {
  Variant needed;
  // Skips the page only on a definite no: if the model call fails, the meeting page is still
  // brought to the front.
  if (CallModel(models::main_window::kNeedsBringToFront, Variant::Null(), &needed) && !needed.AsBoolean()) return;
  Navigator::Of(context(), PageStack::kWindow).Push(pages::kInMeeting, VariantMap{{"bringtotop", true}});
}

void MultiDeviceStateViewModel::SetReminderSoundEffect() {
  const Variant preview = VariantMap{
      {"device_id", AskModelMap(models::media_devices::kGetCurrentSpeaker).GetString("device_id")},
      {"on", true},
      {"loop_count", 1},
      {"file_path", util::file::MakeFilePath(GetRawResourceDirectory(), "multi_device_join_meeting_sound.wav")},
  };
  audio::PreviewSpeaker(&preview);
}

void MultiDeviceStateViewModel::StartToastAnimation() {
  const bool breath_effect = IsBreathEffectEnabled();
  VELMO_LOG(Trace) << "toast_timer out, toast id: " << current_toast_id_ << "  need_breath_effect: " << breath_effect;
  is_animating_ = true;
  // The timeout starts first, so that it is cancelled if the view ends the animation or detaches during the next call.
  UpdateIfAnimatingTimeOutNotFinish();
  SetPropValue(kPropToastAnimation,
               VariantMap{{"MultiDeviceStateToastAnimationFields_kIntegerToastId", current_toast_id_},
                          {"MultiDeviceStateToastAnimationFields_kBooleanNeedBreathEffect", breath_effect}});
}

void MultiDeviceStateViewModel::UpdateIfAnimatingTimeOutNotFinish() {
  // Keeps a timer that is already running, so a repeated start does not extend the 3000 ms.
  if (animating_timer_) return;
  animating_timer_ = timer::Post(WhileAlive(this, [this] { OnAnimationTimeout(); }), kAnimationTimeoutMs, BASE_HERE);
}

// Ends the toast if the view has not reported the end of its animation in time. Otherwise the
// title would stay frozen and immersive mode refused.
void MultiDeviceStateViewModel::OnAnimationTimeout() {
  animating_timer_.reset();
  VELMO_LOG(Trace) << "animating_timer out ";
  if (!is_animating_) return;
  VELMO_LOG(Trace) << "animating_timer out, animation ing";
  FinishToast();
}

void MultiDeviceStateViewModel::HandleToastAnimationEnd(const Variant* toast_id) {
  if (!visible_ || !toast_id) {
    VELMO_LOG(Notice) << this << (visible_ ? "no params" : "button is hidden");
    return;
  }
  VELMO_LOG(Trace) << "toast animation end, toast_id:" << toast_id->AsInt32()
                   << "  current_toast_id:" << current_toast_id_;
  // If toast 1 was replaced by toast 2 in the meantime, a late report for 1 is ignored and 2 runs
  // on.
  if (toast_id->AsInt32() == current_toast_id_) FinishToast();
}

void MultiDeviceStateViewModel::ResetToastState() {
  is_animating_ = false;
  can_enter_immersive_mode_ = true;
  new_device_join_count_ = 0;
  toast_timer_.reset();
  animating_timer_.reset();
}

// The reset has to come first: UpdateTitle returns early while a toast is active, and
// OnEventWillEnterImmersiveMode would refuse the request made last.
void MultiDeviceStateViewModel::FinishToast() {
  ResetToastState();
  if (visible_) UpdateTitle(/*delay=*/false);
  inmeeting::HandleEventBusForMeetingRequestEnterImmersiveMode(/*delay=*/true, /*extra=*/nullptr);
}

// Remembers the time for later joins and, if a toast is still waiting, starts its animation at
// once.
void MultiDeviceStateViewModel::OnEventS2CToast(const Variant*) {
  last_s2c_toast_time_ = std::chrono::steady_clock::now();
  if (!toast_timer_ || is_animating_) return;
  // Stopped but not reset: a null toast_timer_ would make the next join look like the first of a
  // new toast.
  toast_timer_->Stop();
  StartToastAnimation();
}

// Serves the current instance's own join. It sets no timer and no toast state, so nothing has to
// be finished afterwards.
void MultiDeviceStateViewModel::HandleBreathEffect(const Variant*) {
  const bool enabled = IsBreathEffectEnabled();
  VELMO_LOG(Trace) << "need_breath_effect : " << enabled;
  if (!visible_ || !enabled) return;
  VELMO_LOG(Trace) << "Handle first Breath Effect, is_animating: " << is_animating_ << " ,this" << this;
  SetPropValue(kPropBreathEffect, true);
}

}  // namespace velmo
