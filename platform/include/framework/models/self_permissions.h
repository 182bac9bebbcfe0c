#pragma once

#include "framework/models/ids.h"

namespace models::self_permissions {

enum Event : int {
  kPermissionsChanged = 2,  // {from_host: bool, list: array of {permission_type: uint32 (3 = speak), is_open: bool}}
};

constexpr Id ModelOf(Event) { return kSelfPermissions; }

}  // namespace models::self_permissions
