#pragma once

#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils::web {

// Returns a copy of `value` for the log, with WithoutQuery() applied to every string that contains a URL, at any depth.
// Use it for a caller's map whose keys are not known.
Variant WithoutUrlQueries(Variant value);

}  // namespace velmo_common::utils::web
