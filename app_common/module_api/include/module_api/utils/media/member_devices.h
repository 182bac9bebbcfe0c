#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Reads the audio and video flags of a participant's record. The top-level flags describe the user across all of their
// devices. The local user's record may also have "current_device_media_state", which describes this device alone and
// takes precedence. Each predicate returns false if `user_info` is not a map.
namespace velmo_common::utils {

namespace audio {

VELMO_EXPORT bool IsDeviceAudioDeviceConnect(const Variant& user_info);
VELMO_EXPORT bool IsDeviceAudioOn(const Variant& user_info);
VELMO_EXPORT bool IsDeviceShareAudioOn(const Variant& user_info);

// Overwrites "has_audio_in_device" and "audio" with this device's state if the record is the local user's. Never adds a
// key.
VELMO_EXPORT void UpdateDeviceLocalAudio(Variant* user_info);

// Fetches the record of the participant that the audio module associates with this client. Returns false and leaves
// `out` unchanged if there is none. `out` is an empty map if that participant has no record. Main thread only.
VELMO_EXPORT bool GetAssociateUserInfo(Variant* out);

}  // namespace audio

namespace video {

VELMO_EXPORT bool IsDeviceHasVideoInDevice(const Variant& user_info);
VELMO_EXPORT bool IsDeviceVideoOn(const Variant& user_info);
VELMO_EXPORT bool IsDeviceScreenShareOn(const Variant& user_info);
VELMO_EXPORT bool IsDeviceWebScreenShareOn(const Variant& user_info);

// Like UpdateDeviceLocalAudio(), for "has_video_in_device" and "video".
VELMO_EXPORT void UpdateDeviceLocalVideo(Variant* user_info);

}  // namespace video
}  // namespace velmo_common::utils
