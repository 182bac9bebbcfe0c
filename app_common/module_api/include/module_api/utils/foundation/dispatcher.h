#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "framework/dispatcher.h"

// Pop-ups that wait for their turn on the client's one dispatcher. Main looper.
namespace velmo {

// Queues `task` under this name; a higher level comes first. Both conditions are asked right before it. Any of the
// three may be empty. False when the dispatcher refuses it.
bool DispatcherStart(const std::string& name, uint32_t level, std::function<void()> task,
                     std::function<bool()> precondition,
                     std::function<bool(const framework::module::Event&)> condition);
bool DispatcherFinish(const std::string& name);  // lets the next one have its turn; true

// This client has no splash screen: both answer false, and the callback is never called.
bool DispatcherStartSplash(std::function<void()> callback);
bool DispatcherFinishSplash();

}  // namespace velmo
