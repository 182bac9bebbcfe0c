#pragma once

#include <memory>

#include "framework/context.h"
#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// On the way into a meeting, and to booking one. Main looper.
namespace velmo_common::utils {

// Opens the meeting page with the join that another module has prepared as "join_params" of `params`.
VELMO_EXPORT void ConfirmRouterToInMeeting(std::shared_ptr<const framework::Context> context, const Variant* params);

// Whether the user may book meetings. If not, an alert of `view_model` tells why and may offer to ask for the right;
// without a view model the pre-meeting module is told to show it.
VELMO_EXPORT bool CheckCanScheduleMeeting(framework::UIViewModel* view_model);

}  // namespace velmo_common::utils
