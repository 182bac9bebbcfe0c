#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/meeting_info.h"

// Converts the SDK's meeting list and history entries into maps. Optional keys that `info` has no data for keep their
// existing values. If `info` is null, these functions write nothing, and those with a result return false.
namespace velmo_common::utils {

// Writes an entry of the user's meeting list into `item`, including its document summary.
VELMO_EXPORT bool MakeListMeetingItem(const velmosdk::MeetingListItemInfo* info, Variant& item);

// Writes only the "docs_summary", and only if the meeting has documents.
VELMO_EXPORT void MakeMeetingListItemDocsSummary(const velmosdk::MeetingListItemInfo* info, Variant& item);

// Writes into `item` the settings needed to schedule a past meeting again.
VELMO_EXPORT bool MakeHistoryScheduleItem(const velmosdk::HistoryMeetingScheduleInfo* info, Variant& item);

}  // namespace velmo_common::utils
