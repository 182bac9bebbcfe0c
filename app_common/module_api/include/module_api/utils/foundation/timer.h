#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "base/location.h"

namespace velmo_common::utils::timer {

// Runs a task on the main looper, once or again and again. Destroying it cancels the task, also inside the task itself.
class VelTimer {
 public:
  virtual ~VelTimer() = default;
  virtual void Start(int64_t delay_ms, bool repeat) = 0;  // restarts a timer that runs
  virtual void Stop() = 0;
};

std::unique_ptr<VelTimer> CreateTimer(std::function<void()> task, base::Location location);  // not running yet
// A one-shot timer that runs already. Keep it for as long as the task may still come.
std::unique_ptr<VelTimer> Post(std::function<void()> task, int64_t delay_ms, base::Location location);

}  // namespace velmo_common::utils::timer
