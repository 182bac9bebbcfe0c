#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/meeting/current_meeting.h"
#include "velmosdk/types.h"

// Queries the meeting's breakout rooms and takes the local user out of one. A query returns false, 0 or an empty string
// if the value is unavailable. Main thread only.
namespace velmo_common::utils::breakoutroom {

// ---- State ----

// Replaces `*settings`. Returns false if there are no settings.
VELMO_EXPORT bool GetBreakoutRoomSettings(Variant* settings);

VELMO_EXPORT bool IsBreakoutRoomStarted();

// Counts the users in the main meeting and in all breakout rooms.
VELMO_EXPORT unsigned int GetAllInMeetingUserCount();

// Counts only the users in breakout rooms.
VELMO_EXPORT unsigned int GetBreakoutRoomUserOnlineCount();

// Returns whether the local user is in a breakout room.
VELMO_EXPORT bool IsInBreakoutRoomMeeting();

// Returns false and leaves `id` unchanged outside a breakout room.
VELMO_EXPORT bool GetCurrentBreakoutRoomId(uint64_t& id);

VELMO_EXPORT uint64_t GetCurrentBreakoutMainAVRoomId();
VELMO_EXPORT std::string GetCurrentBreakoutRoomName();

// These work both in the main meeting and in a breakout room.
VELMO_EXPORT std::string GetMainMeetingCode();
VELMO_EXPORT uint64_t GetMainMeetingId();

// ---- Hosts ----

// Returns whether the server lets co-hosts or the meeting's creator create breakout rooms.
VELMO_EXPORT bool IsCoHostCreateBreakoutRoom();

// Returns whether breakout rooms are available and the local user has a role that the server allows to manage them.
VELMO_EXPORT bool IsSelfBreakoutRoomHost();

// Returns whether `member`, an entry in the list of users who are not assigned to a room, is a host who should be left
// out of that list. This can only be true if IsSelfBreakoutRoomHost() is true and the rooms have not started.
VELMO_EXPORT bool UnassignedMemberIsHost(const Variant& member);

// ---- Leaving ----

// Returns to the main meeting and, with `ask_device_sync`, asks the user's other devices to return too. `debug_reason`
// is only logged. Returns false outside a breakout room, or if the switch is refused.
//
// While the rooms are running, a breakout-room host is moved to the unassigned list instead, unless `force` is set. If
// IsCoHostCreateBreakoutRoom() is true, this applies only to the meeting's host.
VELMO_EXPORT bool SwitchToMainMeeting(const std::string& debug_reason, bool force, bool ask_device_sync);

// Call when leaving the meeting. Moves the local user to the unassigned list if they are a breakout-room host and in a
// breakout room. Returns whether that request was sent.
VELMO_EXPORT bool LeaveMeetingCleanHostInfo(bool is_multi_all_leave);

// Asks the user's other devices to follow this one. Pass 0 for no particular room.
VELMO_EXPORT bool MultilDeviceAskForSync(velmosdkdef::BreakoutRoomMultilDeviceSyncType type, uint64_t breakout_room_id);

}  // namespace velmo_common::utils::breakoutroom
