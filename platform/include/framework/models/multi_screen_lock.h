/*
 * Numbers a single query, which answers with a bare bool, not a map.
 */
#pragma once

#include "framework/models/ids.h"

namespace models::multi_screen_lock {

enum Call : int {
  kIsEnabled = 0,  // -> bool
};

constexpr Id ModelOf(Call) { return kMultiScreenLock; }

}  // namespace models::multi_screen_lock
