#pragma once

#include "module_api/export.h"

namespace velmo_common::utils::vmleak {

// Returns the private working set of this process in megabytes. On failure, returns the last successful reading, or 0
// if there was none. Main thread only.
VELMO_EXPORT float VmGetCurrentProcessMemory();

}  // namespace velmo_common::utils::vmleak
