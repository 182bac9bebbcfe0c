#pragma once

#include "velmosdk/types.h"

// How the local user's sound reaches the meeting. Main looper.
namespace velmo_common::utils::audio {

velmosdk::AudioConnectMode GetAudioConnectMode();

}  // namespace velmo_common::utils::audio
