#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "framework/dispatcher.h"
#include "module_api/export.h"

// Queues pop-ups on the client's dispatcher, which shows them one at a time. Main thread only.
namespace velmo {

// Queues `task` under `name`. Higher levels run first. Both conditions are checked just before the task runs, and it is
// dropped if either returns false. Each callback may be empty. Returns false if the dispatcher refuses the task.
//
// Once the task has run, the queue waits for DispatcherFinish(name), even if the task did nothing. Therefore, check in
// `precondition` and not with WhileAlive() whether the task's owner still exists. If `name` is a page's URL, that page
// calls DispatcherFinish(). If the task shows an alert, call it once: when a button is pressed, or when the page closes
// first, because its alert then closes without a callback.
VELMO_EXPORT bool DispatcherStart(const std::string& name, uint32_t level, std::function<void()> task,
                                  std::function<bool()> precondition,
                                  std::function<bool(const framework::module::Event&)> condition);

// Finishes the task `name`, or removes it if it has not started yet. Always returns true.
VELMO_EXPORT bool DispatcherFinish(const std::string& name);

// This client has no splash screen, so both return false and `callback` is never called.
VELMO_EXPORT bool DispatcherStartSplash(std::function<void()> callback);
VELMO_EXPORT bool DispatcherFinishSplash();

}  // namespace velmo
