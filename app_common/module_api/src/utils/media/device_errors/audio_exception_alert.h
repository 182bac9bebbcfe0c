#pragma once

#include <string>

#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/media/device_errors/audio_exception.h"
#include "module_api/utils/media/device_state.h"

namespace velmo_common::utils::audio_exception {

// Writes the alert record for `state` into `result`.
void AudioDeviceStateToUIData(const audio::AudioDeviceState& state, AudioExceptionScene scene, Variant& result);

struct BannerContent {
  std::string description;
  std::string guide;   // The words in `description` that link to the troubleshooting guide.
  std::string button;  // Empty if the banner has no button.
  AudioExceptionActionType action = kActionNone;
};

BannerContent GetBannerContent(const audio::AudioDeviceState& state);

}  // namespace velmo_common::utils::audio_exception
