#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"

// Time zones as text ("+0800") and as offsets in seconds east of UTC. A function that returns false leaves its output
// unchanged.
namespace velmo_common::utils {

// Returns true for a sign and four digits from -1200 to +1400 whose minutes are 00, 30 or 45.
VELMO_EXPORT bool CheckTimeZone(const char* text);

// Converts `text` to an offset. Returns false if CheckTimeZone() rejects it.
VELMO_EXPORT bool CalcUtcDiff(const char* text, int& seconds);

VELMO_EXPORT std::string GetTimeZoneTextByOffset(int seconds);

// ---- Main thread only ----

// Returns the client's time zone, or "+0800" if it is unknown.
VELMO_EXPORT std::string GetCurrentTimeZoneText();

// Converts a name such as "Europe/Paris" to its Windows name. Returns false if the zone is unknown.
VELMO_EXPORT bool IanaToWinTimeZone(const std::string& iana_name, std::string& windows_name);

// Gets the zone's offset at `time`, including daylight saving time. Returns false if the zone is unknown.
VELMO_EXPORT bool GetTimeZoneOffset(const std::string& iana_name, int64_t time, int& offset);

}  // namespace velmo_common::utils
