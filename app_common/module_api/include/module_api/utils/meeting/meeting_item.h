#pragma once

#include <set>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/meeting_info.h"

// Converts the SDK's meeting details into a meeting item, the map that the client's modules pass to each other.
namespace velmo_common::utils {

// Writes all details of a meeting into `item`. Optional keys that the meeting has no data for keep their existing
// values. Returns false if `info` is null. If `info` reports conflicting meetings, writes only "meeting_conflict_info"
// and returns false.
//
// Most keys are named after the fields of `info`. "formatted_meeting_code" and "formatted_meeting_url" are ready for
// display, and respect the meeting's masking flags.
VELMO_EXPORT bool MakeMeetingItem(const velmosdk::MeetingItemInfo* info, Variant& item);

// Formats a meeting item for the log. Omits passwords, other secrets, URL queries and any keys in `others`.
VELMO_EXPORT std::string MeetingItemForLog(const Variant& item, std::set<std::string> others = {});

}  // namespace velmo_common::utils
