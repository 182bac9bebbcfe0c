#pragma once

#include "framework/models/ids.h"

namespace models::security_control {

enum Call : int {
  kIsUnderControl = 0,  // int32: control item, 3 = chat -> bool
  kGetControlInfo = 1,  // int32: control item -> {is_under_control: bool, control_tip: string}
};

constexpr Id ModelOf(Call) { return kSecurityControl; }

}  // namespace models::security_control
