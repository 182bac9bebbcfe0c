/*
 * Turns recurrence rules into localized text: full descriptions, short details for a given day,
 * and the names of the options. The entry point that takes a Variant extracts type, step and
 * checked list, then hands them to its overload, which lets the layout choose one of four
 * formatters. The weekly and monthly formatters read the checked list by position, so they return
 * an empty string when its length does not fit the layout. Nothing is stored between calls.
 */
#include "module_api/utils/schedule/recurring_texts.h"

#include <utility>
#include <vector>

#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/schedule/day_names.h"
#include "util/stringhelp.h"
#include "utils/schedule/recurring_days.h"

namespace velmo_common::utils {
namespace {

using namespace velmosdk;

constexpr int kNoRecurrence = 0xD437B77B_id;
constexpr int kCustom = 0x3641681D_id;

// Indexed by the value of the option.
constexpr int kTypeNames[] = {0xE28F274F_id, 0x81F29EA6_id, 0x9D97699A_id, 0xB868CE07_id, 0xA3BE73C1_id, kCustom};
constexpr int kFrequencyNames[] = {0x423D71EF_id, 0x8E483EC3_id, 0x7DDC8591_id};
constexpr int kMonthTypeNames[] = {0xA6A349A3_id, 0x08093F5D_id};
constexpr int kUntilNames[] = {0x7F99199B_id, 0x55ABE5EB_id};

constexpr int kDailyDetail = 0xB68CEFDB_id;
constexpr int kWorkdayDetail = 0x9D544FCB_id;
constexpr int kWeeklyDetail = 0xF4DDB5E0_id;
constexpr int kFortnightlyDetail = 0x8C95D325_id;
constexpr int kMonthlyDetail = 0xA082ACC5_id;
constexpr int kSubText = 0x45B3AFAE_id;

constexpr int kSeparator = 0xCDF48FEC_id;
constexpr int kAllWorkdays = 0x7BCAA96C_id;
constexpr int kWeekend = 0x5176F130_id;
constexpr int kDayOfMonth = 0xB06A0DE4_id;
constexpr int kWeekOfMonth = 0x41493C1B_id;
constexpr int kFullDescription = 0xC488313D_id;

// A text for step 1, and one with the placeholder "number" for other steps.
struct StepTexts {
  int every, every_nth;
};
constexpr StepTexts kDays{0xA850F4B9_id, 0x2CCE0150_id};
constexpr StepTexts kWeeks{0xAF421DF2_id, 0x4EB891A5_id};
constexpr StepTexts kMonths{0xFD2CAD7F_id, 0xC2B15C91_id};
// This pair and the next are formatted with a list of days as "content"; kDays, kWeeks and kMonths
// get an empty one.
constexpr StepTexts kWeeksOnDays{0xC97BC973_id, 0x5918FB1F_id};
constexpr StepTexts kMonthsOnDays{0xE7DE19DF_id, 0xFAE12173_id};

// Counts from Sunday as 0, like tm_wday, so a value can index the weekly checked list directly.
enum DayOfWeek { kSunday, kMonday, kTuesday, kWednesday, kThursday, kFriday, kSaturday };
// The weekly formatter collects days in this order, and ListWeekdays depends on it: with Sunday
// first, a weekend would arrive as {0, 6} and miss the comparison with {6, 0}.
constexpr DayOfWeek kDisplayOrder[] = {kMonday, kTuesday, kWednesday, kThursday, kFriday, kSaturday, kSunday};

// The size is deduced from the table, so the range check follows when a name is added. A value
// outside the table yields an empty string: 2 does so for the two entries of kUntilNames.
template <size_t size>
std::string NameOf(const int (&names)[size], int value) {
  return value >= 0 && value < static_cast<int>(size) ? GetLocalizedString(names[value]) : "";
}

// Every step other than 1 takes the numbered text, and that includes 0.
std::string FormatStep(StepTexts texts, unsigned int step, const std::string& days = "") {
  return FormatString(step == 1 ? texts.every : texts.every_nth).Arg("number", step).Arg("content", days).Str();
}

std::string JoinDays(const std::vector<std::string>& days) {
  return util::stringhelp::Join(days, GetLocalizedString(kSeparator));
}

// Compares whole sequences, so the days must come in kDisplayOrder. {1, 2, 3, 4, 5} becomes the
// workday text, but {1, 2, 3, 4, 5, 6} matches neither group and is listed name by name.
std::string ListWeekdays(const std::vector<int>& weekdays) {
  if (weekdays == std::vector<int>{kMonday, kTuesday, kWednesday, kThursday, kFriday})
    return GetLocalizedString(kAllWorkdays);
  if (weekdays == std::vector<int>{kSaturday, kSunday}) return GetLocalizedString(kWeekend);
  std::vector<std::string> names;
  for (int weekday : weekdays) names.push_back(GetWeekDayText(weekday));
  return JoinDays(names);
}

// Callers can pass both day values without looking at the type: weekday counts only for the two
// weekly types and day_of_month only for the monthly one. A type without a case here gives an
// empty string.
std::string GetDetailText(kRecurringType type, int weekday, int day_of_month) {
  switch (type) {
    case kRecurringTypeDay:
      return GetLocalizedString(kDailyDetail);
    case kRecurringTypeWorkday:
      return GetLocalizedString(kWorkdayDetail);
    case kRecurringTypeWeek:
      return FormatString(kWeeklyDetail).Arg("content", GetFullWeakdayText(weekday)).Str();
    case kRecurringTypeTwoWeeks:
      return FormatString(kFortnightlyDetail).Arg("content", GetFullWeakdayText(weekday)).Str();
    case kRecurringTypeMonth:
      return FormatString(kMonthlyDetail).Arg("day", std::to_string(day_of_month)).Str();
    case kRecurringTypeCustom:
      return GetLocalizedString(kCustom);
    default:
      return "";
  }
}

std::string DescribeDays(const RecurringTimeParams& params, unsigned int step) {
  switch (GetRecurringLayout(params.type, params.frequency, params.month_type)) {
    case RecurringLayout::kDaily:
      return GetRecurringRepeatDayDesc(params, step);
    case RecurringLayout::kWeekly:
      return GetRecurringRepeatWeekDesc(params, step);
    case RecurringLayout::kMonthlyByDate:
      return GetRecurringRepeatMonthDateDesc(params, step);
    case RecurringLayout::kMonthlyByWeek:
      return GetRecurringRepeatMonthWeekDesc(params, step);
    default:
      return "";
  }
}

}  // namespace

std::string GetRecurringRepeatDesc(const Variant* rule) {
  if (!rule || !rule->IsMap()) {
    VELMO_LOG(Error) << "invalid params";
    return "";
  }
  const kRecurringType type = TypeOfRule(*rule);
  // Only a custom rule brings its own step; for a built-in type it follows from the type, and
  // "recurring_step" is ignored.
  const unsigned int step =
      type == kRecurringTypeCustom ? rule->GetUint32("recurring_step") : GetRecurringBuildInTypeStep(type);
  VariantArray checked;
  GetRecurringCheckedList(rule, checked);
  // The begin time and time zone can stay at zero because the formatters reached from here work
  // from the checked list and the step alone.
  return GetRecurringRepeatDesc({type, /*begin_time=*/0, /*has_time_zone=*/false, /*time_zone_offset=*/0,
                                 FrequencyOfRule(*rule), MonthTypeOfRule(*rule), std::move(checked)},
                                step);
}

// The wrapper text is applied even if DescribeDays returns an empty string, so the result is not a
// test for an unknown layout.
std::string GetRecurringRepeatDesc(const RecurringTimeParams& params, unsigned int step) {
  const std::string text = FormatString(kFullDescription).Arg("desc", DescribeDays(params, step)).Str();
  VELMO_LOG(Trace) << "recurring repeat desc:" << text;
  return text;
}

std::string GetRecurringRepeatDayDesc(const RecurringTimeParams& params, unsigned int step) {
  return FormatStep(kDays, step);
}

std::string GetRecurringRepeatWeekDesc(const RecurringTimeParams& params, unsigned int step) {
  const VariantArray& checked = params.checked_list.AsArray();
  // The loop below reads indexes up to 6 without further checks, so the length has to be settled
  // first.
  if (checked.size() != kDaysInWeek) return "";
  std::vector<int> weekdays;
  for (int weekday : kDisplayOrder) {
    if (checked[weekday].AsBoolean()) weekdays.push_back(weekday);
  }
  // All seven days of every week is the same as daily, so the daily text is used. With step 2 the
  // seven names are listed instead, since the weeks in between are skipped.
  if (step == 1 && weekdays.size() == kDaysInWeek) return GetLocalizedString(kDays.every);
  return FormatStep(kWeeksOnDays, step, ListWeekdays(weekdays));
}

// Entry i stands for day i + 1, so checked entries 0 and 14 are written as days 1 and 15.
std::string GetRecurringRepeatMonthDateDesc(const RecurringTimeParams& params, unsigned int step) {
  const VariantArray& checked = params.checked_list.AsArray();
  if (checked.size() != kMaxDaysInMonth) return "";
  std::vector<std::string> days;
  for (unsigned int i = 0; i < checked.size(); ++i) {
    if (checked[i].AsBoolean()) days.push_back(FormatString(kDayOfMonth).Arg("number", i + 1).Str());
  }
  return FormatStep(kMonthsOnDays, step, JoinDays(days));
}

std::string GetRecurringRepeatMonthWeekDesc(const RecurringTimeParams& params, unsigned int step) {
  const VariantArray& checked = params.checked_list.AsArray();
  if (checked.size() != kMonthWeekListSize) return "";
  // For this layout the list holds two numbers instead of flags: the week of the month, then the
  // weekday. {2, 1} puts 2 into the week text and appends the full name for weekday 1.
  const std::string week = FormatString(kWeekOfMonth).Arg("seq", checked[0].AsUint32()).Str();
  return FormatStep(kMonthsOnDays, step, week + GetFullWeakdayText(checked[1].AsInt32()));
}

// Names only the interval, without any checked days, so it can be used before days are known.
std::string GetRecurringFrequencyDesc(kRecurringCustomFrequency frequency, unsigned int step) {
  switch (frequency) {
    case kRecurringCustomFrequencyDay:
      return FormatStep(kDays, step);
    case kRecurringCustomFrequencyWeek:
      return FormatStep(kWeeks, step);
    case kRecurringCustomFrequencyMonth:
      return FormatStep(kMonths, step);
  }
  return "";
}

std::string GetRecurringDetailTextWithDays(kRecurringType type, int64_t days) {
  // One index serves both meanings, as weekdays count from 0 and days of the month from 1. Index 3
  // is Wednesday for a weekly type and day 4 for a monthly one.
  const int first = GetFirstRecurringDayIndex(days);
  return GetDetailText(type, first, first + 1);
}

std::string GetRecurringDetailTextWithBeginTime(const RecurringTimeParams& params) {
  // Has to be answered here, because GetDetailText has no text for this type.
  if (params.type == kRecurringTypeNone) return GetLocalizedString(kNoRecurrence);
  const std::tm begin = GetBeginTime(params);
  return GetDetailText(params.type, begin.tm_wday, begin.tm_mday);
}

// Only weekly, fortnightly and monthly types name a day. For the rest the day stays empty and so
// does the result, which avoids a sub-text with a blank in it.
std::string GetRecurringSubTextWithBeginTime(const RecurringTimeParams& params) {
  std::string day;
  if (params.type == kRecurringTypeWeek || params.type == kRecurringTypeTwoWeeks) {
    day = GetWeekDayText(GetBeginTime(params).tm_wday);
  } else if (params.type == kRecurringTypeMonth) {
    day = GetMonthDayText(GetBeginTime(params).tm_mday);
  }
  return day.empty() ? "" : FormatString(kSubText).Arg("content", day).Str();
}

// ---- Names of the options ----

std::string GetRecurringText(kRecurringType type) {
  // The "none" text is not part of kTypeNames, so it is picked before the table is indexed.
  return type == kRecurringTypeNone ? GetLocalizedString(kNoRecurrence) : NameOf(kTypeNames, type);
}

std::string GetRecurringFrequencyText(kRecurringCustomFrequency frequency) {
  return NameOf(kFrequencyNames, frequency);
}

std::string GetRecurringCustomMonthTypeText(kRecurringCustomMonthType month_type) {
  return NameOf(kMonthTypeNames, month_type);
}

std::string GetUntilText(kUntilType type) { return NameOf(kUntilNames, type); }

}  // namespace velmo_common::utils
