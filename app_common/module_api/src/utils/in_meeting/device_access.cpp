/*
 * Checks microphone and camera permission, prompts if the state is still undecided, and pushes
 * local video. AccessMic and AccessCamera read the state, report it and then either run a callback
 * at once or call Prompt. Prompt stores an observer in a table shared through ProcessSingleton,
 * where it waits for the model's answer event. OnAccessResult takes the observer out of the table,
 * handles the answer and lets the observer be destroyed.
 */
#include "module_api/utils/in_meeting/device_access.h"

#include <cstdint>
#include <map>
#include <memory>
#include <utility>

#include "framework/models/camera_preview.h"
#include "framework/models/in_meeting_audio.h"
#include "framework/models/in_meeting_video.h"
#include "framework/models/media_devices.h"
#include "framework/models/members.h"
#include "framework/models/sharing.h"
#include "framework/models/video_push.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/process_singleton.h"
#include "module_api/utils/media/audio/audio_access.h"
#include "module_api/utils/media/audio/audio_connect.h"
#include "module_api/utils/media/member_devices.h"
#include "utils/foundation/p2p_call.h"

namespace velmo_common::utils::inmeeting {
namespace {

namespace media_devices = models::media_devices;
using Callback = std::function<void()>;
using Observer = MediaDeviceAccessPermissionObserver;

// Permission states. Any other value means that access is refused.
constexpr int64_t kUnknown = -1, kUndecided = 0, kGranted = 1;

// Owns the observers that wait for a prompt, by subscriber key.
std::map<int64_t, std::unique_ptr<Observer>>& WaitingObservers() {
  return ProcessSingleton<std::map<int64_t, std::unique_ptr<Observer>>>::Get();
}

// Calling an empty std::function throws, so this check lets callers leave out a callback.
void Run(const Callback& callback) {
  if (callback) callback();
}

void Prompt(media_devices::Call function, const Variant& request, std::unique_ptr<Observer> observer) {
  // Take the key before the move, which leaves `observer` null. OnAccessResult computes the same
  // key from `this` to find its entry.
  const int64_t key = framework::SubscriberKey(observer.get());
  // The model may answer inside the call, so the observer has to be in the table first.
  WaitingObservers()[key] = std::move(observer);
  CallModelP2P(function, key, request);
}

bool IsLocalAudioInput() { return audio::GetAudioConnectMode() == velmosdk::kAudioConnectModeComputer; }

Variant QueryMicAccess(const char* from) {
  const Variant request = VariantMap{{"from", from}};
  // Start from an empty map, so that `mic_state` falls back to kUnknown if the call fills in
  // nothing.
  Variant access = VariantMap{};
  audio::GetMicAccessibility(&request, &access);
  return access;
}

Variant QueryCameraAccess(const char* from) {
  return ReadModelMap(media_devices::kGetCameraAccess, VariantMap{{"from", from}});
}

}  // namespace

void AccessMic(Callback on_granted, Callback on_denied, const char* from, bool ignore_audio_mode) {
  // Audio that is not connected through the computer counts as granted, without a query, report or
  // prompt.
  if (!ignore_audio_mode && !IsLocalAudioInput()) {
    VELMO_LOG(Trace) << "[Audio] ignore_audio_mode[0], IsLocalAudioInput[0]";
    return Run(on_granted);
  }
  const int64_t state = QueryMicAccess(from).GetInteger("mic_state", kUnknown);
  VELMO_LOG(Trace) << "[Audio] mic_state[" << state << "], from[" << (from ? from : "nullptr") << "]";
  const Variant report = VariantMap{{"from", from}, {"is_mic_access", state == kGranted}};
  CallModel(models::in_meeting_audio::kReportMicAccess, report);
  // State 1 runs on_granted, and -1 or 2 runs on_denied. State 0 goes on to the prompt, after a
  // report that has already said access is not granted.
  if (state != kUndecided) return Run(state == kGranted ? on_granted : on_denied);
  Prompt(media_devices::kAskMicAccess, report,
         std::make_unique<Observer>(media_devices::kMicAccessAnswered, std::move(on_granted), nullptr));
}

// Follows the same steps as AccessMic but has no audio mode shortcut, so the camera state is
// queried on each call.
void AccessCamera(Callback on_granted, Callback on_denied, const char* from) {
  const int64_t state = QueryCameraAccess(from).GetInteger("camera_state", kUnknown);
  const Variant report = VariantMap{{"from", from}, {"is_camera_access", state == kGranted}};
  CallModel(models::in_meeting_video::kReportCameraAccess, report);
  if (state != kUndecided) return Run(state == kGranted ? on_granted : on_denied);
  Prompt(media_devices::kAskCameraAccess, report,
         std::make_unique<Observer>(media_devices::kCameraAccessAnswered, std::move(on_granted), std::move(on_denied)));
}

bool IsMicAccessible(const char* from, bool ignore_audio_mode) {
  // This is the same shortcut as in AccessMic, so both functions agree when audio does not use the
  // computer.
  if (!ignore_audio_mode && !IsLocalAudioInput()) return true;
  return QueryMicAccess(from).GetBoolean("mic_accessible");
}

bool IsCameraAccessible(const char* from) { return QueryCameraAccess(from).GetBoolean("camera_accessible"); }

// Makes no permission query of its own: it reports access as granted, pushes video and runs
// on_success whatever the model calls return.
void OpenCamera(Callback on_success, Callback, const char* from, int scene) {
  CallModel(models::in_meeting_video::kReportCameraAccess, VariantMap{{"from", from}, {"is_camera_access", true}});
  PushVideo(/*on=*/true, scene);
  Run(on_success);
}

void PushVideo(bool on, int scene) {
  // The preview model hears of the opening before the push is requested, and hears nothing when
  // video is turned off.
  if (on) CallModel(models::camera_preview::kLocalVideoOpening);
  VELMO_LOG(Trace) << "should_push_video " << on;
  Variant unused;
  CallModel(models::video_push::kPushLocalVideo, VariantMap{{"on", on}, {"scene", scene}}, &unused);
}

bool ShouldDisplayMicView() {
  Variant self;
  if (!CallModel(models::members::kGetSelf, Variant::Null(), &self)) return false;
  // With an audio device connected, the microphone is not queried and the sharing model decides.
  // Without one, an accessible microphone gives false, and an inaccessible one also leaves the
  // decision to the sharing model.
  if (!audio::IsDeviceAudioDeviceConnect(self) &&
      IsMicAccessible("should_display_mic_view", /*ignore_audio_mode=*/false))
    return false;
  return !ReadModelAnswer<bool>(models::sharing::kHidesMicView);
}

MediaDeviceAccessPermissionObserver::MediaDeviceAccessPermissionObserver(int event, Callback on_granted,
                                                                         Callback on_denied)
    : on_granted_(std::move(on_granted)), on_denied_(std::move(on_denied)) {
  // The handler is bound to `this`, so the object must stay at one address while it is subscribed.
  // The table holds it by pointer, which keeps that address stable.
  events_.Subscribe({{models::kMediaDevices, event, Handler(this, &Observer::OnAccessResult)}});
}

MediaDeviceAccessPermissionObserver::~MediaDeviceAccessPermissionObserver() = default;

void MediaDeviceAccessPermissionObserver::OnAccessResult(const Variant* answer) {
  // A null answer counts as a refusal.
  const bool granted = answer && answer->AsBoolean();
  VELMO_LOG(Trace) << "request access permission, result is " << granted;
  // Stop waiting before the callback runs, because it may cause another answer. `self` destroys this on return.
  events_.Drop();
  const auto self = WaitingObservers().extract(framework::SubscriberKey(this));
  const Callback callback = granted ? on_granted_ : on_denied_;
  Run(callback);
}

}  // namespace velmo_common::utils::inmeeting
