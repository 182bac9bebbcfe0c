#pragma once

#include "framework/models/ids.h"

namespace models::live_streaming {

enum Call : int {
  kIsLive = 0,  // -> bool
};

enum Event : int {
  kLiveStateChanged = 9,  // not read
};

constexpr Id ModelOf(Call) { return kLiveStreaming; }
constexpr Id ModelOf(Event) { return kLiveStreaming; }

}  // namespace models::live_streaming
