#pragma once

#include "framework/models/ids.h"

namespace models::in_meeting_alarm {

enum Call : int {
  kGetCurrentAlarm = 0,          // -> null = no alarm, or {id, category, stay_duration, animation_type,
                                 // meeting_info_type, btn_type: int32, title, btn_title, btn_tips, btn_data: string}
  kAnimatedAlarmHandedOver = 1,  // int32: alarm id
  kAlarmShown = 2,               // int32: alarm id -> the call's bool; true = the library reports the exposure
  kIsAlarmShowing = 3,           // -> bool
};

enum Event : int {
  kAlarmUpdated = 0,  // not read
};

constexpr Id ModelOf(Call) { return kInMeetingAlarm; }
constexpr Id ModelOf(Event) { return kInMeetingAlarm; }

}  // namespace models::in_meeting_alarm
