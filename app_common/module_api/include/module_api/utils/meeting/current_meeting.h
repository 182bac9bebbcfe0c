#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo::InMeeting {
enum MeetingMode : int32_t { kMeetingModeNone = 0, kMeetingModeScreenShare = 1 };
}

// Queries the meeting that the user is currently in. Main thread only.
namespace velmo_common::utils {

// Returns the map that describes the meeting (see meeting_item.h). Outside a meeting, returns an empty map or null.
VELMO_EXPORT Variant GetCurrentMeetingItem();

// Returns the number that users enter to join, or an empty string outside a meeting.
VELMO_EXPORT std::string GetCurrentMeetingCode();

// Returns the flags that say whether the meeting hides its code and URL. See IsMeetingCodeMask() in meeting_type.h.
VELMO_EXPORT unsigned int GetCurrentMeetingCodeMask();

// Returns false and leaves `id` unchanged outside a meeting.
VELMO_EXPORT bool GetMeetingId(uint64_t& id);

VELMO_EXPORT uint64_t GetMeetingIdOrZero(bool log_when_absent);

// Like GetMeetingId(), but writes the id as a decimal string.
VELMO_EXPORT bool GetStrMeetingId(std::string& id);

namespace breakoutroom {

// Same as GetMeetingId().
VELMO_EXPORT bool GetCurrentMeetingId(uint64_t& id);

}  // namespace breakoutroom

// Returns the meeting item's "ms_meeting_id", or an empty string outside a meeting.
VELMO_EXPORT std::string GetMsMeetingId();

// Returns the id of the current occurrence of a recurring meeting ("current_period_id"), or an empty string outside a
// meeting.
VELMO_EXPORT std::string GetSubMeetingId();

// Returns the meeting item's "media_set_type", where 1 means an internal meeting, or -1 outside a meeting. For the
// velmosdk::kMeetingType, use inmeeting::GetCurrentMeetingType().
VELMO_EXPORT int GetCurrentMeetingType();

VELMO_EXPORT velmo::InMeeting::MeetingMode GetMeetingMode();

// Returns whether the current meeting has this code. `meeting_code` must not contain separators.
VELMO_EXPORT bool IsInSameMeeting(const std::string& meeting_code);

// Returns whether the current meeting has the item's "meeting_code". Returns false if `meeting_item` is null.
VELMO_EXPORT bool IsInSameMeeting(const Variant* meeting_item);

// ---- Properties of the meeting. These return false outside a meeting, unless noted. ----

// Returns whether the meeting is restricted to members of one organization.
VELMO_EXPORT bool IsInInternalMeeting();

VELMO_EXPORT bool IsMeetingAnonymous();

// Returns whether the meeting is open to the IP telephone exchange.
VELMO_EXPORT bool IsMeetingOpenIppbx();

VELMO_EXPORT bool IsMeetingViewShown();

// Can also return true outside a meeting.
VELMO_EXPORT bool IsMeetingRemarkSwitchOn();

// Returns whether the local user is in the waiting room.
VELMO_EXPORT bool IsWaitingRoom();

// Returns whether the user joined through a link. It assumes so whenever no other source of the join was recorded, and
// therefore also returns true outside a meeting.
VELMO_EXPORT bool IsJoinFromScheme();

// Returns whether `custom_data`, the Base64-encoded JSON that describes why a meeting was ended, gives the reason
// "recycled" ("sub_reason_code" is 1). Does not depend on the current meeting.
VELMO_EXPORT bool IsMeetingDissolveByRecycle(const std::string& custom_data);

// ---- Abilities: features that the server enables for each meeting ----

// Returns whether the ability is on, or `def` if the meeting does not set it.
VELMO_EXPORT bool EnableMeetingSettingAbility(const std::string& key, bool def);

// Returns the ability's state, where 1 means on, or `def` if the ability is missing. A negative value wraps around, so
// -1 becomes UINT64_MAX.
VELMO_EXPORT uint64_t GetMeetingAbilityState(const std::string& key, int def);

// Like GetMeetingAbilityState(), but looks `key` up in `ability_map`, which is {key: {ability_state}}. Returns `def` if
// `ability_map` is null.
VELMO_EXPORT uint64_t GetMeetingAbility(const Variant* ability_map, const std::string& key, int def);

// Returns the state of the meeting's document ability, or 0 if `meeting_item` does not contain it.
VELMO_EXPORT int GetDocAbilityAtMeetingItem(const Variant& meeting_item);

// ---- Settings for all meetings ----

// Returns whether a meeting may be restricted to invited members.
VELMO_EXPORT bool GetAbilityMeetingInvitedMemberOnlyEnable();

// Returns whether the restriction on who may join is shown as a separate setting.
VELMO_EXPORT bool GetJoinLimitSettingItemVisiable();

// Returns the server switch "frequency_cache_push_timing", in milliseconds. The default is 500.
VELMO_EXPORT unsigned int GetFrequencyPushCacheTime();

}  // namespace velmo_common::utils
