#pragma once

#include "framework/models/ids.h"

namespace models::app_box {

enum Call : int {
  kHide = 17,
};

}  // namespace models::app_box
