#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/in_meeting/layout/window_type.h"

// Asks the in-meeting module to change its windows. The module may ignore a request. Main thread only.
namespace velmo_common::utils::inmeeting {

// `extra` may be null. Only its "type" is forwarded.
VELMO_EXPORT void HandleEventBusForMeetingRequestEnterImmersiveMode(bool delay, const Variant* extra);

VELMO_EXPORT void HandleEventBusForMeetingRequestLeaveImmersiveMode(bool request_with_no_timer,
                                                                    bool request_with_delay);

// The same requests for Roomora, the meeting-room edition. `reason` is only logged.
VELMO_EXPORT void HandleEventBusForMeetingRoomoraRequestEnterImmersiveMode(std::string reason, bool delay);
VELMO_EXPORT void HandleEventBusForMeetingRoomoraRequestLeaveImmersiveMode(std::string reason,
                                                                           bool request_with_no_timer,
                                                                           bool request_with_delay);

VELMO_EXPORT void HandleEventBusForMeetingRequestHideMeetingInfoTopBar(const Variant* unused);
VELMO_EXPORT void HandleEventBusForMeetingRequestShowMeetingInfoTopBar();

// Closes a docked window.
VELMO_EXPORT void MeetingDockWndDisposeWnd(velmo::MeetingDockWnd::WndType type);

// Moves a window out of the dock.
VELMO_EXPORT void MeetingDockWndPopDock(velmo::MeetingDockWnd::WndType type);

}  // namespace velmo_common::utils::inmeeting
