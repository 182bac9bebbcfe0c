/*
 * Keeps the user's choices for professional music mode, noise suppression and voice enhancement in
 * stored settings. The getters read these settings directly, without asking the audio module.
 * Changes to music options go through SetMusicOption(), which stores the value and then notifies
 * the in-meeting audio model with a reason. The noise suppression and voice settings are stored
 * without a notification. Music mode can also be set per device, under a key derived from the
 * device id.
 */
#include "module_api/utils/media/audio/professional_audio.h"

#include <string>

#include "framework/models/in_meeting_audio.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/foundation/setting_item.h"
#include "util/crypto.h"

namespace velmo_common::utils::audio {
namespace {

// Users' settings are stored under these keys, so the misspellings and the trailing dot must stay.
constexpr SettingItem<bool> kMusicMode{"pro_music_mode.enable", false};
// Echo cancellation and high fidelity default to on although music mode itself defaults to off, so
// they are already chosen when a user first enables the mode.
constexpr SettingItem<bool> kEchoCancellation{"pro_music_mode.enable_ec", true};
constexpr SettingItem<bool> kHighFidelity{"pro_music_mode.enable_hf", true};
constexpr SettingItem<bool> kStereo{"pro_music_mode.enable_stereo", false};
constexpr SettingItem<bool> kGainControl{"pro_music_mode.enable_for_agc.", false};
constexpr SettingItem<bool> kAllDevices{"pro_music_mode.enable_for_all_devices", false};
constexpr SettingItem<bool> kHistoryCompatible{"pro_music_mode.histort_compatible", false};
constexpr SettingItem<bool> kNoiseSuppression{"pro_suppre_nosie_mode.enable", false};
constexpr SettingItem<bool> kAutoNoiseSuppression{"pro_suppre_nosie_is_auto.enable", true};
constexpr SettingItem<bool> kVoicePrintRecorded{"pro_ehance_voice_is_recorded.enable", false};
constexpr SettingItem<bool> kFirstVoiceEnhancement{"is_first_time_use_enhance_voice.enable", true};
// The default 0 is neither of the two modes below, so both mode checks return false until one is
// chosen.
constexpr SettingItem<int32_t> kVoiceMode{"pro_enhance_voice.INT32", 0};
constexpr char kDeviceKeyPrefix[] = "pro_music_mode.enable_for_device.";

constexpr int32_t kVoiceModeEnhancement = 1;
constexpr int32_t kVoiceModeMusic = 2;

// Stores before notifying, so that a receiver that reads the setting in response finds the new
// value.
void SetMusicOption(const SettingItem<bool>& option, bool enable, ProMusicChangeReason reason = kGeneralOption) {
  option.SetThroughFunction4(enable);
  NotifyProMusicModeChanged(reason);
}

// Returns the key of a device's music mode setting, or an empty string if `device_id` is null.
std::string DeviceKey(const char* device_id) {
  // The encoded id is part of the stored key, so a different prefix or encoding would lose the
  // existing choices per device. An empty but non-null id still gives a usable key, because the
  // prefix is never empty.
  if (device_id) return kDeviceKeyPrefix + util::crypto::Encode64(device_id);
  VELMO_LOG(Error) << "device id is null, please check!";
  return "";
}

}  // namespace

void NotifyProMusicModeChanged(int32_t reason) {
  CallModel(models::in_meeting_audio::kProMusicModeChanged, VariantMap{{"reason", reason}});
}

bool GetProfessionalMusicModeEnable() { return kMusicMode.Get(); }
void EnableProfessionalMusicMode(bool enable) { SetMusicOption(kMusicMode, enable); }

bool GetEchoCancellationModeEnable() { return kEchoCancellation.Get(); }
void EnableEchoCancellationMode(bool enable) { SetMusicOption(kEchoCancellation, enable); }

bool GetHighFidelityModeEnable() { return kHighFidelity.Get(); }
void EnableHighFidelityMode(bool enable) { SetMusicOption(kHighFidelity, enable); }

bool GetStereoModeEnable() { return kStereo.Get(); }
void EnableStereoMode(bool enable) { SetMusicOption(kStereo, enable); }

bool GetProfessionalAudioModeAGCEnable() { return kGainControl.Get(); }
void EnableProfessionalAudioModeAGC(bool enable) { SetMusicOption(kGainControl, enable); }

bool GetProfessionalMusicModeEnableForAllDevices() { return kAllDevices.Get(); }
// Passes its own reason, so the model can tell this change from that of a general option or a
// single device.
void EnableProfessionalMusicModeForAllDevices(bool enable) { SetMusicOption(kAllDevices, enable, kAllDevicesOption); }

bool GetProfessionalMusicModeEnableForDevice(const char* device_id) {
  const std::string key = DeviceKey(device_id);
  // A null id has no key and reads as "off". The temporary item is built from the characters of
  // `key`, which therefore has to stay in a local variable during the read.
  return !key.empty() && SettingItem<bool>{key.c_str(), false}.Get();
}

void EnableProfessionalMusicModeForDevice(const char* device_id, bool enable) {
  const std::string key = DeviceKey(device_id);
  // For a null id nothing is stored and no notification is sent; DeviceKey() has already logged
  // the error.
  if (!key.empty()) SetMusicOption({key.c_str(), false}, enable, kSingleDeviceOption);
}

bool GetHistoryCompatibleState() { return kHistoryCompatible.Get(); }
// Unlike the music options above, this change is not announced to the model.
void ChangeHistoryCompatibleState(bool state) { kHistoryCompatible.SetThroughFunction4(state); }

bool GetSuppreNoiseModeEnable() { return kNoiseSuppression.Get(); }
void EnableSuppreNoiseMode(bool enable) { kNoiseSuppression.SetThroughFunction4(enable); }

bool GetSuppreNoiseRadioMode() { return kAutoNoiseSuppression.Get(); }
void ChangeSuppreNoiseRadioMode(bool automatic) { kAutoNoiseSuppression.SetThroughFunction4(automatic); }

bool GetEnhanceVoicePrintStatus() { return kVoicePrintRecorded.Get(); }
void ChangeEnhanceVoicePrintStatus(bool recorded) { kVoicePrintRecorded.SetThroughFunction4(recorded); }

bool IsFirstTimeUseEnhanceVoice() { return kFirstVoiceEnhancement.Get(); }
// The argument is the new value of the "first time" flag, so pass false to record that the feature
// has been used.
void UsedEnhanceVoice(bool first_time) { kFirstVoiceEnhancement.SetThroughFunction4(first_time); }

int32_t GetEnhanceVoiceMode() { return kVoiceMode.GetThroughFunction3(); }
void ChangeEnhanceVoiceMode(int32_t mode) { kVoiceMode.SetThroughFunction4(mode); }
// One number holds the voice mode, so enhancement and music exclude each other: storing 2 makes
// this false and the next function true.
bool GetVoiceEnhancementModeEnable() { return GetEnhanceVoiceMode() == kVoiceModeEnhancement; }
// Reads the voice mode, not the separate switch behind GetProfessionalMusicModeEnable(). Setting
// one does not update the other here, so the two can differ.
bool GetProfessionalMusicModeEnableNew() { return GetEnhanceVoiceMode() == kVoiceModeMusic; }

// Depends on the UI control configuration, not on a user setting, and is off if no value is
// configured.
bool IsEnableInMeetingVoicePrintStatus() {
  return GetUIControlConfigBool("meeting-ability", "enable_inmeeting_voice_print_status", false);
}

}  // namespace velmo_common::utils::audio
