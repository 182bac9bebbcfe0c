#pragma once

#include "framework/models/ids.h"

namespace models::time_zones {

enum Call : int {
  kGetCurrent = 3,   // -> {time_zone_offset: string (minutes, east of UTC)}
  kGetTimeZone = 8,  // string: time-zone id -> {simple_desc: string, offset: int64 (s, east of UTC)};
                     // null = unknown
};

constexpr Id ModelOf(Call) { return kTimeZones; }

}  // namespace models::time_zones
