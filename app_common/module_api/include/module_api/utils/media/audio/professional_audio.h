#pragma once

#include <cstdint>

#include "module_api/export.h"

// The professional audio options, which are stored as user settings. Each is off by default unless noted. Main thread
// only.
namespace velmo_common::utils::audio {

// ---- Music mode ----

enum ProMusicChangeReason : int32_t { kGeneralOption = 0, kAllDevicesOption = 1, kSingleDeviceOption = 2 };

// Notifies the in-meeting audio model that an option has changed. The Enable...() functions of this section call it.
VELMO_EXPORT void NotifyProMusicModeChanged(int32_t reason);

// Echo cancellation and high fidelity are on by default. AGC is automatic gain control.
VELMO_EXPORT bool GetProfessionalMusicModeEnable();
VELMO_EXPORT void EnableProfessionalMusicMode(bool enable);
VELMO_EXPORT bool GetEchoCancellationModeEnable();
VELMO_EXPORT void EnableEchoCancellationMode(bool enable);
VELMO_EXPORT bool GetHighFidelityModeEnable();
VELMO_EXPORT void EnableHighFidelityMode(bool enable);
VELMO_EXPORT bool GetStereoModeEnable();
VELMO_EXPORT void EnableStereoMode(bool enable);
VELMO_EXPORT bool GetProfessionalAudioModeAGCEnable();
VELMO_EXPORT void EnableProfessionalAudioModeAGC(bool enable);
VELMO_EXPORT bool GetProfessionalMusicModeEnableForAllDevices();
VELMO_EXPORT void EnableProfessionalMusicModeForAllDevices(bool enable);

// If `device_id` is null, the getter returns false and the setter does nothing.
VELMO_EXPORT bool GetProfessionalMusicModeEnableForDevice(const char* device_id);
VELMO_EXPORT void EnableProfessionalMusicModeForDevice(const char* device_id, bool enable);

VELMO_EXPORT bool GetHistoryCompatibleState();
VELMO_EXPORT void ChangeHistoryCompatibleState(bool state);

// ---- Noise suppression ----

VELMO_EXPORT bool GetSuppreNoiseModeEnable();
VELMO_EXPORT void EnableSuppreNoiseMode(bool enable);

// The "radio mode" says whether the strength is chosen automatically. It is true by default.
VELMO_EXPORT bool GetSuppreNoiseRadioMode();
VELMO_EXPORT void ChangeSuppreNoiseRadioMode(bool automatic);

// ---- Voice enhancement ----

// The mode is 0 for none, 1 for voice enhancement and 2 for music mode.
VELMO_EXPORT int32_t GetEnhanceVoiceMode();
VELMO_EXPORT void ChangeEnhanceVoiceMode(int32_t mode);

// These return whether GetEnhanceVoiceMode() is 1 and 2, respectively.
VELMO_EXPORT bool GetVoiceEnhancementModeEnable();
VELMO_EXPORT bool GetProfessionalMusicModeEnableNew();

// The status is true once the user has recorded a voice print.
VELMO_EXPORT bool GetEnhanceVoicePrintStatus();
VELMO_EXPORT void ChangeEnhanceVoicePrintStatus(bool recorded);

// Reads a server switch, not a user setting.
VELMO_EXPORT bool IsEnableInMeetingVoicePrintStatus();

// True by default. Call UsedEnhanceVoice(false) after the first use; its argument becomes the new value.
VELMO_EXPORT bool IsFirstTimeUseEnhanceVoice();
VELMO_EXPORT void UsedEnhanceVoice(bool first_time);

}  // namespace velmo_common::utils::audio
