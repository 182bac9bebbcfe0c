#pragma once

#include <map>
#include <string>

// The dashboard of the running meeting. Main looper.
namespace velmo_common::utils::meeting_dashboard {

bool IsMeetingDashboardEnable();
bool IsRichMeetingInfoEnable();       // webinars may have a page of their own about themselves
std::string GetRichMeetingInfoUrl();  // that page; empty when none is configured

// Adds what reports tell of the meeting's creator, duration and time limit, as far as it is known. Always true.
bool GenerateStatisticsParams(std::map<std::string, std::string>& params);
std::string GetReportAccoutTypeStr(int account_type);  // "pro" and its like; empty for other types

}  // namespace velmo_common::utils::meeting_dashboard
