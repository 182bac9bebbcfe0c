#pragma once

#include "framework/models/ids.h"

namespace models::time_zone_names {

enum Call : int {
  kIanaToWindows = 2,  // {iana_time_zone: string} -> {win_time_zone: string}; false = unknown
};

constexpr Id ModelOf(Call) { return kTimeZoneNames; }

}  // namespace models::time_zone_names
