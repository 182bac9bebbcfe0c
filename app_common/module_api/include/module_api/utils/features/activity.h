#pragma once

#include <string>

// Meetings that belong to an event.
namespace velmo_common::utils::activity {

std::string GetActivityEditUrl(const std::string& path);  // the whole address of an event's page
bool IsMeetingListSupportActivityTag();
bool IsCurrentMeetingLiveToActivityAvailable();  // always false

}  // namespace velmo_common::utils::activity
