#pragma once

#include <string>
#include <vector>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/meeting_info.h"

// Texts that are made of a meeting's data. Main looper.
namespace velmo_common::utils {

// The creator's nickname of today, else the one that the item keeps. The item must be given.
VELMO_EXPORT std::string GetMeetingCreatorRealtimeNickName(const Variant* meeting_item);
// Tells the former host: {reason: int32, new_host_nickname: text}, which must be given. Empty for other reasons.
VELMO_EXPORT std::string GetHostRevokeWording(const Variant* data);

// How room systems reach the meeting: {mra: text, mra_ics: the same for a calendar entry}; null without entries.
VELMO_EXPORT Variant MakeRoomAccessText(const std::vector<velmosdk::RoomAccessEntry>& entries);
VELMO_EXPORT std::string GetRoomAccessLocationText(const std::string& code);  // empty for an unknown location

// Font sizes of the meeting list, for the whole process.
VELMO_EXPORT unsigned int GetMeetingListDefaultSubjectFontSize();
VELMO_EXPORT unsigned int GetMeetingListDefaultExceptSubjectOtherFontSize();
VELMO_EXPORT void SetMeetingListFontSize(unsigned int subject_size, unsigned int other_size);

}  // namespace velmo_common::utils
