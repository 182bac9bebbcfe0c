#pragma once

#include "framework/models/ids.h"

namespace models::window_position {

enum Call : int {
  kGetPosition = 3,  // -> {wnd_x, wnd_y: int32}; false = unknown
};

}  // namespace models::window_position
