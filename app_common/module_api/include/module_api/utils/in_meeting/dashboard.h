#pragma once

#include <map>
#include <string>

#include "module_api/export.h"

// Switches, URLs and analytics properties for the current meeting's dashboard. Main thread only.
namespace velmo_common::utils::meeting_dashboard {

VELMO_EXPORT bool IsMeetingDashboardEnable();

// Returns whether the meeting is a webinar that has its own information page.
VELMO_EXPORT bool IsRichMeetingInfoEnable();

// Returns the URL of the webinar's information page, or an empty string if none is configured.
VELMO_EXPORT std::string GetRichMeetingInfoUrl();

// Adds analytics properties for the meeting's creator, duration and time limit, where known. Always returns true.
VELMO_EXPORT bool GenerateStatisticsParams(std::map<std::string, std::string>& params);

// Returns the analytics name of an account type, such as "pro", or an empty string if the type has none.
VELMO_EXPORT std::string GetReportAccoutTypeStr(int account_type);

}  // namespace velmo_common::utils::meeting_dashboard
