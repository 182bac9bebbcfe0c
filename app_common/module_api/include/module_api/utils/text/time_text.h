#pragma once

#include <cstdint>
#include <ctime>
#include <string>

#include "module_api/export.h"

// Formats dates, times and time zone offsets.

// Formats a Unix timestamp in the local time zone, for example "2025-03-09 08:05:00".
VELMO_EXPORT std::string TimeStringFromMsec(uint64_t msec);

// Formats an offset from UTC, for example "+08:00".
VELMO_EXPORT std::string TimeStringFromTimeZoneOffset(int64_t offset_seconds);

// These format one field of `time` as two digits. `time` must come from util::time::MakeTime(), whose months start at
// 1.
VELMO_EXPORT std::string MonthString(std::tm time);
VELMO_EXPORT std::string DayString(std::tm time);
VELMO_EXPORT std::string HourString(std::tm time);
VELMO_EXPORT std::string MinString(std::tm time);
VELMO_EXPORT std::string SecString(std::tm time);
