#pragma once

#include "framework/models/ids.h"

namespace models::spotlight_video {

enum Call : int {
  kIsSpotlightMode = 1,     // -> bool
  kGetSpotlightUserId = 2,  // -> string
  kIsSpotlightUser = 5,     // string: user id -> bool
};

constexpr Id ModelOf(Call) { return kSpotlightVideo; }

}  // namespace models::spotlight_video
