/*
 * Reads and builds small parameter sets for actions. Missing parameters count as a touch click.
 */
#include "module_api/utils/foundation/action_params.h"

namespace velmo_common::utils::report {

bool IsTouchClick(const Variant* params) { return !params || params->GetBoolean("is_touch_click", true); }

}  // namespace velmo_common::utils::report

namespace velmo {

Variant GetRemoteExtensionExtraData() { return VariantMap{{"remote_extension", true}}; }

}  // namespace velmo
