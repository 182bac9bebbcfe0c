/*
 * Holds one process-wide stage pointer, which CurrentStage() reads without locking, while
 * SetStage() and Record() take turns under a lock.
 */
#include "testing/stage.h"

#include <atomic>
#include <mutex>

#include "testing/process_wide.h"

namespace platform_test {
namespace {

std::atomic<Stage*> current{nullptr};

struct Recording {
  std::recursive_mutex lock;  // Recursive, because a callback of Record() may call it again.
};
std::recursive_mutex& Lock() { return Own<Recording>()->lock; }

}  // namespace

const Stage& CurrentStage() {
  const Stage* stage = current;
  return stage ? *stage : *Own<Stage>();
}

bool Record(const std::function<void(Stage& stage)>& write) {
  std::lock_guard guard(Lock());
  // Read after locking, so that SetStage() cannot replace the stage until `write` has returned.
  Stage* stage = current;
  if (stage) write(*stage);
  return stage != nullptr;
}

void SetStage(Stage* stage) {
  std::lock_guard guard(Lock());
  current = stage;
}

}  // namespace platform_test
