#pragma once

#include "framework/models/ids.h"

namespace models::cast {

enum Call : int {
  kGetCastState = 13,  // -> int32 (2 and 3 = casting)
};

constexpr Id ModelOf(Call) { return kCast; }

}  // namespace models::cast
