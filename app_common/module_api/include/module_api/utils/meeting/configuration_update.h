#pragma once

#include <string>

#include "framework/value.h"

namespace velmo_common::utils {

// Adds the new values of a group's switches to the body of a configuration update, in place of those that it had for
// that group: {"update_groups": {group: {switch id: value}}}. Does nothing unless `values` is a map.
void MakeSetConfigVariant(const std::string& group, const base::variant::Variant* values, base::variant::Variant* body);

}  // namespace velmo_common::utils
