#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils {

// Asks the side bar to show the tip about its splitter, passing `parameters` on. Always returns true. Main thread only.
VELMO_EXPORT bool ShowSidebarSpliterGuideTips(const Variant& parameters);

}  // namespace velmo_common::utils
