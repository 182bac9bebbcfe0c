#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils::overseas {

// Probes the client's way to an address when the server of the international edition asks for it, and not again before
// the task's interval has passed. Main looper.
//
// `task` is a JSON text: {target_address: text, is_report: bool, task_time_limit: seconds, else a day}.
VELMO_EXPORT void OverseasNetworkDetect(const Variant* task);

}  // namespace velmo_common::utils::overseas
