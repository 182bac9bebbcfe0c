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

void Scheduler::TaskLine::Execute(std::function<void()> task) { PostTask(std::move(task), Location(), 0); }

// Here and below, entries are declared before the lock guard so that they are destroyed after it. The destructor of an
// object that a task has captured may call the scheduler again.
void Scheduler::TaskLine::PostTask(std::function<void()> task, const Location& from, int64_t delay_ms) {
  Entry entry{std::make_shared<const std::function<void()>>(std::move(task))};
  auto& scheduler = Get();
  std::lock_guard guard(scheduler.lock_);
  scheduler.Add(*this, entry, delay_ms);
}

Looper* Scheduler::CurrentLooper() {
  bool has_one = current_looper && current_looper != &lines_[kBackground];
  return has_one ? current_looper : &lines_[kMain];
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
  Add(static_cast<TaskLine&>(*looper), entry, delay_ms);
}

void Scheduler::CancelTimer(uint64_t timer) {
  Entries::node_type cancelled;
  std::lock_guard guard(lock_);
  cancelled = TakeTimer(timer);
}

size_t Scheduler::RunningTimers() {
  std::lock_guard guard(lock_);
  size_t count = 0;
  for (const auto& line : lines_) {
    count += std::count_if(line.entries.begin(), line.entries.end(), [](auto& entry) { return entry.second.timer; });
  }
  return count;
}

bool Scheduler::Step() {
  std::unique_lock lock(lock_);
  return RunFirst(NextLine(), Now(), lock);
}

void Scheduler::RunFor(int64_t ms) {
  const uint64_t end = Now() + NotNegative(ms);
  std::unique_lock lock(lock_);
  if (util::time::IsTestTime()) {
    while (RunFirst(NextLine(), end, lock)) continue;
    util::time::AdvanceClock(end);
    return;
  }
  for (;;) {
    if (RunFirst(lines_[kMain], Now(), lock)) continue;
    if (Now() >= end) return;
    Wait(lines_[kMain], end, lock);
  }
}

void Scheduler::Close() {
  std::vector<std::thread> threads;
  {
    std::lock_guard guard(lock_);
    open_ = false;
    for (auto& line : lines_) {
      line.wake.notify_all();
      if (line.thread.joinable()) threads.push_back(std::move(line.thread));
    }
  }
  for (auto& thread : threads) {
    bool own = thread.get_id() == std::this_thread::get_id();  // true if a task is exiting the process
    own ? thread.detach() : thread.join();
  }
  std::array<Entries, kLineCount> dropped;
  std::lock_guard guard(lock_);
  for (size_t i = 0; i < kLineCount; ++i) dropped[i].swap(lines_[i].entries);
}

void Scheduler::Open() {
  std::lock_guard guard(lock_);
  open_ = true;
}

void Scheduler::Add(TaskLine& line, Entry entry, int64_t delay_ms) {
  if (!open_) return;
  line.entries.emplace(std::pair(Now() + NotNegative(delay_ms), ++last_order_), std::move(entry));
  line.wake.notify_one();
  if (&line == &lines_[kMain] || util::time::IsTestTime() || line.thread.joinable()) return;
  ShutDownAtExit();
  line.thread = std::thread([this, &line] { Serve(line); });
}

Scheduler::Entries::node_type Scheduler::TakeTimer(uint64_t timer) {
  if (timer == 0) return {};
  for (auto& line : lines_) {
    for (auto entry = line.entries.begin(); entry != line.entries.end(); ++entry) {
      if (entry->second.timer == timer) return line.entries.extract(entry);
    }
  }
  return {};
}

Scheduler::TaskLine& Scheduler::NextLine() {
  if (!util::time::IsTestTime()) return lines_[kMain];
  return *std::min_element(lines_.begin(), lines_.end(), [](const TaskLine& a, const TaskLine& b) {
    if (a.entries.empty() || b.entries.empty()) return !a.entries.empty();
    return a.entries.begin()->first < b.entries.begin()->first;
  });
}

bool Scheduler::RunFirst(TaskLine& line, uint64_t until, std::unique_lock<std::mutex>& lock) {
  if (line.entries.empty() || line.entries.begin()->first.first > until) return false;
  if (util::time::IsTestTime()) util::time::AdvanceClock(line.entries.begin()->first.first);
  Entry entry = line.entries.begin()->second;
  line.entries.erase(line.entries.begin());
  // Reschedule a repeating timer before running it, so that the task can stop or restart its own timer.
  if (entry.period_ms) line.entries.emplace(std::pair(Now() + entry.period_ms, ++last_order_), entry);

  lock.unlock();
  Looper* outer = std::exchange(current_looper, &line);
  (*entry.task)();
  entry.task.reset();
  current_looper = outer;
  lock.lock();
  return true;
}

void Scheduler::Wait(TaskLine& line, uint64_t until, std::unique_lock<std::mutex>& lock) {
  if (!line.entries.empty()) until = std::min(until, line.entries.begin()->first.first);
  uint64_t now = Now();
  if (until > now) line.wake.wait_for(lock, std::chrono::milliseconds(std::min(until - now, kLongestWaitMs)));
}

void Scheduler::Serve(TaskLine& line) {
  std::unique_lock lock(lock_);
  while (open_) {
    if (!RunFirst(line, Now(), lock)) Wait(line, Now() + kLongestWaitMs, lock);
  }
}

}  // namespace base::threading
