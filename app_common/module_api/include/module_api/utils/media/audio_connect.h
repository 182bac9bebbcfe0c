#pragma once

#include "velmosdk/types.h"

// How the local user's sound reaches the meeting. Main looper.
namespace velmo_common::utils::audio {

velmosdk::AudioConnectMode GetAudioConnectMode();
bool IsAudioConnectModePstn();  // by telephone

}  // namespace velmo_common::utils::audio
