/*
 * Reduces recurrence settings to the few layouts that the other scheduling code branches on, and
 * reads the fields that this needs from a stored rule. The readers cast the stored integers
 * without a range check, so GetRecurringLayout has to cope with unknown values.
 */
#include "utils/schedule/recurring_days.h"

#include "util/time.h"

namespace velmo_common::utils {

using namespace velmosdk;

// `frequency` and `month_type` count only for a custom rule; built-in types ignore them.
RecurringLayout GetRecurringLayout(kRecurringType type, kRecurringCustomFrequency frequency,
                                   kRecurringCustomMonthType month_type) {
  switch (type) {
    case kRecurringTypeDay:
      return RecurringLayout::kDaily;
    case kRecurringTypeWorkday:
    case kRecurringTypeWeek:
    case kRecurringTypeTwoWeeks:
      return RecurringLayout::kWeekly;
    case kRecurringTypeMonth:
      return RecurringLayout::kMonthlyByDate;
    case kRecurringTypeCustom:
      if (frequency == kRecurringCustomFrequencyDay) return RecurringLayout::kDaily;
      if (frequency == kRecurringCustomFrequencyWeek) return RecurringLayout::kWeekly;
      // Must come before the month type is looked at, or an unknown frequency would pass for a
      // monthly one.
      if (frequency != kRecurringCustomFrequencyMonth) return RecurringLayout::kNone;
      return month_type == kRecurringCustomMonthTypeDate ? RecurringLayout::kMonthlyByDate
                                                         : RecurringLayout::kMonthlyByWeek;
    default:
      return RecurringLayout::kNone;
  }
}

kRecurringType TypeOfRule(const Variant& rule) { return static_cast<kRecurringType>(rule.GetInt32("recurring_type")); }

kRecurringCustomFrequency FrequencyOfRule(const Variant& rule) {
  return static_cast<kRecurringCustomFrequency>(rule.GetInt32("recurring_frequency"));
}

kRecurringCustomMonthType MonthTypeOfRule(const Variant& rule) {
  return static_cast<kRecurringCustomMonthType>(rule.GetInt32("recurring_month_type"));
}

// For 0b0100100 the result is 2. The scan stops before bit 31, so a flag stored there is not taken
// for a day.
int GetFirstRecurringDayIndex(int64_t days) {
  for (size_t i = 0; i < kMaxDaysInMonth; ++i) {
    if ((days >> i) & 1) return static_cast<int>(i);
  }
  return -1;
}

// The offset is ignored unless `use_time_zone` is set.
std::tm GetCalendarTime(uint64_t seconds, bool use_time_zone, int64_t time_zone_offset) {
  return use_time_zone ? util::time::MakeTimeZoneTime(seconds, time_zone_offset) : util::time::MakeTime(seconds);
}

std::tm GetBeginTime(const RecurringTimeParams& params) {
  return GetCalendarTime(params.begin_time, params.has_time_zone, params.time_zone_offset);
}

}  // namespace velmo_common::utils
