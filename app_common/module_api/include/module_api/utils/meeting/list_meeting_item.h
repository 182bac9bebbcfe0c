#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/meeting_info.h"

// The lighter forms of a meeting item. Null writes nothing and answers false.
namespace velmo_common::utils {

// An entry of the user's meeting list, its documents included.
VELMO_EXPORT bool MakeListMeetingItem(const velmosdk::MeetingListItemInfo* info, Variant& item);
VELMO_EXPORT void MakeMeetingListItemDocsSummary(const velmosdk::MeetingListItemInfo* info, Variant& item);

// What it takes to schedule a past meeting again.
VELMO_EXPORT bool MakeHistoryScheduleItem(const velmosdk::HistoryMeetingScheduleInfo* info, Variant& item);

}  // namespace velmo_common::utils
