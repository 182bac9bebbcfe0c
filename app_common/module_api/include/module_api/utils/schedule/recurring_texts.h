#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/schedule/recurring_rule.h"

// Describes recurring meetings in the client's language. An empty string means that there is nothing to show.
namespace velmo_common::utils {

// Returns the full description of a stored rule, such as "Repeats every 2 weeks on Mon, Wed". Returns an empty string
// if `rule` is not a map. The rule's type must not be kRecurringTypeNone.
VELMO_EXPORT std::string GetRecurringRepeatDesc(const Variant* rule);

// Returns the full description of a rule that repeats every `step` days, weeks or months. The days of a weekly or
// monthly rule come from `params.checked_list`, even if its type is built in. Fill the list with
// GetRecurringCheckedList().
VELMO_EXPORT std::string GetRecurringRepeatDesc(const RecurringTimeParams& params, unsigned int step);

// Each of these returns the part of that description that is specific to one kind of rule. The text is empty if
// `params.checked_list` has the wrong length.
VELMO_EXPORT std::string GetRecurringRepeatDayDesc(const RecurringTimeParams& params, unsigned int step);
VELMO_EXPORT std::string GetRecurringRepeatWeekDesc(const RecurringTimeParams& params, unsigned int step);
VELMO_EXPORT std::string GetRecurringRepeatMonthDateDesc(const RecurringTimeParams& params, unsigned int step);
VELMO_EXPORT std::string GetRecurringRepeatMonthWeekDesc(const RecurringTimeParams& params, unsigned int step);

// Returns a text such as "Every 3 weeks".
VELMO_EXPORT std::string GetRecurringFrequencyDesc(velmosdk::kRecurringCustomFrequency frequency, unsigned int step);

// These return a short text such as "Every Monday". The day comes from the mask or from the begin time.
VELMO_EXPORT std::string GetRecurringDetailTextWithDays(velmosdk::kRecurringType type, int64_t days);
VELMO_EXPORT std::string GetRecurringDetailTextWithBeginTime(const RecurringTimeParams& params);

// Returns just the day of a weekly, fortnightly or monthly rule, to show beside its name.
VELMO_EXPORT std::string GetRecurringSubTextWithBeginTime(const RecurringTimeParams& params);

// ---- Names of the options ----

VELMO_EXPORT std::string GetRecurringText(velmosdk::kRecurringType type);
VELMO_EXPORT std::string GetRecurringFrequencyText(velmosdk::kRecurringCustomFrequency frequency);
VELMO_EXPORT std::string GetRecurringCustomMonthTypeText(velmosdk::kRecurringCustomMonthType month_type);
VELMO_EXPORT std::string GetUntilText(velmosdk::kUntilType type);

}  // namespace velmo_common::utils
