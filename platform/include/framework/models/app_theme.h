#pragma once

#include "framework/models/ids.h"

namespace models::app_theme {

enum Call : int {
  kIsMultiThemeEnabled = 1,  // -> bool
  kGetThemeType = 2,         // -> int32 (1 light, 2 dark)
  kGetThemeTypeText = 3,     // -> string
  kIsFollowingSystem = 5,    // -> bool
};

enum Event : int {
  kThemeChanged = 0,  // not read
};

constexpr Id ModelOf(Call) { return kAppTheme; }
constexpr Id ModelOf(Event) { return kAppTheme; }

}  // namespace models::app_theme
