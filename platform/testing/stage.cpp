#include "testing/stage.h"

#include <atomic>
#include <mutex>

namespace platform_test {
namespace {

std::atomic<Stage*> current{nullptr};

// Never destroyed: destructors of static objects still come here.
std::recursive_mutex& Lock() {
  static auto* lock = new std::recursive_mutex;
  return *lock;
}

std::vector<std::function<void()>>& Resets() {
  static auto* resets = new std::vector<std::function<void()>>;
  return *resets;
}

}  // namespace

const Stage& Now() {
  static const auto* empty = new Stage;
  const Stage* stage = current;
  return stage ? *stage : *empty;
}

void Record(const std::function<void(Stage& stage)>& write) {
  std::lock_guard guard(Lock());
  if (Stage* stage = current) write(*stage);
}

void SetStage(Stage* stage) {
  std::lock_guard guard(Lock());
  current = stage;
}

void AtReset(std::function<void()> reset) {
  std::lock_guard guard(Lock());
  Resets().push_back(std::move(reset));
}

void Reset() {
  std::vector<std::function<void()>> resets;
  {
    std::lock_guard guard(Lock());
    resets = Resets();
  }
  for (auto& reset : resets) reset();
}

}  // namespace platform_test
