#pragma once

#include <cstdint>
#include <ctime>
#include <string>

namespace util::time {

uint64_t GetTimestamp();  // local clock, seconds since 1970
uint64_t GetTimestampMsec();
uint64_t GetServerTimestamp(int clock_type = 1);  // the server's clock; callers pass 1
uint64_t GetServerTimestampMsec(int clock_type = 1);
uint64_t GetTickTimestampMsec();  // never goes back; an hour or more at the start: 0 can mean "never"

// Calendar fields ready to show: tm_year is the full year (2025), tm_mon 1 to 12, tm_wday 0 to 6 from Sunday. NOT the C
// convention: never hand the result to strftime or mktime. Always a real date: a value below 0 that was cast to
// uint64_t is a date before 1970, a stamp outside the calendar gives 1 January 1970, 0:00.
std::tm MakeTime(uint64_t seconds);                                  // in the computer's time zone
std::tm MakeTimeZoneTime(uint64_t seconds, int64_t offset_seconds);  // 28800 is +08:00

// The offset in seconds that the zone has at that time, by its Windows name ("China Standard Time"). An unknown name
// gives false and leaves `offset` alone. ICU stands behind it.
bool GetTimeZoneOffset(const std::string& windows_zone, int64_t time, int& offset);

}  // namespace util::time
