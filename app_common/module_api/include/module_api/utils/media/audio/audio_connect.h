#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "framework/context.h"
#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/types.h"

// Connects the local user's audio to the meeting: through this computer, by telephone or not at all. A query returns
// false or 0 if the audio module is missing or the call fails. A function that expects a map logs an error and does
// nothing if it gets anything else. Main thread only.
namespace velmo_common::utils::audio {

VELMO_EXPORT velmosdk::AudioConnectMode GetAudioConnectMode();

// Returns whether the user is connected by telephone.
VELMO_EXPORT bool IsAudioConnectModePstn();

// `params` is {audio_connect_mode: int32, from_join, default_mic_on, connect_local_by_user: bool}.
VELMO_EXPORT void SetAudioConnectMode(const Variant* params);

// Sets "default_mic_on" (bool) and "default_mic_off_reason" (uint64) in `record`, which must already be a map, not
// null. Returns false and leaves it unchanged on failure.
VELMO_EXPORT bool GetDefaultMicState(Variant* record);

// Replaces `out` with a boolean. Returns false and leaves it unchanged on failure.
VELMO_EXPORT bool GetForceMicOnWhenJoined(Variant* out);

VELMO_EXPORT velmosdk::LastMicOnState GetLastMicOnState();

// Starts or stops sending the local audio. `params` is {audio_permission_request, is_grant, enable_push_audio,
// from_user: bool, type: int32}.
VELMO_EXPORT bool PushAudio(const Variant* params);

VELMO_EXPORT bool IsAudioPushed();
VELMO_EXPORT int32_t GetAudioPushedType();

// Despite their names, the following two let the user choose how to connect the audio.

// Opens the choice page and enables audio failure alerts. Does nothing if the user is connected by telephone.
VELMO_EXPORT void ShowDesktopSelectVideoDevice(std::shared_ptr<const framework::Context> context,
                                               const Variant& params);

// Shows an alert. If the user accepts, connects this device's audio and calls `on_done` with false. If the user
// declines and `allow_done` is set, calls it with true. `on_done` may be empty.
VELMO_EXPORT void ShowMobileSelectVideoDevice(framework::UIViewModel* view_model, std::function<void(bool)> on_done,
                                              bool allow_done);

}  // namespace velmo_common::utils::audio
