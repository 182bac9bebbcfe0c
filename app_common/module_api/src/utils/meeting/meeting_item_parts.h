#pragma once

#include <cstdint>
#include <vector>

#include "module_api/utils/foundation/variant.h"
#include "velmosdk/meeting_info.h"

// What the forms of a meeting item have in common. Other modules read these maps: the width and sign of a number, and
// whether a key is there at all, are part of the record.
namespace velmo_common::utils {

constexpr int32_t kSwitchedOn = 2;       // of the platform's settings that know more than on and off
constexpr int32_t kInternalMeeting = 1;  // media_set_type

void SetMembers(Variant& item, VariantMap members);  // each replaces what stood under its key

template <class Element, class MakeElement>
Variant MakeArray(const std::vector<Element>& list, MakeElement make) {
  Variant array(VariantType::kArray);
  for (const Element& element : list) array.Add(make(element));
  return array;
}

// ---- Members of the item itself ----

VariantMap MakeMeetingItemBase(const velmosdk::MeetingBaseInfo& info);
VariantMap MakeAutoRememberPassword(const velmosdk::MeetingItemInfo& info);

// ---- Maps inside it ----

VariantMap MakePerson(const velmosdk::MeetingPersonInfo& person);
VariantMap MakeItMeetingRoom(const velmosdk::ItMeetingRoomInfo& room);
VariantMap MakeRecurringRule(const velmosdk::MeetingRecurringRule& rule);  // without "version" and "until_date"
VariantMap MakeScheduleSourceMap(const velmosdk::MeetingScheduleSource& source);
VariantMap MakeMultiDeviceJoinMap(const velmosdk::MultiDeviceJoinSetting& join);
VariantMap MakeActivityInfo(const velmosdk::MeetingActivityInfo& activity);

}  // namespace velmo_common::utils
