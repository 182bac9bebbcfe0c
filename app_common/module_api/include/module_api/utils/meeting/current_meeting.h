#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo::InMeeting {
enum MeetingMode : int32_t { kMeetingModeNone = 0, kMeetingModeScreenShare = 1 };
}

// The meeting that the user is in. Main looper.
namespace velmo_common::utils {

VELMO_EXPORT Variant GetCurrentMeetingItem();           // outside a meeting an empty map
VELMO_EXPORT std::string GetCurrentMeetingCode();       // empty outside a meeting
VELMO_EXPORT unsigned int GetCurrentMeetingCodeMask();  // which of its data are hidden: see meeting_type.h

VELMO_EXPORT bool GetMeetingId(uint64_t& id);  // false outside a meeting; `id` is untouched then
VELMO_EXPORT uint64_t GetMeetingIdOrZero(bool log_when_absent);
VELMO_EXPORT bool GetStrMeetingId(std::string& id);  // in decimal; as GetMeetingId
namespace breakoutroom {
VELMO_EXPORT bool GetCurrentMeetingId(uint64_t& id);  // the same
}
VELMO_EXPORT std::string GetMsMeetingId();   // the item's "ms_meeting_id"; empty outside a meeting
VELMO_EXPORT std::string GetSubMeetingId();  // the item's "current_period_id"; empty outside a meeting

VELMO_EXPORT int GetCurrentMeetingType();  // the item's "media_set_type"; -1 outside a meeting
VELMO_EXPORT velmo::InMeeting::MeetingMode GetMeetingMode();

VELMO_EXPORT bool IsInSameMeeting(const std::string& meeting_code);  // digits alone, as in the item
VELMO_EXPORT bool IsInSameMeeting(const Variant* meeting_item);      // which must be given

// ---- Questions about it; false outside a meeting ----

VELMO_EXPORT bool IsInInternalMeeting();  // for members of one organization
VELMO_EXPORT bool IsMeetingAnonymous();
VELMO_EXPORT bool IsMeetingOpenIppbx();  // open to the IP telephone exchange
VELMO_EXPORT bool IsMeetingRemarkSwitchOn();
VELMO_EXPORT bool IsMeetingViewShown();
VELMO_EXPORT bool IsWaitingRoom();     // the local user waits to be let in
VELMO_EXPORT bool IsJoinFromScheme();  // the join names no source: also true outside a meeting

// Whether a meeting was dissolved because it was recycled; its custom data tell.
VELMO_EXPORT bool IsMeetingDissolveByRecycle(const std::string& custom_data);

// ---- Abilities: what the server lets this meeting do ----

// Whether it is on; `def` where the meeting doesn't decide.
VELMO_EXPORT bool EnableMeetingSettingAbility(const std::string& key, bool def);
// The ability's state, 1: on. A negative one, also of `def`, keeps its sign: -1 has all bits set.
VELMO_EXPORT uint64_t GetMeetingAbilityState(const std::string& key, int def);
// The same from an "ability_map".
VELMO_EXPORT uint64_t GetMeetingAbility(const Variant* ability_map, const std::string& key, int def);
VELMO_EXPORT int GetDocAbilityAtMeetingItem(const Variant& meeting_item);  // 0: no documents

VELMO_EXPORT bool GetAbilityMeetingInvitedMemberOnlyEnable();  // a meeting may be for invited members alone
VELMO_EXPORT bool GetJoinLimitSettingItemVisiable();           // who may join is a setting of its own
VELMO_EXPORT unsigned int GetFrequencyPushCacheTime();         // ms

}  // namespace velmo_common::utils
