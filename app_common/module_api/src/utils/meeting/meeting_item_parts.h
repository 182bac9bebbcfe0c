#pragma once

#include <cstdint>
#include <vector>

#include "module_api/utils/foundation/variant.h"
#include "velmosdk/meeting_info.h"

// Building blocks shared by the full, list and history meeting items. Other modules read these maps, so the width and
// signedness of each number, and whether a key is present, must not change.
namespace velmo_common::utils {

constexpr int32_t kSwitchedOn = 2;       // Means "on" in SDK settings that have more than two states.
constexpr int32_t kInternalMeeting = 1;  // A "media_set_type" value.

// Copies `members` into `item`, overwriting existing keys.
void SetMembers(Variant& item, VariantMap members);

template <class Element, class MakeElement>
Variant MakeArray(const std::vector<Element>& list, MakeElement make) {
  Variant array(VariantType::kArray);
  for (const Element& element : list) array.Add(make(element));
  return array;
}

// ---- Top-level members of an item ----

VariantMap MakeMeetingItemBase(const velmosdk::MeetingBaseInfo& info);
VariantMap MakeAutoRememberPassword(const velmosdk::MeetingItemInfo& info);

// ---- Nested maps ----

VariantMap MakePerson(const velmosdk::MeetingPersonInfo& person);
VariantMap MakeItMeetingRoom(const velmosdk::ItMeetingRoomInfo& room);

// Omits "version" and "until_date".
VariantMap MakeRecurringRule(const velmosdk::MeetingRecurringRule& rule);

VariantMap MakeScheduleSourceMap(const velmosdk::MeetingScheduleSource& source);
VariantMap MakeMultiDeviceJoinMap(const velmosdk::MultiDeviceJoinSetting& join);
VariantMap MakeActivityInfo(const velmosdk::MeetingActivityInfo& activity);

}  // namespace velmo_common::utils
