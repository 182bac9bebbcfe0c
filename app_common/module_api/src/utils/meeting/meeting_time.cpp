/*
 * Turns timestamps in seconds since 1970 into local date texts, and lengths in seconds into texts
 * with units. All dates pass through one strftime() helper that returns an empty string for a time
 * it cannot convert, and the functions that add localized units test for this so that no units
 * appear without numbers.
 */
#include "module_api/utils/meeting/meeting_time.h"

#include <ctime>

#include "module_api/utils/foundation/localized_text.h"
#include "windows/time.h"

namespace velmo_common::utils {
namespace {

// String ids of the unit suffixes that follow a number.
constexpr int kYear = 0xE41F264C_id;
constexpr int kMonth = 0x33C2F0AB_id;
constexpr int kDay = 0x6D4F6D11_id;
constexpr int kHours = 0x896C55CC_id;
constexpr int kMinutes = 0xD8BD79CC_id;
constexpr int kSeconds = 0xBA4DB9A0_id;

// Formats `time` in the local time zone with a strftime() pattern. Returns an empty string if it is out of range.
std::string Format(uint64_t time, const char* pattern) {
  // The conversion takes a signed 64-bit value. A number too large for it becomes negative and is
  // then refused, which gives the empty string.
  const auto seconds = static_cast<int64_t>(time);
  std::tm local = {};
  if (windows::_localtime64_s(&local, &seconds) != 0) return {};
  char text[100];
  // strftime() returns the number of characters written, which sets the length of the string. It
  // returns 0 if the text does not fit, so the unspecified buffer content is not used.
  return {text, std::strftime(text, sizeof(text), pattern, &local)};
}

// The same suffix follows every number, with no separate singular form.
std::string WithUnit(uint64_t number, int unit) { return std::to_string(number) + GetLocalizedString(unit); }

}  // namespace

std::string TimeForBeganTimeFormat(uint64_t time) {
  const std::string year = Format(time, "%Y");
  // An empty year means the time could not be converted, so nothing else is added.
  return year.empty() ? year : year + GetLocalizedString(kYear) + TimeForBeganTimeFormatWithoutYear(time);
}

// Month and day keep their leading zeros: 5 March, 09:07 gives "03", the month unit, "05", the day
// unit and " 09:07".
std::string TimeForBeganTimeFormatWithoutYear(uint64_t time) {
  const std::string month = Format(time, "%m");
  if (month.empty()) return month;
  return month + GetLocalizedString(kMonth) + Format(time, "%d") + GetLocalizedString(kDay) + Format(time, " %H:%M");
}

// The bar between date and time is part of the result, so code that splits the text can rely on
// it.
std::string TimeStampFormat(uint64_t time) { return Format(time, "%Y-%m-%d|%H:%M:%S"); }

std::string TimeForMeetingFiles(uint64_t time, bool with_year) {
  return Format(time, with_year ? "%Y/%m/%d %H:%M" : "%m/%d %H:%M");
}

// Both limits are inclusive, so 60 is shown as 60 seconds and 61 as 1 minute 1 second. In the same
// way 3600 gives 60 minutes 0 seconds, and 3660 gives 1 hour 1 minute 0 seconds. Parts that are
// zero are still written.
std::string TimeForMeetingDuration(uint64_t seconds) {
  constexpr uint64_t kFull = 60;
  if (seconds <= kFull) return WithUnit(seconds, kSeconds);
  const uint64_t minutes = seconds / kFull;
  const std::string rest = WithUnit(seconds % kFull, kSeconds);
  if (minutes <= kFull) return WithUnit(minutes, kMinutes) + rest;
  return WithUnit(minutes / kFull, kHours) + WithUnit(minutes % kFull, kMinutes) + rest;
}

}  // namespace velmo_common::utils
