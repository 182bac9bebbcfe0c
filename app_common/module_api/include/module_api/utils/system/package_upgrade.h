#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// New versions of the client. Main looper.
namespace velmo_common::utils::package_upgrade {

// Has the upgrade module look for one. Both may be null, and are handed on; false when it doesn't.
VELMO_EXPORT bool CheckUpgrade(const Variant* parameters, Variant* result);

}  // namespace velmo_common::utils::package_upgrade
