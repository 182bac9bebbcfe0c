#pragma once

#include <cstdint>
#include <ctime>
#include <string>

#include "module_api/export.h"

namespace velmo_common::utils {

VELMO_EXPORT std::string TimeStringFromMsec(uint64_t msec);  // "2025-03-09 08:05:00", in the computer's time zone
VELMO_EXPORT std::string TimeStringFromTimeZoneOffset(int64_t offset_seconds);  // "+08:00"

// One field of a time that util::time::MakeTime made, with two digits.
VELMO_EXPORT std::string MonthString(std::tm time);
VELMO_EXPORT std::string DayString(std::tm time);
VELMO_EXPORT std::string HourString(std::tm time);
VELMO_EXPORT std::string MinString(std::tm time);
VELMO_EXPORT std::string SecString(std::tm time);

}  // namespace velmo_common::utils
