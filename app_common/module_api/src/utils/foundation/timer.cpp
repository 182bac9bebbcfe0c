#include "module_api/utils/foundation/timer.h"

#include "velmosdk/services.h"

namespace velmo_common::utils::timer {
namespace {

using velmosdk::utils::service::GetPlatformService;

// A running callback shares ownership of this object, so the task is never destroyed while it runs.
class VelTimerImpl : public std::enable_shared_from_this<VelTimerImpl> {
 public:
  VelTimerImpl(std::function<void()> task, base::Location location) : task_(std::move(task)), location_(location) {}

  void Start(int64_t delay_ms, bool repeat) {
    auto* platform = GetPlatformService();
    if (!platform) return;
    if (timer_id_ != 0) platform->CancelTimer(timer_id_);
    auto fire = [weak = weak_from_this()] {
      if (auto alive = weak.lock()) alive->task_();
    };
    timer_id_ = platform->StartTimer(fire, delay_ms, repeat, location_);
  }

  void Stop() {
    auto* platform = timer_id_ != 0 ? GetPlatformService() : nullptr;
    if (!platform) return;
    platform->CancelTimer(timer_id_);
    timer_id_ = 0;
  }

 private:
  uint64_t timer_id_ = 0;  // Not reset when a one-shot timer fires.
  std::function<void()> task_;
  base::Location location_;
};

class VelTimerWrapper : public VelTimer {
 public:
  explicit VelTimerWrapper(std::shared_ptr<VelTimerImpl> impl) : impl_(std::move(impl)) {}

  // A running task keeps `impl_` alive, and a nested message loop in that task must not fire the timer again.
  ~VelTimerWrapper() override { impl_->Stop(); }

  void Start(int64_t delay_ms, bool repeat) override { impl_->Start(delay_ms, repeat); }
  void Stop() override { impl_->Stop(); }

 private:
  std::shared_ptr<VelTimerImpl> impl_;
};

}  // namespace

std::unique_ptr<VelTimer> CreateTimer(std::function<void()> task, base::Location location) {
  return std::make_unique<VelTimerWrapper>(std::make_shared<VelTimerImpl>(std::move(task), location));
}

std::unique_ptr<VelTimer> Post(std::function<void()> task, int64_t delay_ms, base::Location location) {
  auto timer = CreateTimer(std::move(task), location);
  timer->Start(delay_ms, /*repeat=*/false);
  return timer;
}

}  // namespace velmo_common::utils::timer
