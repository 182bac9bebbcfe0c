#pragma once

#include "framework/models/ids.h"

namespace models::package_upgrade {

enum Call : int {
  kCheckUpgrade = 1,       // the caller's value; the library itself sends {from_where: 2} -> any, forwarded
  kInterruptChanged = 20,  // {interrupt: bool, identifier: string}
  kShowStateWindow = 25,   // {visible: bool}
  kShowStateWindowAfterInterrupt = 26,
};

constexpr Id ModelOf(Call) { return kPackageUpgrade; }

}  // namespace models::package_upgrade
