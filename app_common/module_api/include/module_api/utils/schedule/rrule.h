#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Writes recurring meetings in the iCalendar format (RFC 5545).
namespace velmo_common::utils {

// Sets `out` to the RRULE text of `rule`, for example "FREQ=WEEKLY;INTERVAL=2;BYDAY=MO,WE;COUNT=10". Returns false and
// leaves `out` unchanged if the rule has no valid frequency. Do not pass a stored rule (see recurring_rule.h), because
// its days and its step have other keys and would be ignored. The members of `rule` are:
//
//   recurring_type, recurring_frequency    See velmosdk/types.h.
//   interval                               Defaults to 1, even for kRecurringTypeTwoWeeks.
//   days_of_week                           Array of 1 (Sunday) to 7.
//   days_of_month, months_of_year, weeks_of_year, days_of_year, set_positions
//                                          Arrays of integers.
//   until_type                             0 (the default) ends the rule at "until_date", 1 ends it after "until_times"
//                                          meetings, and -1 never ends it.
//   until_date, until_times                The date is written in local time, without a time zone.
VELMO_EXPORT bool GetRecurrenceRuleString(Variant& rule, Variant* out);

// These return "YYYYMMDDTHHMMSS", in local time or at `time_zone_offset` seconds east of UTC.
VELMO_EXPORT std::string GetICSDate(uint64_t seconds);
VELMO_EXPORT std::string GetTimezoneICSDate(uint64_t seconds, int64_t time_zone_offset);

}  // namespace velmo_common::utils
