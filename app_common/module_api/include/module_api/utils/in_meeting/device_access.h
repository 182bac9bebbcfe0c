#pragma once

#include <functional>

#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"

// Checks the operating system's permission to use the microphone and the camera, and prompts the user if necessary:
//
//   AccessCamera(WhileAlive(this, [this] { StartPreview(); }), nullptr, "preview");
//
// `from` names the caller in logs and reports. Callbacks may be empty. Main thread only.
namespace velmo_common::utils::inmeeting {

// Calls `on_granted` or `on_denied` immediately if the permission is already decided. Otherwise prompts the user and
// calls `on_granted` later; if the user refuses the prompt, neither callback is called. Unless `ignore_audio_mode` is
// set, access counts as granted while the user's audio is not connected through the computer.
VELMO_EXPORT void AccessMic(std::function<void()> on_granted, std::function<void()> on_denied, const char* from,
                            bool ignore_audio_mode);

// Like AccessMic(), but a refused prompt calls `on_denied`.
VELMO_EXPORT void AccessCamera(std::function<void()> on_granted, std::function<void()> on_denied, const char* from);

// These never prompt the user.
VELMO_EXPORT bool IsMicAccessible(const char* from, bool ignore_audio_mode);
VELMO_EXPORT bool IsCameraAccessible(const char* from);

// Starts the local video without checking the permission, then calls `on_success`. `on_failure` is never called.
VELMO_EXPORT void OpenCamera(std::function<void()> on_success, std::function<void()> on_failure, const char* from,
                             int scene);

// Starts or stops sending the local video.
VELMO_EXPORT void PushVideo(bool on, int scene);

VELMO_EXPORT bool ShouldDisplayMicView();

// Waits for the answer to one permission prompt. AccessMic() and AccessCamera() create these, and destroy each one
// after the answer.
class VELMO_EXPORT MediaDeviceAccessPermissionObserver {
 public:
  // `event` is the event of the media devices model that carries the answer.
  MediaDeviceAccessPermissionObserver(int event, std::function<void()> on_granted, std::function<void()> on_denied);

  MediaDeviceAccessPermissionObserver& operator=(const MediaDeviceAccessPermissionObserver&) = delete;
  virtual ~MediaDeviceAccessPermissionObserver();

  // May destroy this observer. A null `answer` counts as a refusal.
  void OnAccessResult(const Variant* answer);

 private:
  std::function<void()> on_granted_;
  std::function<void()> on_denied_;
  ModelEvents events_{this};
};

}  // namespace velmo_common::utils::inmeeting
