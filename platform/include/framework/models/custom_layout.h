#pragma once

#include "framework/models/ids.h"

namespace models::custom_layout {

enum Call : int {
  kHasCustomLayout = 1,        // -> {is_has_custom_layout: bool}
  kIsCustomLayoutMeeting = 3,  // -> bool
  kGetTogetherMode = 8,        // -> {is_together_mode: bool, stream: string}
};

enum Event : int {
  kCustomLayoutChanged = 1,  // not read
};

constexpr Id ModelOf(Call) { return kCustomLayout; }
constexpr Id ModelOf(Event) { return kCustomLayout; }

}  // namespace models::custom_layout
