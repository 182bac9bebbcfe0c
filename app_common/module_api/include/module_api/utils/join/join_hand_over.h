#pragma once

#include <memory>

#include "framework/context.h"
#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Opens the meeting page for a prepared join, and checks the permission to schedule meetings. Main thread only.
namespace velmo_common::utils {

// Opens the meeting page with `params["join_params"]`, which another module has prepared. Does nothing if that key is
// missing.
VELMO_EXPORT void ConfirmRouterToInMeeting(std::shared_ptr<const framework::Context> context, const Variant* params);

// Returns whether the user may schedule at least one kind of meeting. If not, shows an alert on `view_model` that
// explains why and may offer to request the permission. If `view_model` is null, the pre-meeting module shows the
// alert.
VELMO_EXPORT bool CheckCanScheduleMeeting(framework::UIViewModel* view_model);

}  // namespace velmo_common::utils
