#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Builds requests that update server switches.
namespace velmo_common::utils {

// Stores the switch `values` of `group` in the update request `body`, replacing any earlier values for that group. The
// body has the form {update_groups: {group: {switch id: value}}}. Does nothing if `values` is not a map or `body` is
// null.
VELMO_EXPORT void MakeSetConfigVariant(const std::string& group, const Variant* values, Variant* body);

}  // namespace velmo_common::utils
