#pragma once

#include "module_api/export.h"
#include "velmosdk/types.h"

// How the local user's sound reaches the meeting. Main looper.
namespace velmo_common::utils::audio {

VELMO_EXPORT velmosdk::AudioConnectMode GetAudioConnectMode();

}  // namespace velmo_common::utils::audio
