#pragma once

#include "framework/models/ids.h"

namespace models::dock_windows {

enum Call : int {
  kGetWindowState = 0,  // {wnd_type: int32 (0 = chat)} -> {state: int32}
  kDisposeWindow = 2,   // {wnd_type: int32}
  kPopWindow = 3,       // {wnd_type: int32}
};

constexpr Id ModelOf(Call) { return kDockWindows; }

}  // namespace models::dock_windows
