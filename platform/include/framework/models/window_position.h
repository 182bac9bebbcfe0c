#pragma once

#include "framework/models/ids.h"

namespace models::window_position {

enum Call : int {
  kGetPosition = 3,  // -> {wnd_x, wnd_y: int32}; false = unknown
};

constexpr Id ModelOf(Call) { return kWindowPosition; }

}  // namespace models::window_position
