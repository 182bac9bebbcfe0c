/*
 * Keeps the reset functions of the process-wide tables and runs them in order of registration.
 */
#include "testing/process_wide.h"

#include <mutex>
#include <vector>

namespace platform_test {
namespace {

struct Resets {
  std::mutex lock;
  std::vector<std::function<void()>> all;
};

}  // namespace

void AtReset(std::function<void()> reset) {
  auto& resets = *Own<Resets>();
  std::lock_guard guard(resets.lock);
  resets.all.push_back(std::move(reset));
}

void Reset() {
  auto& resets = *Own<Resets>();
  std::unique_lock lock(resets.lock);
  // Runs a copy without the lock, because a reset function may create another table and so call
  // AtReset().
  const auto all = resets.all;
  lock.unlock();
  for (const auto& reset : all) reset();
}

}  // namespace platform_test
