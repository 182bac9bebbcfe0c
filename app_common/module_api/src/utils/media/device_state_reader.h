#pragma once

#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/media/device_state.h"

// Converts the device records of the audio and camera models. A missing key reads as 0 or an empty string.
namespace velmo_common::utils {

audio::AudioDeviceState ReadAudioDeviceState(const Variant& record);
video::VideoDeviceState ReadVideoDeviceState(const Variant& record);

}  // namespace velmo_common::utils
