#pragma once

#include <vector>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/config_services.h"

// Controls the red dot that advertises separate recordings of the screen and the speaker. Main thread only.
namespace velmo_common::utils::record {

// Returns the abilities that the red dot depends on. The module that shows the dot must observe them.
VELMO_EXPORT std::vector<velmosdk::AbilityConfigDelegateInfo> GetRedDotRelatedAbilityConfig();

// Call this when one of those abilities changes. Updates the stored state of the red dot, and sets `is_changed` to
// whether it changed.
VELMO_EXPORT void HandleRedDotRelatedAbilityConfigChanged(bool& is_changed);

// Sets "record_multi_mode_guide" in `params` to "1" if the red dot is on, and otherwise to "0".
VELMO_EXPORT void GetRedDotExtraParams(Variant& params);

}  // namespace velmo_common::utils::record
