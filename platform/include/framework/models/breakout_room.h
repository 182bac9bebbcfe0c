#pragma once

#include "framework/models/ids.h"

namespace models::breakout_room {

enum Call : int {
  // {bo-function: int32, bo-param: any} -> written into the parameter: bo-result
  //
  //   bo-function                 bo-param                              bo-result
  //   1 settings                                                        any map
  //   2 own role                                                        {self_role_type: int32, is_creator: bool}
  //   3 a room                    {breakout_room_id: uint64}            {main_av_room_id: uint64,
  //                                                                      breakout_room_name: string}
  //   4 state                                                           {started: bool}
  //   5 move self to unassigned   {to_main, is_multi_all_leave: bool}
  //   6 online count                                                    {user_online_count: uint32}
  //   7 user count                                                      {user_count: uint32}
  kRequest = 3,

  kAskDeviceSync = 9,  // {type: int32, breakout_room_id: uint64 (optional)} -> the call's bool
};

enum Event : int {
  kStateChanged = 2,  // not read
};

constexpr Id ModelOf(Call) { return kBreakoutRoom; }
constexpr Id ModelOf(Event) { return kBreakoutRoom; }

}  // namespace models::breakout_room
