#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/types.h"

// The arithmetic behind the "repeat" options of the scheduling screens. Weekdays are numbered 0 (Sunday) to 6.
//
// The days of a rule exist in two forms: a mask, which is stored with the meeting, and a checked list, which holds the
// values of the screen's check boxes.
//
//   Rule               Mask                                          Checked list
//   weekly             bit w for weekday w                           7 booleans
//   monthly by date    bit d - 1 for day d                           31 booleans
//   monthly by week    bit 31, bit 6 + s for week s (1-5), bit w     [s, w]
//
// A stored rule is the "recurring_rule" map of a meeting item.
namespace velmo_common::utils {

struct VELMO_EXPORT RecurringTimeParams {
  RecurringTimeParams(velmosdk::kRecurringType type, int64_t begin_time, bool has_time_zone, int64_t time_zone_offset,
                      velmosdk::kRecurringCustomFrequency frequency, velmosdk::kRecurringCustomMonthType month_type,
                      Variant checked_list);

  velmosdk::kRecurringType type;

  // The first meeting's start, in seconds since 1970. It is converted to local time, unless `has_time_zone` is set.
  int64_t begin_time;

  bool has_time_zone;
  int64_t time_zone_offset;  // In seconds east of UTC.

  // The details of a custom rule.
  velmosdk::kRecurringCustomFrequency frequency;
  velmosdk::kRecurringCustomMonthType month_type;
  Variant checked_list;
};

// For a custom rule, returns the built-in type with the same frequency. Returns any other type unchanged.
VELMO_EXPORT velmosdk::kRecurringType GetMappingRecurringType(velmosdk::kRecurringType type,
                                                              velmosdk::kRecurringCustomFrequency frequency);

// Returns 2 for "every two weeks" and 1 for all other types.
VELMO_EXPORT unsigned int GetRecurringBuildInTypeStep(velmosdk::kRecurringType type);

// Appends {step, content} for the steps 1 to `count`, for the "every N" picker.
VELMO_EXPORT void GetRecurringStepList(unsigned int count, VariantArray& out);

// ---- Masks and checked lists ----

// These replace `out` with the checked list of a mask or of a stored rule. They leave `out` unchanged if the rule is
// not a map or has no check boxes, like a daily rule.
VELMO_EXPORT void GetRecurringCheckedList(velmosdk::kRecurringType type, velmosdk::kRecurringCustomFrequency frequency,
                                          velmosdk::kRecurringCustomMonthType month_type, unsigned int days,
                                          VariantArray& out);
VELMO_EXPORT void GetRecurringCheckedList(const Variant* rule, VariantArray& out);
VELMO_EXPORT void GetRecurringWeekCheckedList(unsigned int days, VariantArray& out);
VELMO_EXPORT void GetRecurringMonthDateCheckedList(unsigned int days, VariantArray& out);
VELMO_EXPORT void GetRecurringMonthWeekCheckedList(unsigned int days, VariantArray& out);

// Returns the mask of a custom rule, or 0 if the rule is daily or the list has the wrong length.
VELMO_EXPORT unsigned int GetCustomRecurringDays(velmosdk::kRecurringCustomFrequency frequency,
                                                 velmosdk::kRecurringCustomMonthType month_type, Variant checked_list);

// Returns the mask of any rule. Built-in weekly and monthly rules repeat on the day of `begin_time`.
VELMO_EXPORT unsigned int GetRecurringDays(const RecurringTimeParams& params);

// For a new custom rule that is weekly or monthly by date, returns the index of the check box for the day of
// `begin_time`.
VELMO_EXPORT unsigned int GetRecurringDefaultCheckedNum(const RecurringTimeParams& params);

// Returns the days from 28 to `last_day`, but none after 31.
VELMO_EXPORT std::vector<int> GetOrdinalRecurringMonthDays(int last_day);

// Sets "weekday" and "week_seq" in `out`, which may be null. The second Monday of a month has the week_seq 2. Always
// returns true.
VELMO_EXPORT bool GetWeekInfoInMonth(uint64_t seconds, bool use_time_zone, int64_t time_zone_offset, Variant* out);

// ---- The end of a stored rule ----

// These convert between the number of meetings and the end date, in seconds. If `result` is not null, it receives the
// scheduling model's result code, or -1 if `rule` is null or the call fails without a code. Main thread only.
VELMO_EXPORT int64_t GetUntilDateWithTimes(const Variant* rule, const std::string& creator_time_zone, int* result);
VELMO_EXPORT int GetUntilTimesWithDate(Variant* rule, std::string creator_time_zone, int* result);

}  // namespace velmo_common::utils
