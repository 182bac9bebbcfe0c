#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils::permission {

// Reports an analytics event about a request to use the AI assistant. The event carries the local user's role, and the
// strings "operation_button" and "aihelper_apply_number" from `data`, which may be null. Does nothing outside a
// meeting. Main thread only.
VELMO_EXPORT void ApplyAssistantPermissionDataReport(std::string event, const Variant* data);

}  // namespace velmo_common::utils::permission
