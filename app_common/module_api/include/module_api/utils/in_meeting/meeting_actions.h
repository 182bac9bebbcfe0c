#pragma once

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// What pages do on the way into a meeting and out of it. Main looper.
namespace velmo_common::utils {

// Tells the user when a new limit on who may join also ends joining with several devices.
VELMO_EXPORT void ShowJoinLimitAndMultiDeviceJoinToastIfNeeded(framework::UIViewModel* view_model,
                                                               const unsigned int& join_limit_type);

// After a leave the meeting's view stays while the user switches rooms. The leave's result isn't read.
VELMO_EXPORT bool ShouldNotDisposeInMeetingViewOnLeaveComplete(const Variant* leave_result);

VELMO_EXPORT void QueryTopScheme(Variant* scheme);  // writes the address of the page on top, if there is one

// Ends the client and has it started again, after leaving the meeting.
VELMO_EXPORT void Relaunch();

}  // namespace velmo_common::utils
