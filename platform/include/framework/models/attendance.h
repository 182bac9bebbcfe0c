#pragma once

#include "framework/models/ids.h"

namespace models::attendance {

enum Call : int {
  kGetAttendanceSeconds = 0,  // -> int64
};

enum Event : int {
  kAttendanceSecondsChanged = 3,  // uint64
  kAttendeeCountUpdated = 12,     // not read
};

constexpr Id ModelOf(Call) { return kAttendance; }
constexpr Id ModelOf(Event) { return kAttendance; }

}  // namespace models::attendance
