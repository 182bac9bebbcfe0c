/*
 * Controls the audio module's processing: bandwidth and smart switches, automatic microphone
 * volume, noise suppression, effect mode and several special modes. Some setters also store the
 * choice as a local setting, after passing it to the module; others only forward it. Getters ask
 * the module and don't read the stored settings. Noise suppression levels are translated on the
 * way in and out by one shared helper.
 */
#include "module_api/utils/media/audio/audio_processing.h"

#include <map>

#include "framework/models/in_meeting_audio.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/scope_singleton.h"
#include "module_api/utils/foundation/setting_item.h"
#include "utils/media/audio/audio_module.h"

namespace velmo_common::utils::audio {
namespace {

// This default and the next serve twice: as the setting's default and as the getter's result when
// the module doesn't answer.
constexpr int32_t kDefaultEffectMode = 2;
constexpr int32_t kDefaultNsLevel = 3;

// The three switches are stored as 1 or 0, not as booleans.
constexpr SettingItem<int32_t> kBwe{"audio.ai.bwe.local", 0};
constexpr SettingItem<int32_t> kSmart{"audio.ai.smart.local", 0};
constexpr SettingItem<int32_t> kAutoMicVolume{"audio.ai.automicvolume.local", 0};
// Stored values belong to this exact key, so its spelling has to stay.
constexpr SettingItem<int32_t> kEffectMode{"audio.sytem.effect.level.local", kDefaultEffectMode};
constexpr SettingItem<int32_t> kNsLevel{"audio.denoise.nslevel.local", kDefaultNsLevel};

// The setting is written whether or not the module call succeeded.
void SwitchAndStore(audio_module::Call function, const SettingItem<int32_t>& setting, bool enable) {
  CallAudioModule(function, enable);
  setting.SetThroughFunction4(enable ? 1 : 0);
}

// Translates between noise suppression levels and the audio module's own values. Unknown numbers translate to 0.
class AudioAnsHelper {
 public:
  static const AudioAnsHelper& Get() { return *ScopeSingleton<AudioAnsHelper>::Get(); }
  virtual ~AudioAnsHelper() = default;

  int32_t ToModuleValue(int32_t level) const {
    const auto found = ns_level_map_.find(level);
    return found == ns_level_map_.end() ? 0 : found->second;
  }

  int32_t FromModuleValue(int32_t value) const {
    // Searches by value, since the map is keyed by level. If two levels shared a value, the lower
    // level would be returned.
    for (const auto& [level, module_value] : ns_level_map_) {
      if (module_value == value) return level;
    }
    return 0;
  }

 private:
  // Currently each level equals its module value. If that changes, the values must stay distinct,
  // or a level that was set would be read back as another one.
  const std::map<int32_t, int32_t> ns_level_map_ = {{0, 0}, {1, 1}, {2, 2}, {3, 3}, {4, 4}};
};

}  // namespace

void EnableAudioBWE(bool enable) { SwitchAndStore(audio_module::kEnableBwe, kBwe, enable); }
void EnableAudioSmart(bool enable) { SwitchAndStore(audio_module::kEnableSmart, kSmart, enable); }
void EnableAutoMicVolume(bool enable) { SwitchAndStore(audio_module::kEnableAutoMicVolume, kAutoMicVolume, enable); }

void SetAudioSystemEffectMode(int32_t mode) {
  CallAudioModule(audio_module::kSetSystemEffectMode, mode);
  kEffectMode.Set(mode);
}

// This function and the four below it keep no setting, so the choice isn't stored here.
void EnableMusicMode(bool enable) { CallAudioModule(audio_module::kEnableMusicMode, enable); }
void EnableDriveMode(bool enable) { CallAudioModule(audio_module::kEnableDriveMode, enable); }
void EnableOccupyMic(bool enable) { CallAudioModule(audio_module::kEnableOccupyMic, enable); }
void EnableSpeakerEnhance(bool enable) { CallAudioModule(audio_module::kEnableSpeakerEnhance, enable); }
void EnableAudioStartMic(bool enable) { CallAudioModule(audio_module::kEnableStartMic, enable); }
// Goes to the in-meeting audio model, unlike the switches above.
void EnableShareAudio(bool enable) { CallModel(models::in_meeting_audio::kEnableShareAudio, enable); }

// For this group of queries, false also covers a failed call, so "not supported" may just mean
// that there was no answer.
bool IsEnableAudioBWE() { return AskAudioModule<bool>(audio_module::kIsBweEnabled); }
bool IsEnableAudioSmart() { return AskAudioModule<bool>(audio_module::kIsSmartEnabled); }
bool IsEnableAutoMicVolume() { return AskAudioModule<bool>(audio_module::kIsAutoMicVolumeEnabled); }
bool IsEnableMusicMode() { return AskAudioModule<bool>(audio_module::kIsMusicModeEnabled); }
bool IsEnableDriveMode() { return AskAudioModule<bool>(audio_module::kIsDriveModeEnabled); }
bool IsSupportAudioBWE() { return AskAudioModule<bool>(audio_module::kIsBweSupported); }
bool IsSupportAudioDenoise() { return AskAudioModule<bool>(audio_module::kIsDenoiseSupported); }
bool IsSupportAudioSmart() { return AskAudioModule<bool>(audio_module::kIsSmartSupported); }

velmosdk::AudioSystemEffectMode GetAudioSystemEffectMode() {
  // AskAudioModule() would turn a failure into 0, so the raw result is checked here to fall back
  // to mode 2 instead.
  const auto mode = CallAudioModule(audio_module::kGetSystemEffectMode);
  return static_cast<velmosdk::AudioSystemEffectMode>(mode ? mode->AsInt32() : kDefaultEffectMode);
}

void NotifyMusicModeChanged() { CallAudioModule(audio_module::kMusicModeChanged, true); }
void ResetVocalEnhancement() { CallAudioModule(audio_module::kResetVocalEnhancement); }

void SetAudioNsLevel(velmosdk::AudioNsLevelType level, const char* reason) {
  const int32_t value = AudioAnsHelper::Get().ToModuleValue(level);
  VELMO_LOG(Trace) << "set audio ans mode: [" << value << "] for reason " << (reason ? reason : "nullptr");
  CallAudioModule(audio_module::kSetNsLevel, value);
  // Stores the caller's level, not the translated value sent to the module, so the setting doesn't
  // depend on the module's numbering.
  kNsLevel.SetThroughFunction4(level);
}

velmosdk::AudioNsLevelType GetAudioNsLevel() {
  const auto value = CallAudioModule(audio_module::kGetNsLevel);
  // Two different fallbacks apply: an answer of 4 gives level 4, an unknown answer such as 9 gives
  // 0, and no answer at all gives 3.
  const int32_t level = value ? AudioAnsHelper::Get().FromModuleValue(value->AsInt32()) : kDefaultNsLevel;
  return static_cast<velmosdk::AudioNsLevelType>(level);
}

}  // namespace velmo_common::utils::audio
