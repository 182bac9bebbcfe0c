#pragma once

#include "module_api/utils/foundation/variant.h"

// The fixed-size web window in which the user buys or upgrades a plan.
namespace velmo_common::utils::web {

// Values for NavigateParams::instance_id. Pages that are opened with the same id share a window.
constexpr char kDefaultInstanceId[] = "default_instance_id";
constexpr char kPayInstanceId[] = "PayRelation_id";

// Adds the parameters with which OpenWebPage() opens a window of a fixed size and without a toolbar.
void AddFixedWindowParams(Variant& parameters, int width, int height);

// Like AddFixedWindowParams(), with the title and the size of the standard pay window.
void AddPayWindowParams(Variant& parameters);

}  // namespace velmo_common::utils::web
