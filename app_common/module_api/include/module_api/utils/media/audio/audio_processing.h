#pragma once

#include <cstdint>

#include "module_api/export.h"
#include "velmosdk/types.h"

// Switches for the audio module's sound processing. Boolean queries return false if the module is missing or the call
// fails. Main thread only.
namespace velmo_common::utils::audio {

// These also store the choice as a user setting, even if the audio module is missing. BWE is bandwidth extension.
VELMO_EXPORT void EnableAudioBWE(bool enable);
VELMO_EXPORT void EnableAudioSmart(bool enable);
VELMO_EXPORT void EnableAutoMicVolume(bool enable);
VELMO_EXPORT void SetAudioSystemEffectMode(int32_t mode);

// These are not stored.
VELMO_EXPORT void EnableMusicMode(bool enable);
VELMO_EXPORT void EnableDriveMode(bool enable);
VELMO_EXPORT void EnableOccupyMic(bool enable);
VELMO_EXPORT void EnableSpeakerEnhance(bool enable);
VELMO_EXPORT void EnableAudioStartMic(bool enable);
VELMO_EXPORT void EnableShareAudio(bool enable);

VELMO_EXPORT bool IsEnableAudioBWE();
VELMO_EXPORT bool IsEnableAudioSmart();
VELMO_EXPORT bool IsEnableAutoMicVolume();
VELMO_EXPORT bool IsEnableMusicMode();
VELMO_EXPORT bool IsEnableDriveMode();
VELMO_EXPORT bool IsSupportAudioBWE();
VELMO_EXPORT bool IsSupportAudioDenoise();
VELMO_EXPORT bool IsSupportAudioSmart();

// Returns mode 2 if the call fails.
VELMO_EXPORT velmosdk::AudioSystemEffectMode GetAudioSystemEffectMode();

VELMO_EXPORT void NotifyMusicModeChanged();
VELMO_EXPORT void ResetVocalEnhancement();

// Sets the noise suppression level, 0 to 4, and stores it as a user setting. For a level outside that range, the audio
// module receives 0. `reason` is only logged and may be null.
VELMO_EXPORT void SetAudioNsLevel(velmosdk::AudioNsLevelType level, const char* reason);

// Returns level 3 if the call fails, and level 0 if the module reports an unknown value.
VELMO_EXPORT velmosdk::AudioNsLevelType GetAudioNsLevel();

}  // namespace velmo_common::utils::audio
