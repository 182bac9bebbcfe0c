#pragma once

#include "framework/models/ids.h"

namespace models::time_type {

enum Call : int {
  kGetTimeType = 3,  // -> {current_time_type: uint32 (1 attendance time, 2 limit; absent = 1)}
  kSetTimeType = 4,  // uint32
};

enum Event : int {
  kTimeTypeChanged = 472354245,  // not read; sent only when kSetTimeType changed the type
  kTimeMenuClosed = 808186871,   // not read
};

constexpr Id ModelOf(Call) { return kTimeType; }
constexpr Id ModelOf(Event) { return kTimeType; }

}  // namespace models::time_type
