#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"

// Formats times for the meeting list, the history and the meeting files. `time` is a Unix timestamp in seconds, and is
// shown in the local time zone. The result is empty if `time` is out of range. Main thread only.
namespace velmo_common::utils {

// Returns a string like "2024Y03M05D 09:07", where Y, M and D are localized suffixes.
VELMO_EXPORT std::string TimeForBeganTimeFormat(uint64_t time);

// Returns a string like "03M05D 09:07".
VELMO_EXPORT std::string TimeForBeganTimeFormatWithoutYear(uint64_t time);

// Returns a string like "2024-03-05|09:07:02", regardless of the language.
VELMO_EXPORT std::string TimeStampFormat(uint64_t time);

// Returns a string like "2024/03/05 09:07", or "03/05 09:07" without the year.
VELMO_EXPORT std::string TimeForMeetingFiles(uint64_t time, bool with_year);

// Formats a duration with localized units, like "1h1m0s". A count of 60 is not carried over to the next unit: 60 gives
// "60s", and 3600 gives "60m0s".
VELMO_EXPORT std::string TimeForMeetingDuration(uint64_t seconds);

}  // namespace velmo_common::utils
