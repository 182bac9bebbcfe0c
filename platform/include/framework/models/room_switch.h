#pragma once

#include "framework/models/ids.h"

namespace models::room_switch {

enum Call : int {
  kSwitchRoom = 0,   // {to_meeting_id: uint64, to_meeting_code, display_message: string, leave_reason, join_reason:
                     // int32, the meeting's further keys (optional)} -> the call's bool
  kIsSwitching = 1,  // -> bool
};

constexpr Id ModelOf(Call) { return kRoomSwitch; }

}  // namespace models::room_switch
