#pragma once

#include "framework/models/ids.h"

namespace models::after_meeting {

enum Call : int {
  kIsSummaryEnabled = 3,  // -> bool; false = unknown
};

constexpr Id ModelOf(Call) { return kAfterMeeting; }

}  // namespace models::after_meeting
