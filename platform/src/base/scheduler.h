#pragma once

#include <array>
#include <condition_variable>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <thread>
#include <utility>

#include "base/threading.h"

namespace base::threading {

// Holds all pending looper tasks, timers and background tasks, in one queue per looper. In real time, every queue
// except the main one has its own thread. In test time, Step() and RunFor() run all queues on the calling thread.
// Thread-safe.
class Scheduler {
 public:
  enum QueueId { kMain, kWorker, kFile, kBackground, kQueueCount };
  using Task = std::shared_ptr<const std::function<void()>>;

  static Scheduler& Get();

  Looper* GetLooper(QueueId queue) { return &queues_[queue]; }

  // Returns the looper whose task is running on this thread. Returns the main looper in a background task or outside
  // any task.
  Looper* CurrentLooper();

  // Returns a new, unique timer id, which is never 0.
  uint64_t NewTimer();

  // Starts the timer, or restarts it if it is running. `looper` must come from GetLooper().
  void StartTimer(uint64_t timer, Looper* looper, Task task, int64_t delay_ms, bool repeat);

  // Does nothing if the timer is not running.
  void CancelTimer(uint64_t timer);

  size_t RunningTimers();

  // These implement the functions of the same names in testing/run.h.
  bool Step();
  void RunFor(int64_t ms);

  // Lets the threads finish their current tasks, joins them and drops all pending tasks. Tasks posted afterwards are
  // also dropped, until Open() is called.
  void Close();
  void Open();

 private:
  struct Entry {
    Task task;
    uint64_t timer = 0;      // the timer id, or 0 for a posted task
    uint64_t period_ms = 0;  // 0 if the task runs only once
  };
  using Entries = std::map<std::pair<uint64_t, uint64_t>, Entry>;  // keyed by due time, then posting order

  struct TaskQueue : Looper {
    void Execute(std::function<void()> task) override;
    void PostTask(std::function<void()> task, const Location& from, int64_t delay_ms) override;

    Entries entries;
    std::condition_variable wake;
    std::thread thread;
  };

  // ---- These functions, except Serve(), require `lock_` to be held ----

  void Add(TaskQueue& queue, Entry entry, int64_t delay_ms);

  // Removes and returns the timer's entry. Returns an empty node if the timer is not running.
  Entries::node_type TakeTimer(uint64_t timer);

  // Returns the queue that Step() and RunFor() should run next.
  TaskQueue& NextQueue();

  // Runs the queue's first task, releasing `lock` meanwhile. Returns false if no task is due by `until`.
  bool RunFirst(TaskQueue& queue, uint64_t until, std::unique_lock<std::mutex>& lock);

  void Wait(TaskQueue& queue, uint64_t until, std::unique_lock<std::mutex>& lock);

  // Runs the queue's tasks on its own thread until Close().
  void Serve(TaskQueue& queue);

  std::mutex lock_;
  std::array<TaskQueue, kQueueCount> queues_;
  uint64_t last_order_ = 0, last_timer_ = 0;
  bool open_ = true;
};

}  // namespace base::threading
