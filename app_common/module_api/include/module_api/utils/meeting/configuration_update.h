#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils {

// Adds the new values of a group's switches to the body of a configuration update, in place of those that it had for
// that group: {update_groups: {group: {switch id: value}}}. Does nothing unless `values` is a map.
VELMO_EXPORT void MakeSetConfigVariant(const std::string& group, const Variant* values, Variant* body);

}  // namespace velmo_common::utils
