#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <unordered_map>

#include "base/threading.h"
#include "base/zkv.h"

namespace velmo_common::utils {

// Runs the deferred work of all stores on the file thread. Thread-safe.
class Scheduler : public base::zkv::Scheduler {
 public:
  uint64_t NextTaskId() override;

  // Replaces any pending task with the same id.
  void Schedule(uint64_t id, std::function<void()> task, int64_t delay_ms) override;

  void Cancel(uint64_t id) override;

 private:
  using Timer = std::unique_ptr<base::threading::Timer>;

  std::atomic<uint64_t> next_id_{1};
  std::mutex lock_;
  std::unordered_map<uint64_t, std::shared_ptr<Timer>> timers_;
};

}  // namespace velmo_common::utils
