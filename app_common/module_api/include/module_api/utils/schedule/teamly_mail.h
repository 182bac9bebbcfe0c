#pragma once

#include <cstdint>
#include <vector>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/client_types.h"
#include "velmosdk/types.h"

// Converts a recurrence to the values that Teamly's mail calendar expects.
namespace velmo_common::utils {

VELMO_EXPORT velmosdk::kTeamlyRecurringType GetTeamlyMailRecurringType(velmosdk::kRecurringType type);

// Returns the bit of `weekday`. An invalid weekday counts as Sunday.
VELMO_EXPORT int64_t GetTeamlyMailDayOfWeek(velmo::Premeeting::Weekday weekday);

// Returns the bit of `day`, or 0 if it is not between 1 and 31.
VELMO_EXPORT int64_t GetTeamlyMailDayOfMonth(int64_t day);

// Returns [week, weekday] for a stored rule that is monthly by week, and [mask of days] for other custom rules. Returns
// an empty vector if `rule` is not a map.
VELMO_EXPORT std::vector<int64_t> GetCustomRepeatInfo(const Variant* rule);

}  // namespace velmo_common::utils
