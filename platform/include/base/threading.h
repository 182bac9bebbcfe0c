#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "base/location.h"

namespace base::threading {

class Executor {
 public:
  virtual ~Executor() = default;
  virtual void Execute(std::function<void()> task) = 0;  // later, never inside the call
};

// Runs tasks one after the other, in the order in which they fall due; equal times in the order of posting.
// Delays run on the clock of util/time.h.
class Looper : public Executor {
 public:
  virtual void PostTask(std::function<void()> task, const Location& from, int64_t delay_ms = 0) = 0;  // any thread
};

class LooperThread {  // never null; any thread
 public:
  static Looper* MainLooper();  // driven by the program's main loop, or by a test
  static Looper* WorkerLooper();
  static Looper* FileLooper();
  static Looper* CurrentLooper();  // a thread without one: the main looper
};

// Its destruction stops it, on any thread and inside its own callback, and never waits for a callback that is running:
// that one ends on its own copy of the function.
class Timer {
 public:
  virtual ~Timer() = default;
  virtual void Start(int64_t delay_ms, bool repeat) = 0;  // any thread; again: restarts
};
// `looper` is one of LooperThread's.
std::unique_ptr<Timer> CreateTimer(Looper* looper, std::function<void()> callback, const Location& from);

// Values of the current thread by name, shared by all modules of the process.
class ThreadLocal {
 public:
  static void* GetValue(const char* name);          // null when unset
  static void EnsureInitializedForCurrentThread();  // before SetValue
  // The deleter runs when the thread ends; the main thread's values stay until the process is gone.
  static void SetValue(const char* name, void* value, void (*deleter)(void*));
};

}  // namespace base::threading
