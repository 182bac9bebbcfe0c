/*
 * Gives access to microphones and speakers: default devices, endpoint ids, volumes, mute states
 * and the speaker mode. The functions are thin wrappers that choose a function of the audio module
 * and share three helpers for endpoint ids and volumes. GetSystemSpeakerVolume() is the exception
 * and reads from the SDK's device service. Getters turn a failed call into false, 0 or an empty
 * string, and the void setters drop the result.
 */
#include "module_api/utils/media/audio/audio_devices.h"

#include "module_api/utils/foundation/model_call.h"
#include "utils/media/audio/audio_module.h"
#include "velmosdk/services.h"

namespace velmo_common::utils::audio {
namespace {

// Needs an existing map, to which it adds "endpoint_id". The result says whether the module
// answered; if it did not, the map is unchanged.
bool GetEndPointId(audio_module::Call function, const std::string& device_id, Variant* out) {
  if (!out || !out->IsMap()) return false;
  const auto id = CallAudioModule(function, device_id);
  if (id) SetVariantString(*out, "endpoint_id", id->AsStr());
  return id != nullptr;
}

// A result of 0 is either a real volume of 0 or a failed call.
int32_t GetVolume(audio_module::Call function, const std::string& device_id) {
  return AskAudioModule<int32_t>(function, device_id);
}

void SetVolume(audio_module::Call function, const std::string& device_id, int32_t volume) {
  // The audio module takes a single parameter, so the id and the volume travel together in one
  // map. The volume is not clamped here.
  CallAudioModule(function, VariantMap{{"device_id", device_id}, {"volume", volume}});
}

}  // namespace

std::string GetMicSystemDefaultDevice() {
  return AskAudioModule<std::string>(audio_module::kGetMicSystemDefaultDevice);
}

std::string GetSpeakerSystemDefaultDevice() {
  return AskAudioModule<std::string>(audio_module::kGetSpeakerSystemDefaultDevice);
}

// Returns just the module's yes or no; no list comes back through this function.
bool GetCurrentSpeakerList() { return AskAudioModule<bool>(audio_module::kGetCurrentSpeakerList); }

bool GetMicEndPointId(const std::string& device_id, Variant* out) {
  return GetEndPointId(audio_module::kGetMicEndPointId, device_id, out);
}

bool GetSpeakerEndPointId(const std::string& device_id, Variant* out) {
  return GetEndPointId(audio_module::kGetSpeakerEndPointId, device_id, out);
}

int32_t GetMicVolume(const std::string& device_id) { return GetVolume(audio_module::kGetMicVolume, device_id); }

int32_t GetMicDynamicVolume(const std::string& device_id) {
  return GetVolume(audio_module::kGetMicDynamicVolume, device_id);
}

int32_t GetSpeakerVolume(const std::string& device_id) { return GetVolume(audio_module::kGetSpeakerVolume, device_id); }

int32_t GetSpeakerSystemVolume(const std::string& device_id) {
  return GetVolume(audio_module::kGetSpeakerSystemVolume, device_id);
}

int32_t GetAccompanyVolume() { return AskAudioModule<int32_t>(audio_module::kGetAccompanyVolume); }

void SetMicVolume(const std::string& device_id, int32_t volume) {
  SetVolume(audio_module::kSetMicVolume, device_id, volume);
}

void SetSpeakerVolume(const std::string& device_id, int32_t volume) {
  SetVolume(audio_module::kSetSpeakerVolume, device_id, volume);
}

void SetSpeakerSystemVolume(const std::string& device_id, int32_t volume) {
  SetVolume(audio_module::kSetSpeakerSystemVolume, device_id, volume);
}

int32_t GetSystemSpeakerVolume(const std::string& device_id) {
  auto* devices = velmosdk::utils::service::GetDeviceService();
  // An empty id is passed as a null pointer instead of an empty C string. Without a device service
  // the volume is reported as 0.
  return devices ? devices->GetSpeakerVolume(device_id.empty() ? nullptr : device_id.c_str()) : 0;
}

bool IsSystemSpeakerMute(bool flag) { return AskAudioModule<bool>(audio_module::kIsSystemSpeakerMute, flag); }
// The result is the module's answer to the request, not the new mute state: false after
// SetSystemSpeakerMute(false) does not mean "unmuted".
bool SetSystemSpeakerMute(bool mute) { return AskAudioModule<bool>(audio_module::kSetSystemSpeakerMute, mute); }

bool SetVirtualSystemSpeakerMute(bool mute) {
  return AskAudioModule<bool>(audio_module::kSetVirtualSystemSpeakerMute, mute);
}

void MuteAudioOutput(bool mute) { CallAudioModule(audio_module::kMuteAudioOutput, mute); }

bool SetSpeakerMode(int32_t mode) { return AskAudioModule<bool>(audio_module::kSetSpeakerMode, mode); }
bool IsSpeakerModeEarphoneEnable() { return AskAudioModule<bool>(audio_module::kIsSpeakerModeEarphoneEnabled); }

// This command carries the parameter true, while UpdateMicState() below has none, so the module
// gets a null pointer there.
void RebootAudioDriver() { CallAudioModule(audio_module::kRebootAudioDriver, true); }
void UpdateMicState() { CallAudioModule(audio_module::kUpdateMicState); }

void SetVariantString(Variant& map, const char* key, const std::string& value) { map.Set(key, value); }

}  // namespace velmo_common::utils::audio
