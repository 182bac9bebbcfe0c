/*
 * Keeps a process-wide stack of destroy callbacks, filled as singletons register and emptied from
 * the top at shutdown.
 */
#include "base/scope_singleton.h"

#include <mutex>
#include <utility>
#include <vector>

#include "base/shutdown.h"
#include "testing/process_wide.h"

namespace base {
namespace {

struct Registry {
  std::mutex lock;
  std::vector<std::function<void()>> destroy;
};

}  // namespace

void RegisterScopeSingleton(void* holder, std::function<void()> destroy) {
  auto& registry = *platform_test::Own<Registry>();
  std::lock_guard guard(registry.lock);
  registry.destroy.push_back(std::move(destroy));
  ShutDownAtExit();
}

void DestroyScopeSingletons() {
  auto& registry = *platform_test::Own<Registry>();
  std::unique_lock lock(registry.lock);
  while (!registry.destroy.empty()) {
    auto destroy = std::move(registry.destroy.back());
    registry.destroy.pop_back();
    // Unlocked while the callback runs, because it may register another singleton and the mutex is
    // not recursive. The loop then picks up the new entry.
    lock.unlock();
    destroy();
    destroy = nullptr;
    lock.lock();
  }
}

}  // namespace base
