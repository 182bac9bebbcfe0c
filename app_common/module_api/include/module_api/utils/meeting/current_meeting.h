#pragma once

#include <cstdint>
#include <string>

#include "module_api/utils/foundation/variant.h"

namespace velmo::InMeeting {
enum MeetingMode : int32_t { kMeetingModeNone = 0, kMeetingModeScreenShare = 1 };
}

// The meeting that the user is in. Main looper.
namespace velmo_common::utils {

Variant GetCurrentMeetingItem();           // outside a meeting an empty map
std::string GetCurrentMeetingCode();       // empty outside a meeting
unsigned int GetCurrentMeetingCodeMask();  // which of its data are hidden: see meeting_type.h

bool GetMeetingId(uint64_t& id);  // false outside a meeting; `id` is untouched then
uint64_t GetMeetingIdOrZero(bool log_when_absent);
bool GetStrMeetingId(std::string& id);  // in decimal; as GetMeetingId
namespace breakoutroom {
bool GetCurrentMeetingId(uint64_t& id);  // the same
}
std::string GetMsMeetingId();   // the item's "ms_meeting_id"; empty outside a meeting
std::string GetSubMeetingId();  // the item's "current_period_id"; empty outside a meeting

int GetCurrentMeetingType();  // the item's "media_set_type"; -1 outside a meeting
velmo::InMeeting::MeetingMode GetMeetingMode();

bool IsInSameMeeting(const std::string& meeting_code);  // digits alone, as in the item
bool IsInSameMeeting(const Variant* meeting_item);      // which must be given

// ---- Questions about it; false outside a meeting ----

bool IsInInternalMeeting();  // for members of one organization
bool IsMeetingAnonymous();
bool IsMeetingOpenIppbx();  // open to the IP telephone exchange
bool IsMeetingRemarkSwitchOn();
bool IsMeetingViewShown();
bool IsWaitingRoom();     // the local user waits to be let in
bool IsJoinFromScheme();  // the join names no source: also true outside a meeting

// Whether a meeting was dissolved because it was recycled; its custom data tell.
bool IsMeetingDissolveByRecycle(const std::string& custom_data);

// ---- Abilities: what the server lets this meeting do ----

// Whether it is on; `def` where the meeting doesn't decide.
bool EnableMeetingSettingAbility(const std::string& key, bool def);
// The ability's state, 1: on. A negative one, also of `def`, keeps its sign: -1 has all bits set.
uint64_t GetMeetingAbilityState(const std::string& key, int def);
// The same from an "ability_map".
uint64_t GetMeetingAbility(const Variant* ability_map, const std::string& key, int def);
int GetDocAbilityAtMeetingItem(const Variant& meeting_item);  // 0: no documents

bool GetAbilityMeetingInvitedMemberOnlyEnable();  // a meeting may be for invited members alone
bool GetJoinLimitSettingItemVisiable();           // who may join is a setting of its own
unsigned int GetFrequencyPushCacheTime();         // ms

}  // namespace velmo_common::utils
