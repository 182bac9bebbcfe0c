/*
 * Runs timers on the scheduler's main looper: starting a timer yields an id, and cancelling takes
 * that id back.
 */
#include "base/scheduler.h"
#include "testing/outside.h"
#include "velmosdk/services.h"

namespace velmosdk {
namespace {

using base::threading::Scheduler;

// The id comes from NewTimer before the timer starts, since StartTimer needs it as an argument.
// The task is moved into a shared const function, which is the form the scheduler takes.
uint64_t StartOnMainLooper(std::function<void()> task, int64_t delay_ms, bool repeat) {
  auto& scheduler = Scheduler::Get();
  uint64_t timer = scheduler.NewTimer();
  scheduler.StartTimer(timer, scheduler.GetLooper(Scheduler::kMain),
                       std::make_shared<const std::function<void()>>(std::move(task)), delay_ms, repeat);
  return timer;
}

}  // namespace

uint64_t IPlatformService::StartTimer(std::function<void()> task, int64_t delay_ms, bool repeat,
                                      const base::Location& location) {
  // The location goes to OUTSIDE only; the scheduler does not receive it.
  return OUTSIDE(IPlatformService::StartTimer, StartOnMainLooper(std::move(task), delay_ms, repeat), task, delay_ms,
                 repeat, location);
}

void IPlatformService::CancelTimer(uint64_t timer_id) {
  OUTSIDE(IPlatformService::CancelTimer, Scheduler::Get().CancelTimer(timer_id), timer_id);
}

}  // namespace velmosdk
