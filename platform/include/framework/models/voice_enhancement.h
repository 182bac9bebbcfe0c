#pragma once

#include "framework/models/ids.h"

namespace models::voice_enhancement {

enum Call : int {
  kIsFeatureVisible = 3,         // -> the call's bool
  kIsVoicePrintRecording = 11,   // -> the call's bool
  kEndVoicePrintRecording = 12,  // {from: "join", cancel_and_upload: true}
};

constexpr Id ModelOf(Call) { return kVoiceEnhancement; }

}  // namespace models::voice_enhancement
