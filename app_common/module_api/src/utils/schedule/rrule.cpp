/*
 * Builds an iCalendar recurrence rule from a map, and formats times as iCalendar dates.
 * GetRecurrenceRuleString settles the frequency first, because a rule without one is rejected,
 * then collects one string per component. A helper with nothing to contribute returns an empty
 * string; these are removed before the rest is joined with semicolons.
 */
#include "module_api/utils/schedule/rrule.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "module_api/utils/text/time_text.h"
#include "util/stringhelp.h"
#include "util/time.h"
#include "utils/schedule/recurring_days.h"

namespace velmo_common::utils {
namespace {

using util::stringhelp::Join;

// Index 0 is Sunday, while "days_of_week" counts from 1, hence the day - 1 in BuildRRuleByDay.
constexpr const char* kWeekdayCodes[kDaysInWeek] = {"SU", "MO", "TU", "WE", "TH", "FR", "SA"};

// Pairs a key of the rule with its prefix. The order here is the order of these components in the
// result.
constexpr std::pair<const char*, const char*> kIntegerLists[] = {
    {"days_of_month", "BYMONTHDAY="}, {"months_of_year", "BYMONTH="}, {"weeks_of_year", "BYWEEKNO="},
    {"days_of_year", "BYYEARDAY="},   {"set_positions", "BYSETPOS="},
};

std::string FormatIcsDate(const std::tm& time) {
  return std::to_string(time.tm_year) + MonthString(time) + DayString(time) + "T" + HourString(time) + MinString(time) +
         SecString(time);
}

// Each of the following returns one component of the rule, or an empty string if the rule does not have it.

std::string GetRRuleFreqText(const Variant& rule) {
  switch (GetRecurringLayout(TypeOfRule(rule), FrequencyOfRule(rule), MonthTypeOfRule(rule))) {
    case RecurringLayout::kDaily:
      return "FREQ=DAILY";
    case RecurringLayout::kWeekly:
      return "FREQ=WEEKLY";
    case RecurringLayout::kMonthlyByDate:
    case RecurringLayout::kMonthlyByWeek:
      return "FREQ=MONTHLY";
    default:
      return "";
  }
}

// A missing interval counts as 1, so this component is never empty.
std::string BuildRRuleInterval(const Variant& rule) {
  return "INTERVAL=" + std::to_string(rule.GetInteger("interval", 1));
}

std::string BuildRRuleByDay(const Variant& rule) {
  std::vector<std::string> codes;
  for (const Variant& element : rule["days_of_week"].AsArray()) {
    const uint64_t day = element.AsUint64();
    // Values that would index outside the table are dropped: {2, 4, 9} becomes BYDAY=MO,WE.
    if (day >= 1 && day <= kDaysInWeek) codes.push_back(kWeekdayCodes[day - 1]);
  }
  return codes.empty() ? "" : "BYDAY=" + Join(codes, ",");
}

std::string JoinRRuleIntList(const Variant& list, const char* prefix) {
  std::vector<std::string> numbers;
  // Read as signed, since iCalendar uses negative numbers to count from the end, as in
  // BYMONTHDAY=-1.
  for (const Variant& element : list.AsArray()) numbers.push_back(std::to_string(element.AsInt32()));
  return numbers.empty() ? "" : prefix + Join(numbers, ",");
}

std::string BuildRRuleUntil(const Variant& rule) {
  // Yields a date or a count but not both, as iCalendar does not allow UNTIL and COUNT in the same
  // rule.
  switch (rule.GetInteger("until_type")) {
    case velmosdk::kUntilTypeDate:
      return "UNTIL=" + GetICSDate(rule.GetUint64("until_date"));
    case velmosdk::kUntilTypeTimes:
      return "COUNT=" + std::to_string(rule.GetInteger("until_times"));
    default:
      return "";
  }
}

}  // namespace

bool GetRecurrenceRuleString(Variant& rule, Variant* out) {
  const std::string frequency = GetRRuleFreqText(rule);
  // Leaves before anything is written, so a failed call does not change *out.
  if (frequency.empty() || !out) return false;

  std::vector<std::string> components = {frequency, BuildRRuleInterval(rule), BuildRRuleByDay(rule)};
  for (const auto& [key, prefix] : kIntegerLists) components.push_back(JoinRRuleIntList(rule.Get(key), prefix));
  components.push_back(BuildRRuleUntil(rule));
  // std::remove only shifts the kept strings forward, and erase cuts off the tail. A weekly rule
  // with day 2 and no end becomes FREQ=WEEKLY;INTERVAL=1;BYDAY=MO, without stray semicolons.
  components.erase(std::remove(components.begin(), components.end(), ""), components.end());
  *out = Join(components, ";");
  return true;
}

std::string GetICSDate(uint64_t seconds) { return FormatIcsDate(util::time::MakeTime(seconds)); }

std::string GetTimezoneICSDate(uint64_t seconds, int64_t time_zone_offset) {
  return FormatIcsDate(util::time::MakeTimeZoneTime(seconds, time_zone_offset));
}

}  // namespace velmo_common::utils
