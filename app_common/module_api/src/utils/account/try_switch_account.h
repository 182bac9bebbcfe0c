#pragma once

#include <string>

#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils::login {

// Like SwitchAccount(), but returns false if `record` is invalid and no switch was started.
bool TrySwitchAccount(const Variant* record, const std::string& switch_scene);

}  // namespace velmo_common::utils::login
