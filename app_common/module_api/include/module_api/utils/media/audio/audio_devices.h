#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Microphones and speakers: their ids, volumes and mute state. These functions forward to the client's audio module,
// which defines the range of volumes; nothing here scales or clamps them. If the module is missing or the call fails, a
// query returns false, 0 or an empty string. Main thread only.
namespace velmo_common::utils::audio {

VELMO_EXPORT std::string GetMicSystemDefaultDevice();
VELMO_EXPORT std::string GetSpeakerSystemDefaultDevice();

// Despite its name, returns no list, only the audio module's boolean reply.
VELMO_EXPORT bool GetCurrentSpeakerList();

// These set "endpoint_id" in `out`, which must already be a map, not null. If it isn't or the call fails, they return
// false and leave it unchanged.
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

// Unlike the functions above, asks the platform's device service instead of the audio module. An empty id selects the
// system's default speaker.
VELMO_EXPORT int32_t GetSystemSpeakerVolume(const std::string& device_id);

// `flag` is passed to the audio module unchanged.
VELMO_EXPORT bool IsSystemSpeakerMute(bool flag);

// These return the audio module's boolean reply, or false if the call fails.
VELMO_EXPORT bool SetSystemSpeakerMute(bool mute);
VELMO_EXPORT bool SetVirtualSystemSpeakerMute(bool mute);

VELMO_EXPORT void MuteAudioOutput(bool mute);

// The audio module defines the modes. Returns its boolean reply, or false if the call fails.
VELMO_EXPORT bool SetSpeakerMode(int32_t mode);

VELMO_EXPORT bool IsSpeakerModeEarphoneEnable();
VELMO_EXPORT void RebootAudioDriver();
VELMO_EXPORT void UpdateMicState();

VELMO_EXPORT void SetVariantString(Variant& map, const char* key, const std::string& value);

}  // namespace velmo_common::utils::audio
