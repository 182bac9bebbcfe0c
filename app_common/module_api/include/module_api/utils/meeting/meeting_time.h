#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"

// Times as the meeting list, the history and the meeting files show them: seconds since 1970, in the computer's time
// zone. Empty for a time that the calendar doesn't have. Main looper.
namespace velmo_common::utils {

VELMO_EXPORT std::string TimeForBeganTimeFormat(uint64_t time);  // "2024Y03M05D 09:07"; Y, M and D are localized texts
VELMO_EXPORT std::string TimeForBeganTimeFormatWithoutYear(uint64_t time);    // "03M05D 09:07"
VELMO_EXPORT std::string TimeStampFormat(uint64_t time);                      // "2024-03-05|09:07:02" in every language
VELMO_EXPORT std::string TimeForMeetingFiles(uint64_t time, bool with_year);  // "2024/03/05 09:07"

// Hours, minutes and seconds. 60 seconds aren't a minute yet, nor 60 minutes an hour.
VELMO_EXPORT std::string TimeForMeetingDuration(uint64_t seconds);

}  // namespace velmo_common::utils
