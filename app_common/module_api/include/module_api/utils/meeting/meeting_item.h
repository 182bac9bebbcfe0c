#pragma once

#include "framework/value.h"
#include "velmosdk/meeting_info.h"

namespace velmo_common::utils {

// Writes one meeting in full: the map in which it travels between the client's modules. Keys that the meeting has no
// data for are left as `item` holds them. False for null, and for a notice of conflicting meetings: `item` gains only
// "meeting_conflict_info" then.
bool MakeMeetingItem(const velmosdk::MeetingItemInfo* info, base::variant::Variant& item);

}  // namespace velmo_common::utils
