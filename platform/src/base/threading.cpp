/*
 * Adapts the shared scheduler to the looper and timer interfaces: the looper getters look up its
 * loopers, and a timer is an id under which the scheduler starts and cancels a callback.
 */
#include "base/threading.h"

#include <utility>

#include "base/scheduler.h"

namespace base::threading {
namespace {

class SchedulerTimer : public Timer {
 public:
  SchedulerTimer(Looper* looper, std::function<void()> callback)
      : looper_(looper), callback_(std::make_shared<const std::function<void()>>(std::move(callback))) {}
  // Also runs if Start() was never called, so CancelTimer() can receive an id that was never
  // started.
  ~SchedulerTimer() override { Scheduler::Get().CancelTimer(id_); }

  void Start(int64_t delay_ms, bool repeat) override {
    Scheduler::Get().StartTimer(id_, looper_, callback_, delay_ms, repeat);
  }

 private:
  const uint64_t id_ = Scheduler::Get().NewTimer();
  Looper* const looper_;
  // Held by shared pointer, so repeated Start() calls pass on the same function object.
  const Scheduler::Task callback_;
};

}  // namespace

Looper* LooperThread::MainLooper() { return Scheduler::Get().GetLooper(Scheduler::kMain); }
Looper* LooperThread::WorkerLooper() { return Scheduler::Get().GetLooper(Scheduler::kWorker); }
Looper* LooperThread::FileLooper() { return Scheduler::Get().GetLooper(Scheduler::kFile); }
Looper* LooperThread::CurrentLooper() { return Scheduler::Get().CurrentLooper(); }

std::unique_ptr<Timer> CreateTimer(Looper* looper, std::function<void()> callback, const Location& from) {
  return std::make_unique<SchedulerTimer>(looper, std::move(callback));
}

}  // namespace base::threading
