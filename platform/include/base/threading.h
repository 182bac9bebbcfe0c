#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "base/location.h"

// The client's task queues, timers and thread-local values.

namespace base::threading {

class Executor {
 public:
  virtual ~Executor() = default;

  // Schedules `task`. It never runs inside this call.
  virtual void Execute(std::function<void()> task) = 0;
};

// The task queue of one thread. Runs tasks one at a time in the order in which they become due, and those due at the
// same time in the order of posting. Delays are measured with the clock of util/time.h.
class Looper : public Executor {
 public:
  // May be called on any thread.
  virtual void PostTask(std::function<void()> task, const Location& from, int64_t delay_ms = 0) = 0;
};

// Provides the standard loopers. The functions never return null and may be called on any thread.
class LooperThread {
 public:
  static Looper* MainLooper();  // Driven by the program's main loop, or by a test.
  static Looper* WorkerLooper();
  static Looper* FileLooper();
  static Looper* CurrentLooper();  // Returns the main looper if this thread has none.
};

// Destroying a timer stops it. That is safe on any thread and from its own callback. The destructor does not wait for a
// running callback, which finishes on its own copy of the function.
class Timer {
 public:
  virtual ~Timer() = default;

  // Starts or restarts the timer. May be called on any thread.
  virtual void Start(int64_t delay_ms, bool repeat) = 0;
};

// Creates a stopped timer whose callback runs on `looper`, which must come from LooperThread.
std::unique_ptr<Timer> CreateTimer(Looper* looper, std::function<void()> callback, const Location& from);

// Named thread-local values, shared by all modules of the process.
class ThreadLocal {
 public:
  // Returns null if the value is not set.
  static void* GetValue(const char* name);

  // Must be called before SetValue().
  static void EnsureInitializedForCurrentThread();

  // Sets this thread's value. `deleter` runs when the thread ends, but not for a value that was replaced. The main
  // thread's values are never deleted.
  static void SetValue(const char* name, void* value, void (*deleter)(void*));
};

}  // namespace base::threading
