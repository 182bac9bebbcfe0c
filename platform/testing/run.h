#pragma once

#include <cstddef>
#include <cstdint>

// Time, tasks and the shutdown, for whoever plays the client. Main thread.
namespace platform_test {

// Begins with empty loopers and the clock at its start: 1 January 2025, 0:00 UTC in test time, now in real time. A
// process begins in real time. In test time nothing happens by itself: loopers, timers and background tasks run inside
// Step and RunFor. In real time the worker and file loopers and the background have threads of their own, and Step and
// RunFor serve the main looper.
void BeginTime(bool test_time);
bool Step();                                           // only the next task or timer that is due; false: there was none
void RunFor(int64_t ms);                               // time passes: what falls due runs in order
void SetClock(uint64_t local_ms, uint64_t server_ms);  // timers don't notice
size_t RunningTimers();

// Loopers finish the task they are in and drop what waits, log hooks go, scope singletons are destroyed. Everything can
// be used again afterwards. Runs at exit too.
void Shutdown();

}  // namespace platform_test
