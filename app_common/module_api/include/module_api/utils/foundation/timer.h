#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "base/location.h"
#include "module_api/export.h"

namespace velmo_common::utils::timer {

// Runs a task on the main thread, once or repeatedly. Destroying the timer cancels the task. The task may destroy its
// own timer.
class VELMO_EXPORT VelTimer {
 public:
  virtual ~VelTimer() = default;

  // Restarts the timer if it is already running.
  virtual void Start(int64_t delay_ms, bool repeat) = 0;

  virtual void Stop() = 0;
};

// Returns a timer that has not been started.
VELMO_EXPORT std::unique_ptr<VelTimer> CreateTimer(std::function<void()> task, base::Location location);

// Returns a running one-shot timer. The caller must keep it until the task has run.
[[nodiscard]] VELMO_EXPORT std::unique_ptr<VelTimer> Post(std::function<void()> task, int64_t delay_ms,
                                                          base::Location location);

}  // namespace velmo_common::utils::timer
