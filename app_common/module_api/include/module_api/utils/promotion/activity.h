#pragma once

#include "module_api/export.h"

// Meetings that belong to an event.
namespace velmo_common::utils::activity {

VELMO_EXPORT bool IsMeetingListSupportActivityTag();
VELMO_EXPORT bool IsCurrentMeetingLiveToActivityAvailable();  // always false

}  // namespace velmo_common::utils::activity
