#pragma once

#include "framework/models/ids.h"

namespace models::local_device {

enum Call : int {
  kGetConfigValue = 2,      // {key: string} -> bool or string; null = not configured
  kGetForcedLoginType = 3,  // -> string: "teamly", "phone", "parlo", "email" or "sso"; empty = "parlo"
};

constexpr Id ModelOf(Call) { return kLocalDevice; }

}  // namespace models::local_device
