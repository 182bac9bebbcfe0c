#include "testing/run.h"

#include "base/scheduler.h"
#include "base/shutdown.h"
#include "testing/stage.h"
#include "util/clock.h"

namespace platform_test {
namespace {

using base::threading::Scheduler;

void StartTime(bool test_time) {
  Scheduler::Get().Close();
  util::time::BeginClock(test_time);
  Scheduler::Get().Open();
}

}  // namespace

void BeginTime(bool test_time) {
  static const bool ends_with_the_play = (AtReset([] { StartTime(false); }), true);
  (void)ends_with_the_play;
  StartTime(test_time);
}

bool Step() { return Scheduler::Get().Step(); }
void RunFor(int64_t ms) { Scheduler::Get().RunFor(ms); }
void SetClock(uint64_t local_ms, uint64_t server_ms) { util::time::SetWallClocks(local_ms, server_ms); }
size_t RunningTimers() { return Scheduler::Get().RunningTimers(); }
void Shutdown() { base::Shutdown(); }

}  // namespace platform_test
