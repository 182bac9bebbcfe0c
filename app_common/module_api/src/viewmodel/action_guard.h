#pragma once

#include "framework/view_model.h"
#include "module_api/utils/foundation/variant.h"

// Checks that a view model runs before it carries out a user action.
namespace velmo {

// Returns true if `action` was already accepted within the last 300 ms. Otherwise records it as accepted.
bool IsRepeatedAction(framework::ViewModel* view_model, int action, const Variant* arguments);

// Returns whether the user is authorized, and shows a toast if not.
bool CheckAuthorized(framework::UIViewModel* view_model);

}  // namespace velmo
