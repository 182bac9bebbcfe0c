#include "utils/foundation/preferences_scheduler.h"

#include <utility>

namespace velmo_common::utils {

using base::threading::LooperThread;

uint64_t Scheduler::NextTaskId() { return next_id_++; }

void Scheduler::Schedule(uint64_t id, std::function<void()> task, int64_t delay_ms) {
  auto timer = std::make_shared<Timer>();
  auto run = [this, id, task = std::move(task), self = std::weak_ptr<Timer>(timer)] {
    // Keeps the timer alive until this callback returns, even if the task is canceled or replaced meanwhile.
    const auto own = self.lock();
    if (!own) return;
    task();
    {
      std::lock_guard guard(lock_);
      const auto found = timers_.find(id);
      if (found != timers_.end() && found->second == own) timers_.erase(found);
    }
    LooperThread::FileLooper()->PostTask([own] {}, BASE_HERE);
  };
  *timer = base::threading::CreateTimer(LooperThread::FileLooper(), std::move(run), BASE_HERE);

  std::shared_ptr<Timer> replaced = timer;  // Destroyed after unlocking, because its task may own a store.
  std::lock_guard guard(lock_);
  timers_[id].swap(replaced);
  (*timer)->Start(delay_ms, /*repeat=*/false);
}

void Scheduler::Cancel(uint64_t id) {
  std::shared_ptr<Timer> cancelled;  // Destroyed after unlocking, because its task may own a store.
  std::lock_guard guard(lock_);
  const auto found = timers_.find(id);
  if (found == timers_.end()) return;
  cancelled = std::move(found->second);
  timers_.erase(found);
}

}  // namespace velmo_common::utils
