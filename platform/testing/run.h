#pragma once

#include <cstddef>
#include <cstdint>

// Controls time, tasks and shutdown in the fake client. Main thread only.
namespace platform_test {

// Clears the task queues and restarts the clock. A process starts in real time.
//
// Test time starts at 1 January 2025, 0:00 UTC, and all tasks and timers run only inside Step() and RunFor(). In real
// time, the worker looper, the file looper and background tasks have their own threads, and Step() and RunFor() drive
// only the main looper.
void BeginTime(bool test_time);

// Runs only the next task or timer that is due. Returns false if there is none.
bool Step();

// Advances time by `ms` and runs, in order, everything that becomes due.
void RunFor(int64_t ms);

// Sets the wall clocks. Does not affect timers.
void SetClock(uint64_t local_ms, uint64_t server_ms);

size_t RunningTimers();

// Lets running tasks finish, drops pending ones, removes the log hooks and destroys the scope singletons. Everything
// can be used again afterwards. Also runs at process exit.
void Shutdown();

}  // namespace platform_test
