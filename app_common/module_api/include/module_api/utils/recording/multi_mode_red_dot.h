#pragma once

#include <vector>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/config_services.h"

// The red dot that leads users to separate records of the screen and the speaker. Whoever shows it watches the
// abilities and tells of their changes. Main looper.
namespace velmo_common::utils::record {

VELMO_EXPORT std::vector<velmosdk::AbilityConfigDelegateInfo> GetRedDotRelatedAbilityConfig();
// One of them has changed. `is_changed`: the red dot with it.
VELMO_EXPORT void HandleRedDotRelatedAbilityConfigChanged(bool& is_changed);
VELMO_EXPORT void GetRedDotExtraParams(Variant& params);  // sets {record_multi_mode_guide: "1" or "0"}

}  // namespace velmo_common::utils::record
