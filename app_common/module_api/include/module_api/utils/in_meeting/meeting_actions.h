#pragma once

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Helpers for the pages of a meeting. Main thread only.
namespace velmo_common::utils {

// Shows a toast if the new restriction on who may join also turns off joining from several devices.
VELMO_EXPORT void ShowJoinLimitAndMultiDeviceJoinToastIfNeeded(framework::UIViewModel* view_model,
                                                               const unsigned int& join_limit_type);

// Returns true while the user is switching rooms, in which case the meeting view stays open. Ignores `leave_result`.
VELMO_EXPORT bool ShouldNotDisposeInMeetingViewOnLeaveComplete(const Variant* leave_result);

// Writes the URL of the topmost page into `scheme`, if there is such a page.
VELMO_EXPORT void QueryTopScheme(Variant* scheme);

// Leaves the current meeting, if any, and restarts the client.
VELMO_EXPORT void Relaunch();

}  // namespace velmo_common::utils
