#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"

// Names of days and months. Weekdays are numbered 0 (Sunday) to 6, and months 1 to 12. A number outside its range gives
// an empty string.
namespace velmo_common::utils {

// The short and the full name in the client's language. WeekDayText() is another name for GetWeekDayText().
VELMO_EXPORT std::string GetWeekDayText(int weekday);
VELMO_EXPORT std::string WeekDayText(int weekday);
VELMO_EXPORT std::string GetFullWeakdayText(int weekday);

// The English names: "Sunday" and "Jan".
VELMO_EXPORT std::string GetFullWeakdayENText(int weekday);
VELMO_EXPORT std::string GetMonthENShortText(int month);

// Returns `day` followed by the localized suffix for a day of the month.
VELMO_EXPORT std::string GetMonthDayText(int day);

// These name the first day in the mask of a weekly rule, or of one that is monthly by date (see recurring_rule.h).
VELMO_EXPORT std::string GetRecurringWeekDayText(int64_t days);
VELMO_EXPORT std::string GetRecurringMonthDayText(int64_t days);

}  // namespace velmo_common::utils
