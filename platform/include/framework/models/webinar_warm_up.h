/*
 * Defines a bool query on kWebinarWarmUp; ModelOf() ignores the call's value.
 */
#pragma once

#include "framework/models/ids.h"

namespace models::webinar_warm_up {

enum Call : int {
  kHasWarmUpMode = 4,  // -> bool
};

constexpr Id ModelOf(Call) { return kWebinarWarmUp; }

}  // namespace models::webinar_warm_up
