#pragma once

#include <cstdint>
#include <functional>
#include <utility>

#include "base/threading.h"

// Runs `task` on the main thread after the delay of a round trip to the server.
inline void AfterServerReply(std::function<void()> task) {
  constexpr int64_t kRoundTripMs = 20;
  base::threading::LooperThread::MainLooper()->PostTask(std::move(task), BASE_HERE, kRoundTripMs);
}
