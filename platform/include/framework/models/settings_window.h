#pragma once

#include "framework/models/ids.h"

namespace models::settings_window {

enum Call : int {
  kGetSelectedItem = 1,  // -> int32
};

enum Event : int {
  kItemSelected = 0,  // {item_index: int32, further keys}
};

constexpr Id ModelOf(Call) { return kSettingsWindow; }
constexpr Id ModelOf(Event) { return kSettingsWindow; }

}  // namespace models::settings_window
