/*
 * Converts a recurrence between its settings, a 32-bit mask of days and the checked list, and asks
 * the scheduling model for the end of a rule. GetRecurringDays builds a mask from the type and
 * begin time, or from the checked list of a custom rule, and GetRecurringCheckedList turns a mask
 * back into a list. The same bits mean weekdays in one layout and dates in another, so a mask must
 * be read with the type, frequency and month type that it was made with.
 */
#include "module_api/utils/schedule/recurring_rule.h"

#include <algorithm>
#include <utility>

#include "framework/models/pre_meeting.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "utils/schedule/recurring_days.h"

namespace velmo_common::utils {
namespace {

using namespace velmosdk;

constexpr int kStepText = 0x4A8DFDB4_id;

constexpr unsigned int kMaskBits = 32;
constexpr unsigned int kEveryDay = 0b1111111;
// Bit 0 is Sunday and bit 6 is Saturday, so both ends are left out.
constexpr unsigned int kMondayToFriday = 0b0111110;
// Marks a mask that holds a week and a weekday. Dates use bits 0 to 30, so the flag cannot collide
// with the 31st.
constexpr unsigned int kMonthWeekFlag = 1u << 31;
// Weeks count from 1, so week 1 lands on bit 7, just above the weekday bits 0 to 6, and week 5 on
// bit 11.
constexpr unsigned int kWeekBitOffset = 6;
constexpr unsigned int kMaxWeeksInMonth = 5;
constexpr int kMinDaysInMonth = 28;
constexpr int kCallFailed = -1;

// Wraps around, because a checked list may hold any number.
unsigned int Bit(unsigned int position) { return 1u << (position % kMaskBits); }

void MaskToList(unsigned int days, size_t size, VariantArray& out) {
  out.clear();
  for (unsigned int i = 0; i < size; ++i) out.emplace_back((days & Bit(i)) != 0);
}

// Bit wraps around, so entry 32 would land on bit 0 again. CustomListToMask checks the size before
// it calls this.
unsigned int ListToMask(const VariantArray& list) {
  unsigned int days = 0;
  for (unsigned int i = 0; i < list.size(); ++i) {
    if (list[i].AsBoolean()) days |= Bit(i);
  }
  return days;
}

bool HasSize(const VariantArray& list, size_t size, const char* name) {
  if (list.size() != size) VELMO_LOG(Warning) << name << " checked size is not " << size;
  return list.size() == size;
}

// Returns 0, a mask without days, for a list of the wrong size and for a frequency that needs no
// list.
unsigned int CustomListToMask(kRecurringCustomFrequency frequency, kRecurringCustomMonthType month_type,
                              const VariantArray& list) {
  if (frequency == kRecurringCustomFrequencyWeek) return HasSize(list, kDaysInWeek, "week") ? ListToMask(list) : 0;
  if (frequency != kRecurringCustomFrequencyMonth) return 0;
  if (month_type == kRecurringCustomMonthTypeDate)
    return HasSize(list, kMaxDaysInMonth, "month") ? ListToMask(list) : 0;
  if (!HasSize(list, kMonthWeekListSize, "month week")) return 0;
  // For [2, 3], the second Wednesday, this sets bits 31, 8 and 3, which is 0x80000108.
  return kMonthWeekFlag | Bit(list[0].AsUint32() + kWeekBitOffset) | Bit(list[1].AsUint32());
}

// Asks the scheduling model to calculate the member `wanted` from the end that `known` selects.
Variant CalculateEnd(const Variant* rule, kUntilType known, const char* wanted, const std::string& time_zone,
                     int* code) {
  if (!rule) {
    if (code) *code = kCallFailed;
    return {};
  }
  // Works on a copy, so the caller's rule keeps its own end.
  Variant request = *rule;
  request.Set("until_type", known);
  // Clears the member to be calculated, so that its old value is not sent along.
  request.Set(wanted, 0);
  request.Set("creator_time_zone", time_zone);
  Variant result = VariantMap{};
  const bool ok = CallModel(models::pre_meeting::kGetRecurringEnd, request, &result);
  // A code in the model's answer takes precedence; the outcome of the call is used only when there
  // is none.
  if (code) *code = result.GetInt32("result", ok ? 0 : kCallFailed);
  return result.Get(wanted);
}

}  // namespace

RecurringTimeParams::RecurringTimeParams(kRecurringType type, int64_t begin_time, bool has_time_zone,
                                         int64_t time_zone_offset, kRecurringCustomFrequency frequency,
                                         kRecurringCustomMonthType month_type, Variant checked_list)
    : type(type),
      begin_time(begin_time),
      has_time_zone(has_time_zone),
      time_zone_offset(time_zone_offset),
      frequency(frequency),
      month_type(month_type),
      checked_list(std::move(checked_list)) {}

// Reduces a custom rule to the built-in type with the same unit. For built-in types, `frequency`
// is ignored.
kRecurringType GetMappingRecurringType(kRecurringType type, kRecurringCustomFrequency frequency) {
  if (type != kRecurringTypeCustom) return type;
  switch (frequency) {
    case kRecurringCustomFrequencyDay:
      return kRecurringTypeDay;
    case kRecurringCustomFrequencyWeek:
      return kRecurringTypeWeek;
    case kRecurringCustomFrequencyMonth:
      return kRecurringTypeMonth;
  }
  VELMO_LOG(Error) << "wrong recurring frequency";
  return kRecurringTypeNone;
}

// A type outside the range is only logged and still gets step 1. The range test relies on the
// order of the enum values.
unsigned int GetRecurringBuildInTypeStep(kRecurringType type) {
  if (type < kRecurringTypeDay || type > kRecurringTypeMonth) VELMO_LOG(Warning) << "not build-in recurring type";
  return type == kRecurringTypeTwoWeeks ? 2 : 1;
}

// Appends to `out` without clearing it, unlike the mask conversions below. A count of 3 adds the
// steps 1, 2 and 3.
void GetRecurringStepList(unsigned int count, VariantArray& out) {
  for (unsigned int i = 0; i < count; ++i) {
    out.emplace_back(VariantMap{{"step", i + 1}, {"content", FormatString(kStepText).Arg("content", i + 1).Str()}});
  }
}

// ---- Masks and checked lists ----

void GetRecurringCheckedList(kRecurringType type, kRecurringCustomFrequency frequency,
                             kRecurringCustomMonthType month_type, unsigned int days, VariantArray& out) {
  switch (GetRecurringLayout(type, frequency, month_type)) {
    case RecurringLayout::kWeekly:
      return GetRecurringWeekCheckedList(days, out);
    case RecurringLayout::kMonthlyByDate:
      return GetRecurringMonthDateCheckedList(days, out);
    case RecurringLayout::kMonthlyByWeek:
      return GetRecurringMonthWeekCheckedList(days, out);
    // Daily rules and unknown ones have no checked list, and `out` keeps what it held.
    default:
      return;
  }
}

void GetRecurringCheckedList(const Variant* rule, VariantArray& out) {
  if (!rule || !rule->IsMap()) {
    VELMO_LOG(Error) << "invalid params";
    return;
  }
  GetRecurringCheckedList(TypeOfRule(*rule), FrequencyOfRule(*rule), MonthTypeOfRule(*rule),
                          rule->GetUint32("recurring_days"), out);
}

void GetRecurringWeekCheckedList(unsigned int days, VariantArray& out) { MaskToList(days, kDaysInWeek, out); }
void GetRecurringMonthDateCheckedList(unsigned int days, VariantArray& out) { MaskToList(days, kMaxDaysInMonth, out); }

// Reads 0x80000108 back as [2, 3] and ignores the flag. Without any week or weekday bit, the
// result is [1, 0], the first Sunday.
void GetRecurringMonthWeekCheckedList(unsigned int days, VariantArray& out) {
  // If several bits are set, the last weekday and the first week are used.
  unsigned int weekday = 0, week = 1;
  for (unsigned int i = 0; i < kDaysInWeek; ++i) {
    if (days & Bit(i)) weekday = i;
  }
  // Counting down leaves the lowest week in `week`. Stopping at 1 also keeps the unsigned counter
  // from wrapping below 0.
  for (unsigned int i = kMaxWeeksInMonth; i >= 1; --i) {
    if (days & Bit(i + kWeekBitOffset)) week = i;
  }
  out = {week, weekday};
}

unsigned int GetCustomRecurringDays(kRecurringCustomFrequency frequency, kRecurringCustomMonthType month_type,
                                    Variant checked_list) {
  const unsigned int days = CustomListToMask(frequency, month_type, checked_list.AsArray());
  VELMO_LOG(Trace) << "days " << days;
  return days;
}

// A weekly rule that begins on a Wednesday gives bit 3, and a monthly one that begins on the 15th
// gives bit 14. Near midnight the time zone of the rule can change both.
unsigned int GetRecurringDays(const RecurringTimeParams& params) {
  switch (params.type) {
    case kRecurringTypeDay:
      return kEveryDay;
    case kRecurringTypeWorkday:
      return kMondayToFriday;
    case kRecurringTypeWeek:
    case kRecurringTypeTwoWeeks:
      return Bit(GetBeginTime(params).tm_wday);
    case kRecurringTypeMonth:
      return Bit(GetBeginTime(params).tm_mday - 1);
    case kRecurringTypeCustom:
      return GetCustomRecurringDays(params.frequency, params.month_type, params.checked_list);
    default:
      return 0;
  }
}

// Returns the index of a list entry, not a mask. It goes by the frequency alone and does not look
// at the type.
unsigned int GetRecurringDefaultCheckedNum(const RecurringTimeParams& params) {
  if (params.frequency == kRecurringCustomFrequencyWeek) return GetBeginTime(params).tm_wday;
  if (params.frequency == kRecurringCustomFrequencyMonth) return GetBeginTime(params).tm_mday - 1;
  return 0;
}

// A last day of 30 gives 28, 29 and 30. Below 28 the list is empty, and values above 31 are cut
// off there.
std::vector<int> GetOrdinalRecurringMonthDays(int last_day) {
  std::vector<int> days;
  for (int day = kMinDaysInMonth; day <= std::min<int>(last_day, kMaxDaysInMonth); ++day) days.push_back(day);
  return days;
}

bool GetWeekInfoInMonth(uint64_t seconds, bool use_time_zone, int64_t time_zone_offset, Variant* out) {
  if (!out) return true;
  const std::tm time = GetCalendarTime(seconds, use_time_zone, time_zone_offset);
  // Counts which occurrence of its weekday the date is, not the calendar row: days 1 to 7 give 1,
  // the 15th gives 3 and the 29th gives 5.
  out->Set("week_seq", (time.tm_mday - 1) / static_cast<int>(kDaysInWeek) + 1);
  out->Set("weekday", time.tm_wday);
  return true;
}

// ---- The end of a stored rule ----

int64_t GetUntilDateWithTimes(const Variant* rule, const std::string& creator_time_zone, int* result) {
  // The number of times is the known end and the date is calculated. A null rule sets `*result` to
  // -1, and `result` itself may be null.
  return CalculateEnd(rule, kUntilTypeTimes, "until_date", creator_time_zone, result).AsInteger();
}

// The reverse of GetUntilDateWithTimes. `rule` is not modified, although it is not const.
int GetUntilTimesWithDate(Variant* rule, std::string creator_time_zone, int* result) {
  return CalculateEnd(rule, kUntilTypeDate, "until_times", creator_time_zone, result).AsInt32();
}

}  // namespace velmo_common::utils
