#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Microphones and speakers: their ids, volumes and mute state. Volumes are the audio module's own numbers and are
// neither scaled nor clamped. If the module is missing or the call fails, a query returns false, 0 or an empty string.
// Main thread only.
namespace velmo_common::utils::audio {

VELMO_EXPORT std::string GetMicSystemDefaultDevice();
VELMO_EXPORT std::string GetSpeakerSystemDefaultDevice();
VELMO_EXPORT bool GetCurrentSpeakerList();

// These set "endpoint_id" in `out`. They return false and leave `out` unchanged if it is not a map or the call fails.
VELMO_EXPORT bool GetMicEndPointId(const std::string& device_id, Variant* out);
VELMO_EXPORT bool GetSpeakerEndPointId(const std::string& device_id, Variant* out);

VELMO_EXPORT int32_t GetMicVolume(const std::string& device_id);
VELMO_EXPORT int32_t GetMicDynamicVolume(const std::string& device_id);
VELMO_EXPORT int32_t GetSpeakerVolume(const std::string& device_id);
VELMO_EXPORT int32_t GetSpeakerSystemVolume(const std::string& device_id);
VELMO_EXPORT int32_t GetAccompanyVolume();
VELMO_EXPORT void SetMicVolume(const std::string& device_id, int32_t volume);
VELMO_EXPORT void SetSpeakerVolume(const std::string& device_id, int32_t volume);
VELMO_EXPORT void SetSpeakerSystemVolume(const std::string& device_id, int32_t volume);

// Asks the platform's device service instead of the audio module. An empty id selects the system's default speaker.
VELMO_EXPORT int32_t GetSystemSpeakerVolume(const std::string& device_id);

// `flag` is passed to the audio module unchanged.
VELMO_EXPORT bool IsSystemSpeakerMute(bool flag);
VELMO_EXPORT bool SetSystemSpeakerMute(bool mute);
VELMO_EXPORT bool SetVirtualSystemSpeakerMute(bool mute);
VELMO_EXPORT void MuteAudioOutput(bool mute);

VELMO_EXPORT bool SetSpeakerMode(int32_t mode);
VELMO_EXPORT bool IsSpeakerModeEarphoneEnable();

VELMO_EXPORT void RebootAudioDriver();
VELMO_EXPORT void UpdateMicState();

VELMO_EXPORT void SetVariantString(Variant& map, const char* key, const std::string& value);

}  // namespace velmo_common::utils::audio
