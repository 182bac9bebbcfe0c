#pragma once

#include <cstddef>
#include <cstdint>
#include <ctime>

#include "module_api/utils/schedule/recurring_rule.h"

// Helpers shared by the rule arithmetic, the descriptions and the RRULE writer.
namespace velmo_common::utils {

constexpr size_t kDaysInWeek = 7;
constexpr size_t kMaxDaysInMonth = 31;

// The length of the checked list [week, weekday].
constexpr size_t kMonthWeekListSize = 2;

// How a rule chooses its days, whether it is built in or custom.
enum class RecurringLayout { kNone, kDaily, kWeekly, kMonthlyByDate, kMonthlyByWeek };

RecurringLayout GetRecurringLayout(velmosdk::kRecurringType type, velmosdk::kRecurringCustomFrequency frequency,
                                   velmosdk::kRecurringCustomMonthType month_type);

velmosdk::kRecurringType TypeOfRule(const Variant& rule);
velmosdk::kRecurringCustomFrequency FrequencyOfRule(const Variant& rule);
velmosdk::kRecurringCustomMonthType MonthTypeOfRule(const Variant& rule);

// Returns the index of the lowest set bit among bits 0 to 30, or -1 if none is set.
int GetFirstRecurringDayIndex(int64_t days);

// Returns the calendar fields of `seconds`, in local time unless `use_time_zone` is set.
std::tm GetCalendarTime(uint64_t seconds, bool use_time_zone, int64_t time_zone_offset);

// Returns the calendar fields of `params.begin_time`, in the rule's time zone if it has one.
std::tm GetBeginTime(const RecurringTimeParams& params);

}  // namespace velmo_common::utils
