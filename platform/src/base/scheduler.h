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

// Everything that waits to be run: the tasks of the loopers, timers and background tasks. In real time each line but
// the main one has a thread of its own; in test time whoever calls Step and RunFor runs them all. Any thread.
class Scheduler {
 public:
  enum Line { kMain, kWorker, kFile, kBackground, kLineCount };
  using Task = std::shared_ptr<const std::function<void()>>;

  static Scheduler& Get();

  Looper* GetLooper(Line line) { return &lines_[line]; }
  Looper* CurrentLooper();  // in the background too: the main looper

  uint64_t NewTimer();  // its id: never 0, never given twice
  // Starts it again when it runs. `looper` is one of GetLooper.
  void StartTimer(uint64_t timer, Looper* looper, Task task, int64_t delay_ms, bool repeat);
  void CancelTimer(uint64_t timer);  // any id is harmless
  size_t RunningTimers();

  bool Step();  // see testing/run.h
  void RunFor(int64_t ms);

  // The threads finish the task they are in and end. What waits is dropped, and so is what comes before Open().
  void Close();
  void Open();

 private:
  struct Entry {
    Task task;
    uint64_t timer = 0;      // 0: none
    uint64_t period_ms = 0;  // 0: runs once
  };
  using Entries = std::map<std::pair<uint64_t, uint64_t>, Entry>;  // by due time, then by order of posting

  struct TaskLine : Looper {
    void Execute(std::function<void()> task) override;
    void PostTask(std::function<void()> task, const Location& from, int64_t delay_ms) override;

    Entries entries;
    std::condition_variable wake;
    std::thread thread;
  };

  // All with the lock held.
  void Add(TaskLine& line, Entry entry, int64_t delay_ms);
  Entries::node_type TakeTimer(uint64_t timer);  // empty when it doesn't run
  TaskLine& NextLine();                          // whose turn it is for Step and RunFor
  bool RunFirst(TaskLine& line, uint64_t until, std::unique_lock<std::mutex>& lock);  // false: nothing is due by then
  void Wait(TaskLine& line, uint64_t until, std::unique_lock<std::mutex>& lock);

  void Serve(TaskLine& line);  // body of a line's thread

  std::mutex lock_;
  std::array<TaskLine, kLineCount> lines_;
  uint64_t last_order_ = 0, last_timer_ = 0;
  bool open_ = true;
};

}  // namespace base::threading
