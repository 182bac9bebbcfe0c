/*
 * Shuts the base services down on request or from an exit handler, where `exiting` makes
 * Shutdown() leave the scheduler closed.
 */
#include "base/shutdown.h"

#include <atomic>
#include <cstdlib>

#include "base/scheduler.h"

namespace base {
namespace {

std::atomic<bool> exiting{false};

}  // namespace

void Shutdown() {
  auto& scheduler = threading::Scheduler::Get();
  scheduler.Close();
  log::RemoveHooks();
  DestroyScopeSingletons();
  if (!exiting) scheduler.Open();
}

void ShutDownAtExit() {
  std::atexit([] {
    exiting = true;
    Shutdown();
  });
}

}  // namespace base
