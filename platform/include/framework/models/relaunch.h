/*
 * Numbers a single call that takes true as its argument.
 */
#pragma once

#include "framework/models/ids.h"

namespace models::relaunch {

enum Call : int {
  kPrepareRelaunch = 2,  // true
};

constexpr Id ModelOf(Call) { return kRelaunch; }

}  // namespace models::relaunch
