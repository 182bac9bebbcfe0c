#pragma once

#include "framework/models/ids.h"

namespace models::hide_switches {

enum Call : int {
  kHidesUsersWithoutVideo = 6,  // -> the call's bool
  kHidesSelf = 7,               // -> the call's bool
  kIsHideSwitchVisible = 9,     // {hide_switch_type: 1} -> the call's bool
};

enum Event : int {
  kHideSwitchesChanged = 1,  // not read
};

constexpr Id ModelOf(Call) { return kHideSwitches; }
constexpr Id ModelOf(Event) { return kHideSwitches; }

}  // namespace models::hide_switches
