#pragma once

#include "framework/models/ids.h"

namespace models::breakout_room {

enum Call : int {
  kRequest = 3,        // {bo-function: int32 (1 settings, 2 own role, 3 a room, 4 state, 5 move self to unassigned, 6
                       // online count, 7 user count), bo-param: any (3: {breakout_room_id: uint64}; 5: {to_main,
                       // is_multi_all_leave: bool}; else absent)} -> written into the parameter: bo-result: 1 any map,
                       // 2 {self_role_type: int32, is_creator: bool}, 3 {main_av_room_id: uint64,
                       // breakout_room_name: string}, 4 {started: bool}, 6 {user_online_count: uint32}, 7 {user_count:
                       // uint32}
  kAskDeviceSync = 9,  // {type: int32, breakout_room_id: uint64 (optional)} -> the call's bool
};

enum Event : int {
  kStateChanged = 2,  // not read
};

constexpr Id ModelOf(Call) { return kBreakoutRoom; }
constexpr Id ModelOf(Event) { return kBreakoutRoom; }

}  // namespace models::breakout_room
