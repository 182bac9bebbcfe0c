#pragma once

#include "framework/models/ids.h"

namespace models::sidebar_policy {

enum Call : int {
  kSupportsWideSidebar = 0,  // -> the call's bool
  kIsAppBlocked = 1,         // string: open-app id -> the call's bool
};

constexpr Id ModelOf(Call) { return kSidebarPolicy; }

}  // namespace models::sidebar_policy
