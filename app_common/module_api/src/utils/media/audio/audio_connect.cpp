#include "module_api/utils/media/audio/audio_connect.h"

#include "framework/models/audio_module.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils::audio {

velmosdk::AudioConnectMode GetAudioConnectMode() {
  return static_cast<velmosdk::AudioConnectMode>(AskModel<int>(models::audio_module::kGetAudioConnectMode));
}

}  // namespace velmo_common::utils::audio
