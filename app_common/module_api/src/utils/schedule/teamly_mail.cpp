/*
 * Translates recurrence types and days into the values used for Teamly mail, where days are bits
 * of a mask. GetCustomRepeatInfo expands a rule into a checked list and combines the bits that the
 * two day functions return, both of which put the first day in bit 0.
 */
#include "module_api/utils/schedule/teamly_mail.h"

#include <utility>

#include "module_api/utils/foundation/log.h"
#include "utils/schedule/recurring_days.h"

namespace velmo_common::utils {
namespace {

using namespace velmosdk;
using namespace velmo::Premeeting;

constexpr std::pair<kRecurringType, kTeamlyRecurringType> kTypes[] = {
    {kRecurringTypeDay, kTeamlyRecurringTypeDay},     {kRecurringTypeWorkday, kTeamlyRecurringTypeWorkday},
    {kRecurringTypeWeek, kTeamlyRecurringTypeWeek},   {kRecurringTypeTwoWeeks, kTeamlyRecurringTypeTwoWeeks},
    {kRecurringTypeMonth, kTeamlyRecurringTypeMonth}, {kRecurringTypeCustom, kTeamlyRecurringTypeCustom},
};

}  // namespace

kTeamlyRecurringType GetTeamlyMailRecurringType(kRecurringType type) {
  // Stays in place for a type that kTypes does not list.
  kTeamlyRecurringType result = kTeamlyRecurringTypeNone;
  for (const auto& [own, teamly] : kTypes) {
    if (own == type) result = teamly;
  }
  VELMO_LOG(Trace) << "get teamly mail recurring type:" << result << " original recurring type:" << type;
  return result;
}

int64_t GetTeamlyMailDayOfWeek(Weekday weekday) {
  const bool is_valid = weekday >= kWeekdaySunday && weekday <= kWeekdaySaturday;
  // An invalid weekday shifts by 0, giving the same bit as Sunday, so the shift count stays in
  // range.
  const int64_t bit = int64_t{1} << (is_valid ? weekday - kWeekdaySunday : 0);
  VELMO_LOG(Trace) << "get teamly mail day of week: " << bit << " original: " << weekday;
  return bit;
}

// Day 3 gives 1 << 2 = 4. An invalid day gives 0, which changes nothing when combined into a mask.
int64_t GetTeamlyMailDayOfMonth(int64_t day) {
  if (day < 1 || day > static_cast<int64_t>(kMaxDaysInMonth)) {
    VELMO_LOG(Trace) << "get teamly mail day of month, Invalid day: " << day;
    return 0;
  }
  const int64_t bit = int64_t{1} << (day - 1);
  VELMO_LOG(Trace) << "get teamly mail day of month: " << bit << " original day: " << day;
  return bit;
}

// The length of the result tells the cases apart: two numbers for a week of the month, one mask
// for other rules, nothing for invalid input.
std::vector<int64_t> GetCustomRepeatInfo(const Variant* rule) {
  if (!rule || !rule->IsMap()) {
    VELMO_LOG(Trace) << "get teamly mail repeat data failed, param error.";
    return {};
  }
  const auto frequency = FrequencyOfRule(*rule);
  const auto month_type = MonthTypeOfRule(*rule);
  VariantArray checked;
  GetRecurringCheckedList(kRecurringTypeCustom, frequency, month_type, rule->GetUint32("recurring_days"), checked);
  // Must come before the loop: here the entries are a week and a weekday, not flags by position.
  if (frequency == kRecurringCustomFrequencyMonth && month_type == kRecurringCustomMonthTypeWeek) {
    return {checked[0].AsInteger(), checked[1].AsInteger()};
  }

  int64_t mask = 0;
  for (size_t i = 0; i < checked.size(); ++i) {
    if (checked[i] != true) continue;
    const int day = static_cast<int>(i) + 1;
    // With a monthly rule by date, checked entries 0 and 2 are days 1 and 3, so the mask is 1 | 4
    // = 5.
    mask |= frequency == kRecurringCustomFrequencyWeek ? GetTeamlyMailDayOfWeek(static_cast<Weekday>(day))
                                                       : GetTeamlyMailDayOfMonth(day);
  }
  VELMO_LOG(Trace) << "get recurring custom data, days_of_week:" << mask;
  return {mask};
}

}  // namespace velmo_common::utils
