#pragma once

#include "framework/models/ids.h"

namespace models::voice_activation {

enum Call : int {
  kGetEnable = 1,  // -> {enable: bool}
  kGetState = 2,   // {window_type: int32} -> {state: int32}
};

enum Event : int {
  kHistoryChanged = 5,  // array of {user_index: int64}
};

constexpr Id ModelOf(Call) { return kVoiceActivation; }
constexpr Id ModelOf(Event) { return kVoiceActivation; }

}  // namespace models::voice_activation
