#pragma once

#include <string>
#include <vector>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/meeting_info.h"

// Builds display strings from a meeting's data. Main thread only.
namespace velmo_common::utils {

// Returns the creator's current nickname, falling back to the one stored in the item. Returns an empty string if
// `meeting_item` is null.
VELMO_EXPORT std::string GetMeetingCreatorRealtimeNickName(const Variant* meeting_item);

// Returns the message for a user who is no longer the host. `data` is {reason: int32, new_host_nickname: string} and
// may be null. Returns an empty string unless the reason is 1 or 2.
VELMO_EXPORT std::string GetHostRevokeWording(const Variant* data);

// Returns instructions for joining from a room system, as {mra: string, mra_ics: string}. "mra_ics" is the version for
// a calendar entry. Returns null if `entries` is empty.
VELMO_EXPORT Variant MakeRoomAccessText(const std::vector<velmosdk::RoomAccessEntry>& entries);

// Returns the localized name of a location, or an empty string if `code` is unknown.
VELMO_EXPORT std::string GetRoomAccessLocationText(const std::string& code);

// These get and set the font sizes of the meeting list, which apply to the whole process.
VELMO_EXPORT unsigned int GetMeetingListDefaultSubjectFontSize();
VELMO_EXPORT unsigned int GetMeetingListDefaultExceptSubjectOtherFontSize();
VELMO_EXPORT void SetMeetingListFontSize(unsigned int subject_size, unsigned int other_size);

}  // namespace velmo_common::utils
