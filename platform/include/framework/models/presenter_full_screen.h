#pragma once

#include "framework/models/ids.h"

namespace models::presenter_full_screen {

enum Call : int {
  kGetLayoutId = 0,           // -> uint32
  kSetLayoutId = 1,           // uint32
  kIsPresenterFloat = 2,      // -> the call's bool
  kIsOnlySpeakingShown = 3,   // -> the call's bool
  kSetOnlySpeakingShown = 4,  // bool
};

constexpr Id ModelOf(Call) { return kPresenterFullScreen; }

}  // namespace models::presenter_full_screen
