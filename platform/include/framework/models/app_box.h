#pragma once

#include "framework/models/ids.h"

namespace models::app_box {

enum Call : int {
  kHide = 17,
};

constexpr Id ModelOf(Call) { return kAppBox; }

}  // namespace models::app_box
