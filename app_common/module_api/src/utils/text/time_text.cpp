/*
 * Formats times and time zone offsets as text with fields of at least two digits.
 * TimeStringFromMsec() splits the time once and passes the same std::tm to the field functions,
 * which share TwoDigits().
 */
#include "module_api/utils/text/time_text.h"

#include <cstdlib>

#include "module_api/utils/text/number_text.h"
#include "util/time.h"

namespace {

std::string TwoDigits(int64_t value) { return velmo_common::utils::FormatIntegerZeroPadded(value, 2); }

}  // namespace

std::string TimeStringFromMsec(uint64_t msec) {
  // The integer division drops the milliseconds, so 1999 counts as second 1.
  const std::tm time = util::time::MakeTime(msec / 1000);
  return std::to_string(time.tm_year) + "-" + MonthString(time) + "-" + DayString(time) + " " + HourString(time) + ":" +
         MinString(time) + ":" + SecString(time);
}

std::string TimeStringFromTimeZoneOffset(int64_t offset_seconds) {
  // The sign is taken from the seconds, not from the minutes. For example, -19800 gives 330
  // minutes and "-05:30", and -30 gives "-00:00".
  const int64_t minutes = std::abs(offset_seconds / 60);  // Divides first, because -INT64_MIN overflows.
  return (offset_seconds < 0 ? "-" : "+") + TwoDigits(minutes / 60) + ":" + TwoDigits(minutes % 60);
}

std::string MonthString(std::tm time) { return TwoDigits(time.tm_mon); }
std::string DayString(std::tm time) { return TwoDigits(time.tm_mday); }
std::string HourString(std::tm time) { return TwoDigits(time.tm_hour); }
std::string MinString(std::tm time) { return TwoDigits(time.tm_min); }
std::string SecString(std::tm time) { return TwoDigits(time.tm_sec); }
