#pragma once

#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils::web {

// Returns a copy of `value` for the log. At any depth, it cuts the query off every URL and masks the strings whose key
// names a password, token or ticket. Use it for a caller's or a model's map, whose keys are not all known.
Variant WithoutSecrets(Variant value);

}  // namespace velmo_common::utils::web
