#include "services/running_call.h"

#include <algorithm>
#include <condition_variable>
#include <mutex>

#include "module_api/utils/foundation/process_singleton.h"

namespace velmo {
namespace {

// The running calls of all services, because a cycle of waiting threads may involve several. The lock also guards the
// waiters of each call.
struct Calls {
  std::mutex lock;
  std::condition_variable ended;
  std::set<RunningCall*> all;
};
Calls& TheCalls() { return velmo_common::utils::ProcessSingleton<Calls>::Get(); }

}  // namespace

RunningCall::RunningCall(const void* service, uint64_t key) : service_(service), key_(key) {
  std::lock_guard guard(TheCalls().lock);
  TheCalls().all.insert(this);
}

RunningCall::~RunningCall() {
  std::lock_guard guard(TheCalls().lock);
  TheCalls().all.erase(this);
  TheCalls().ended.notify_all();
}

bool RunningCall::Watch(const void* service, std::optional<uint64_t> key) {
  const std::thread::id self = std::this_thread::get_id();
  std::lock_guard guard(TheCalls().lock);
  bool found = false;
  for (RunningCall* call : TheCalls().all) {
    const bool matches = call->service_ == service && (!key || call->key_ == *key);
    if (!matches || DependsOn(call->thread_, self)) continue;
    call->waiters_.insert(self);
    found = true;
  }
  return found;
}

void RunningCall::WaitForWatched() {
  const std::thread::id self = std::this_thread::get_id();
  Calls& calls = TheCalls();
  std::unique_lock lock(calls.lock);
  calls.ended.wait(lock, [&] {
    return std::none_of(calls.all.begin(), calls.all.end(),
                        [&](const RunningCall* call) { return call->waiters_.count(self); });
  });
}

bool RunningCall::DependsOn(std::thread::id waiter, std::thread::id thread) {
  const auto& all = TheCalls().all;
  return waiter == thread || std::any_of(all.begin(), all.end(), [&](const RunningCall* call) {
           return call->waiters_.count(waiter) && DependsOn(call->thread_, thread);
         });
}

}  // namespace velmo
