#pragma once

#include <cstdint>
#include <ctime>
#include <string>

// Clocks, calendar conversion and time zones.

namespace util::time {

// These return the local clock's time since 1970, in seconds or milliseconds.
uint64_t GetTimestamp();
uint64_t GetTimestampMsec();

// These return the server clock's time since 1970. Callers pass 1 for `clock_type`.
uint64_t GetServerTimestamp(int clock_type = 1);
uint64_t GetServerTimestampMsec(int clock_type = 1);

// Returns a monotonic time. It starts at one hour or more, so callers can use 0 to mean "never".
uint64_t GetTickTimestampMsec();

// Converts a timestamp to calendar fields for display, in the computer's time zone. Unlike in C, tm_year is the full
// year (2025) and tm_mon is 1 to 12, so never pass the result to strftime() or mktime(). tm_wday is 0 for Sunday.
//
// The result is always a valid date. A negative value cast to uint64_t gives a date before 1970, and an out-of-range
// value gives 1 January 1970, 0:00.
std::tm MakeTime(uint64_t seconds);

// Like MakeTime(), for a fixed offset from UTC. 28800 is +08:00.
std::tm MakeTimeZoneTime(uint64_t seconds, int64_t offset_seconds);

// Gets the offset from UTC, in seconds, that a zone has at `time`. The zone is given by its Windows name, such as
// "China Standard Time". Returns false and leaves `offset` unchanged if the name is unknown.
bool GetTimeZoneOffset(const std::string& windows_zone, int64_t time, int& offset);

}  // namespace util::time
