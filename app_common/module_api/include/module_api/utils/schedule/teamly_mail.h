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

// Returns a mask with one bit set, from bit 0 for Sunday to bit 6 for Saturday. An invalid weekday counts as Sunday.
VELMO_EXPORT int64_t GetTeamlyMailDayOfWeek(velmo::Premeeting::Weekday weekday);

// Returns a mask with bit `day` - 1 set, or 0 if `day` is not between 1 and 31.
VELMO_EXPORT int64_t GetTeamlyMailDayOfMonth(int64_t day);

// Returns [week, weekday] for a stored rule that is monthly by week, and [mask of days] for other custom rules. Returns
// an empty vector if `rule` is not a map.
VELMO_EXPORT std::vector<int64_t> GetCustomRepeatInfo(const Variant* rule);

}  // namespace velmo_common::utils
