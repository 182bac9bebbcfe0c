#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Runs network diagnostics at the request of the international edition's server. Main thread only.
namespace velmo_common::utils::overseas {

// Starts probing the route to a target address, unless the previous probe was less than `task_time_limit` seconds ago.
// The limit defaults to one day. `task` holds a JSON string:
//
//   {"target_address": string, "is_report": bool, "task_time_limit": int}
VELMO_EXPORT void OverseasNetworkDetect(const Variant* task);

}  // namespace velmo_common::utils::overseas
