/*
 * Runs posted tasks and timers in order of due time. PostTask() and StartTimer() both end in
 * Add(), which files an entry in a queue and, in real time, starts that queue's thread on first
 * use. RunFirst() takes entries out and runs them, called by Serve() on those threads and by
 * Step() and RunFor() on the caller's. One mutex guards the queues, the counters and `open_`; it
 * is released while a task runs, so tasks can call back in. After Close(), Add() drops new entries
 * until Open() is called.
 */
#include "base/scheduler.h"

#include <algorithm>
#include <chrono>
#include <vector>

#include "base/shutdown.h"
#include "testing/process_wide.h"
#include "util/clock.h"
#include "util/time.h"

namespace base::threading {
namespace {

constexpr uint64_t kLongestWaitMs = 60 * 60 * 1000;  // keeps wait_for() from overflowing
constexpr uint64_t kShortestPeriodMs = 1;            // a period of 0 would starve other tasks

thread_local Looper* current_looper = nullptr;  // the looper whose task this thread is running

uint64_t Now() { return util::time::GetTickTimestampMsec(); }

uint64_t NotNegative(int64_t ms) { return static_cast<uint64_t>(std::max<int64_t>(ms, 0)); }

}  // namespace

Scheduler& Scheduler::Get() { return *platform_test::Own<Scheduler>(); }

void Scheduler::TaskQueue::Execute(std::function<void()> task) { PostTask(std::move(task), Location(), 0); }

// Here and below, entries are declared before the lock guard so that they are destroyed after it. The destructor of an
// object that a task has captured may call the scheduler again.
void Scheduler::TaskQueue::PostTask(std::function<void()> task, const Location& from, int64_t delay_ms) {
  Entry entry{std::make_shared<const std::function<void()>>(std::move(task))};
  auto& scheduler = Get();
  std::lock_guard guard(scheduler.lock_);
  // Add() gets a copy, so if it drops the task because the scheduler is closed, `entry` still
  // holds a reference until the guard is gone.
  scheduler.Add(*this, entry, delay_ms);
}

Looper* Scheduler::CurrentLooper() {
  bool has_looper = current_looper && current_looper != &queues_[kBackground];
  return has_looper ? current_looper : &queues_[kMain];
}

uint64_t Scheduler::NewTimer() {
  std::lock_guard guard(lock_);
  return ++last_timer_;
}

void Scheduler::StartTimer(uint64_t timer, Looper* looper, Task task, int64_t delay_ms, bool repeat) {
  Entry entry{std::move(task), timer};
  if (repeat) entry.period_ms = std::max(NotNegative(delay_ms), kShortestPeriodMs);
  Entries::node_type replaced;
  std::lock_guard guard(lock_);
  replaced = TakeTimer(timer);
  Add(static_cast<TaskQueue&>(*looper), entry, delay_ms);
}

// Removes only a run that is still queued. RunFirst() takes an entry out before running it, so a
// run already in progress continues, and this does not wait for it.
void Scheduler::CancelTimer(uint64_t timer) {
  Entries::node_type cancelled;
  std::lock_guard guard(lock_);
  cancelled = TakeTimer(timer);
}

size_t Scheduler::RunningTimers() {
  std::lock_guard guard(lock_);
  size_t count = 0;
  for (const auto& queue : queues_) {
    count += std::count_if(queue.entries.begin(), queue.entries.end(), [](auto& entry) { return entry.second.timer; });
  }
  return count;
}

bool Scheduler::Step() {
  std::unique_lock lock(lock_);
  return RunFirst(NextQueue(), Now(), lock);
}

void Scheduler::RunFor(int64_t ms) {
  const uint64_t end = Now() + NotNegative(ms);
  std::unique_lock lock(lock_);
  if (util::time::IsTestTime()) {
    while (RunFirst(NextQueue(), end, lock)) continue;
    util::time::AdvanceClock(end);
    return;
  }
  for (;;) {
    // Due tasks run before the time check, so RunFor(0) still runs what is due now.
    if (RunFirst(queues_[kMain], Now(), lock)) continue;
    if (Now() >= end) return;
    Wait(queues_[kMain], end, lock);
  }
}

void Scheduler::Close() {
  std::vector<std::thread> threads;
  {
    // The lock must be free again before joining, because a thread needs it to return from
    // RunFirst() and see that `open_` is false.
    std::lock_guard guard(lock_);
    open_ = false;
    for (auto& queue : queues_) {
      queue.wake.notify_all();
      if (queue.thread.joinable()) threads.push_back(std::move(queue.thread));
    }
  }
  for (auto& thread : threads) {
    bool is_current_thread = thread.get_id() == std::this_thread::get_id();  // true if a task is exiting the process
    is_current_thread ? thread.detach() : thread.join();
  }
  std::array<Entries, kQueueCount> dropped;
  std::lock_guard guard(lock_);
  for (size_t i = 0; i < kQueueCount; ++i) dropped[i].swap(queues_[i].entries);
}

void Scheduler::Open() {
  std::lock_guard guard(lock_);
  open_ = true;
}

void Scheduler::Add(TaskQueue& queue, Entry entry, int64_t delay_ms) {
  if (!open_) return;
  queue.entries.emplace(std::pair(Now() + NotNegative(delay_ms), ++last_order_), std::move(entry));
  queue.wake.notify_one();
  if (&queue == &queues_[kMain] || util::time::IsTestTime() || queue.thread.joinable()) return;
  ShutDownAtExit();
  queue.thread = std::thread([this, &queue] { Serve(queue); });
}

Scheduler::Entries::node_type Scheduler::TakeTimer(uint64_t timer) {
  // Posted tasks carry the id 0, so a search for it would remove one of them.
  if (timer == 0) return {};
  for (auto& queue : queues_) {
    for (auto entry = queue.entries.begin(); entry != queue.entries.end(); ++entry) {
      if (entry->second.timer == timer) return queue.entries.extract(entry);
    }
  }
  return {};
}

Scheduler::TaskQueue& Scheduler::NextQueue() {
  if (!util::time::IsTestTime()) return queues_[kMain];
  return *std::min_element(queues_.begin(), queues_.end(), [](const TaskQueue& a, const TaskQueue& b) {
    // An empty queue sorts last. `last_order_` is shared by all queues, so tasks due at the same
    // time run in posting order even across queues.
    if (a.entries.empty() || b.entries.empty()) return !a.entries.empty();
    return a.entries.begin()->first < b.entries.begin()->first;
  });
}

// A repeating timer's next run is counted from the current time, not from the last due time. With
// a period of 30 ms, a run due at 100 but started at 145 is followed by one at 175, so missed runs
// do not pile up.
bool Scheduler::RunFirst(TaskQueue& queue, uint64_t until, std::unique_lock<std::mutex>& lock) {
  if (queue.entries.empty() || queue.entries.begin()->first.first > until) return false;
  if (util::time::IsTestTime()) util::time::AdvanceClock(queue.entries.begin()->first.first);
  Entry entry = queue.entries.begin()->second;
  queue.entries.erase(queue.entries.begin());
  // Reschedule a repeating timer before running it, so that the task can stop or restart its own timer.
  if (entry.period_ms) queue.entries.emplace(std::pair(Now() + entry.period_ms, ++last_order_), entry);

  lock.unlock();
  // A task may itself call RunFor() and run other tasks inside it, so the outer looper is restored
  // afterwards.
  Looper* outer = std::exchange(current_looper, &queue);
  (*entry.task)();
  entry.task.reset();
  current_looper = outer;
  lock.lock();
  return true;
}

// May return before anything is due, so callers loop and check the queue again.
void Scheduler::Wait(TaskQueue& queue, uint64_t until, std::unique_lock<std::mutex>& lock) {
  if (!queue.entries.empty()) until = std::min(until, queue.entries.begin()->first.first);
  uint64_t now = Now();
  if (until > now) queue.wake.wait_for(lock, std::chrono::milliseconds(std::min(until - now, kLongestWaitMs)));
}

void Scheduler::Serve(TaskQueue& queue) {
  std::unique_lock lock(lock_);
  while (open_) {
    if (!RunFirst(queue, Now(), lock)) Wait(queue, Now() + kLongestWaitMs, lock);
  }
}

}  // namespace base::threading
