#pragma once

#include "framework/models/ids.h"

namespace models::view_model_lifecycle {

enum Call : int {
  kBackgroundChanged = 0,  // {vm_type: int32, vm_in_back: bool}
  kLifecycleChanged = 1,   // {vm_type: int32}
};

constexpr Id ModelOf(Call) { return kViewModelLifecycle; }

}  // namespace models::view_model_lifecycle
