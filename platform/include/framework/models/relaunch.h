#pragma once

#include "framework/models/ids.h"

namespace models::relaunch {

enum Call : int {
  kPrepareRelaunch = 2,  // true
};

}  // namespace models::relaunch
