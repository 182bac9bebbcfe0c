/*
 * Turns weekday, month and day numbers into localized or English text. Weekdays count from 0 for
 * Sunday, while months and days of the month count from 1. Weekdays and months outside their range
 * give an empty string. The recurring functions take a day mask and name its lowest set day.
 */
#include "module_api/utils/schedule/day_names.h"

#include <iterator>

#include "module_api/utils/foundation/localized_text.h"
#include "utils/schedule/recurring_days.h"

namespace velmo_common::utils {
namespace {

constexpr int kMonthDaySuffix = 0x628B7DB0_id;

constexpr struct {
  int short_name, full_name;
  const char* english_name;
} kWeekdays[] = {
    {0xAE1FF889_id, 0x49523BE0_id, "Sunday"},   {0xF6CD2E61_id, 0xC6FBC722_id, "Monday"},
    {0x012C5573_id, 0x2E34AA5F_id, "Tuesday"},  {0x778DB164_id, 0x39BF3052_id, "Wednesday"},
    {0x11945E41_id, 0x0BEE0953_id, "Thursday"}, {0x7896BFAE_id, 0x51966B89_id, "Friday"},
    {0x7081EC46_id, 0x7B7BB9B4_id, "Saturday"},
};

constexpr const char* kMonths[] = {"Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};

// Guards the index into kWeekdays. It also stops the -1 that GetFirstRecurringDayIndex returns for
// an empty mask.
bool IsWeekday(int weekday) { return weekday >= 0 && weekday < static_cast<int>(kDaysInWeek); }

}  // namespace

std::string GetWeekDayText(int weekday) {
  return IsWeekday(weekday) ? GetLocalizedString(kWeekdays[weekday].short_name) : "";
}

std::string WeekDayText(int weekday) { return GetWeekDayText(weekday); }

std::string GetFullWeakdayText(int weekday) {
  return IsWeekday(weekday) ? GetLocalizedString(kWeekdays[weekday].full_name) : "";
}

std::string GetFullWeakdayENText(int weekday) { return IsWeekday(weekday) ? kWeekdays[weekday].english_name : ""; }

std::string GetMonthENShortText(int month) {
  return month >= 1 && month <= static_cast<int>(std::size(kMonths)) ? kMonths[month - 1] : "";
}

std::string GetMonthDayText(int day) { return std::to_string(day) + GetLocalizedString(kMonthDaySuffix); }

// The mask 0b0100100 has bits 2 and 5 set, so the text is that of Tuesday.
std::string GetRecurringWeekDayText(int64_t days) { return GetFullWeakdayText(GetFirstRecurringDayIndex(days)); }

std::string GetRecurringMonthDayText(int64_t days) {
  const int index = GetFirstRecurringDayIndex(days);
  // Bit 0 stands for the 1st, hence the added 1. Without the test, an empty mask would be shown as
  // day 0.
  return index < 0 ? "" : GetMonthDayText(index + 1);
}

}  // namespace velmo_common::utils
