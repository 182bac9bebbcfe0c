#pragma once

#include "framework/models/ids.h"

namespace models::in_app_config {

enum Call : int {
  kGetAppsForRole = 2,  // {role: int32} -> array of string
};

constexpr Id ModelOf(Call) { return kInAppConfig; }

}  // namespace models::in_app_config
