#include "utils/foundation/preferences_scheduler.h"

#include <utility>

namespace velmo_common::utils {

using base::threading::LooperThread;

uint64_t Scheduler::NextTaskId() { return next_id_++; }

void Scheduler::Schedule(uint64_t id, std::function<void()> task, int64_t delay_ms) {
  auto timer = std::make_shared<Timer>();
  auto run = [this, id, task = std::move(task), self = timer.get()] {
    task();
    // The timer is still in its callback, and goes with a later task of the looper.
    if (auto done = Take(id, self)) LooperThread::FileLooper()->PostTask([done] {}, BASE_HERE);
  };
  *timer = base::threading::CreateTimer(LooperThread::FileLooper(), std::move(run), BASE_HERE);

  std::shared_ptr<Timer> earlier = timer;  // destroyed outside the lock: its task may hold a store
  std::lock_guard guard(lock_);
  timers_[id].swap(earlier);
  (*timer)->Start(delay_ms, false);
}

void Scheduler::Cancel(uint64_t id) { Take(id, nullptr); }

std::shared_ptr<Scheduler::Timer> Scheduler::Take(uint64_t id, const Timer* timer) {
  std::lock_guard guard(lock_);
  const auto found = timers_.find(id);
  if (found == timers_.end() || (timer && found->second.get() != timer)) return nullptr;
  auto taken = std::move(found->second);
  timers_.erase(found);
  return taken;
}

}  // namespace velmo_common::utils
