#pragma once

#include <cstdint>
#include <optional>
#include <set>
#include <thread>

#include "module_api/services/guarded.h"

namespace velmo {

// Marks a call from a service to one of its delegates while it runs on this thread. This lets the service call its
// delegates without a lock, and still wait for one that is being removed. `key` identifies the delegate, or its
// request, within the service.
//
// Create it under the same lock as the look-up of the delegate, so that a removal either prevents the call or sees it.
class RunningCall {
 public:
  RunningCall(const void* service, uint64_t key);
  ~RunningCall();
  RunningCall(const RunningCall&) = delete;
  RunningCall& operator=(const RunningCall&) = delete;

  // Runs `remove` on the state of `service`, and waits for its running calls with this key, or for all of them if there
  // is no key. Repeats both after waiting, because a delegate may have registered itself again. Skips calls that can't
  // end before this returns: those on this thread, and those on threads that wait here for this one.
  template <class State, class Remove>
  static void RemoveAndWait(const void* service, std::optional<uint64_t> key, Guarded<State>& state, Remove remove) {
    const auto remove_and_watch = [&](State& locked) {
      remove(locked);
      return Watch(service, key);
    };
    while (state.With(remove_and_watch)) WaitForWatched();
  }

 private:
  // Adds this thread to the waiters of the matching calls. Returns false if there are none.
  static bool Watch(const void* service, std::optional<uint64_t> key);
  static void WaitForWatched();

  // Returns whether `waiter` is `thread`, or waits for it directly or through other threads.
  static bool DependsOn(std::thread::id waiter, std::thread::id thread);

  const void* const service_;
  const uint64_t key_;
  const std::thread::id thread_ = std::this_thread::get_id();
  std::set<std::thread::id> waiters_;
};

}  // namespace velmo
