/*
 * Forwards control of time, tasks and shutdown to the scheduler, the clock and the base library.
 */
#include "testing/run.h"

#include "base/scheduler.h"
#include "base/shutdown.h"
#include "util/clock.h"

namespace platform_test {

using base::threading::Scheduler;

void BeginTime(bool test_time) {
  // Keep this order: the clock is switched only between Close() and Open(), while the scheduler is
  // closed.
  Scheduler::Get().Close();
  util::time::BeginClock(test_time);
  Scheduler::Get().Open();
}

bool Step() { return Scheduler::Get().Step(); }
void RunFor(int64_t ms) { Scheduler::Get().RunFor(ms); }
void SetClock(uint64_t local_ms, uint64_t server_ms) { util::time::SetWallClocks(local_ms, server_ms); }
size_t RunningTimers() { return Scheduler::Get().RunningTimers(); }
void Shutdown() { base::Shutdown(); }

}  // namespace platform_test
