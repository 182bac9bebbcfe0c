/*
 * Keeps a list of functions that reset process-wide singletons, and runs them on request for
 * tests.
 */
#include "module_api/utils/foundation/process_singleton.h"

#include <mutex>
#include <vector>

namespace velmo_common::utils {
namespace {

struct Registry {
  std::mutex lock;
  std::vector<void (*)()> resets;
};

Registry& TheRegistry() {
  static auto* registry = new Registry;
  return *registry;
}

}  // namespace

void RegisterProcessSingleton(void (*reset)()) {
  std::lock_guard guard(TheRegistry().lock);
  TheRegistry().resets.push_back(reset);
}

void ResetProcessSingletonsForTesting() {
  std::unique_lock lock(TheRegistry().lock);
  // Copied so that the resets run unlocked, because one may register another singleton. The list
  // is kept for the next call.
  const auto resets = TheRegistry().resets;
  lock.unlock();
  for (const auto reset : resets) reset();
}

}  // namespace velmo_common::utils
