#pragma once

#include <map>
#include <string>

#include "module_api/export.h"

// The dashboard of the running meeting. Main looper.
namespace velmo_common::utils::meeting_dashboard {

VELMO_EXPORT bool IsMeetingDashboardEnable();
VELMO_EXPORT bool IsRichMeetingInfoEnable();       // webinars may have a page of their own about themselves
VELMO_EXPORT std::string GetRichMeetingInfoUrl();  // that page; empty when none is configured

// Adds what reports tell of the meeting's creator, duration and time limit, as far as it is known. Always true.
VELMO_EXPORT bool GenerateStatisticsParams(std::map<std::string, std::string>& params);
VELMO_EXPORT std::string GetReportAccoutTypeStr(int account_type);  // "pro" and its like; empty for other types

}  // namespace velmo_common::utils::meeting_dashboard
