#pragma once

#include <set>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/meeting_info.h"

namespace velmo_common::utils {

// Writes one meeting in full: the map in which it travels between the client's modules. Keys that the meeting has no
// data for are left as `item` holds them. False for null, and for a notice of conflicting meetings: `item` gains only
// "meeting_conflict_info" then.
//
// Most keys are the names of the fields of `info`. "formatted_meeting_code" and "formatted_meeting_url" are ready to be
// shown, without what the meeting hides.
VELMO_EXPORT bool MakeMeetingItem(const velmosdk::MeetingItemInfo* info, Variant& item);

// A meeting for the log: without the secrets that would let a reader of the log in, and without the keys in `others`.
VELMO_EXPORT std::string MeetingItemForLog(const Variant& item, std::set<std::string> others = {});

}  // namespace velmo_common::utils
