#pragma once

#include "framework/models/ids.h"

namespace models::meeting_mode {

enum Call : int {
  kGetMode = 0,   // -> int32 (1 = screen share)
  kShowText = 4,  // {content: string}
};

enum Event : int {
  kModeChanged = 0,  // uint32
};

constexpr Id ModelOf(Call) { return kMeetingMode; }
constexpr Id ModelOf(Event) { return kMeetingMode; }

}  // namespace models::meeting_mode
