#pragma once

#include <cstdint>
#include <ctime>
#include <string>

namespace velmo_common::utils {

std::string TimeStringFromMsec(uint64_t msec);                     // "2025-03-09 08:05:00", in the computer's time zone
std::string TimeStringFromTimeZoneOffset(int64_t offset_seconds);  // "+08:00"

// One field of a time that util::time::MakeTime made, with two digits.
std::string MonthString(std::tm time);
std::string DayString(std::tm time);
std::string HourString(std::tm time);
std::string MinString(std::tm time);
std::string SecString(std::tm time);

}  // namespace velmo_common::utils
