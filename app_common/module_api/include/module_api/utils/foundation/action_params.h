#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Reads and builds the parameters that describe where a user action came from.

namespace velmo_common::utils::report {

// Returns the boolean "is_touch_click" of `params`. Defaults to true, also if `params` is null.
VELMO_EXPORT bool IsTouchClick(const Variant* params);

}  // namespace velmo_common::utils::report

namespace velmo {

// Returns the extra data that marks an extension as remote: {remote_extension: true}.
VELMO_EXPORT Variant GetRemoteExtensionExtraData();

}  // namespace velmo
