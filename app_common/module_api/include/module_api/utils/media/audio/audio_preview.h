#pragma once

#include <cstdint>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Lets the user test the microphone and the speaker, and plays short sounds. The functions that take `params` return
// whether the audio module accepted the request, and false if `params` is not a map. Main thread only.
namespace velmo_common::utils::audio {

// Starts or stops the microphone level preview. `params` is {device_id: string, on: bool}.
VELMO_EXPORT bool PreviewMic(const Variant* params);

// Starts or stops a sound. `params` is {device_id, file_path: string, on: bool, loop_count: int32}.
VELMO_EXPORT bool PreviewSpeaker(const Variant* params);

// Starts or stops a test recording. `params` is {device_id, file_path: string, start: bool}.
VELMO_EXPORT bool AudioDetectMicRecord(const Variant* params);

// Like PreviewSpeaker(), on the speaker that is currently in use.
VELMO_EXPORT bool PlayAudioOnDefaultSpeaker(bool on, const char* file_path, int32_t loop_count);

// Starts the speaker that is currently in use, ahead of playback.
VELMO_EXPORT void PrepareAudioPlayerOnDefaultSpeaker();

// Returns whether the audio test window is offered. Always false in this edition.
VELMO_EXPORT bool IsShowAudioDetectPageEntrance();

VELMO_EXPORT void TryShowAudioDetectWindow();

}  // namespace velmo_common::utils::audio
