/*
 * Queues named tasks with the shared dispatcher and marks them as finished. A task that was
 * started under a name is finished under the same name. The splash variants do not use the
 * dispatcher.
 */
#include "module_api/utils/foundation/dispatcher.h"

#include <utility>

#include "module_api/utils/foundation/log.h"

namespace velmo {

using framework::module::Dispatcher;
using framework::module::Event;

bool DispatcherStart(const std::string& name, uint32_t level, std::function<void()> task,
                     std::function<bool()> precondition, std::function<bool(const Event&)> condition) {
  VELMO_LOG(Trace) << "dispatch start";
  Event event{name, level, std::move(task), std::move(precondition), std::move(condition)};
  // Enqueue returns a string, and an empty one counts as failure.
  return !Dispatcher::GetInstance()->Enqueue(std::move(event)).empty();
}

bool DispatcherFinish(const std::string& name) {
  VELMO_LOG(Trace) << "dispatch finish " << name;
  Dispatcher::GetInstance()->Finish(name);
  return true;
}

// The task is neither run nor kept; false tells the caller so.
bool DispatcherStartSplash(std::function<void()>) {
  VELMO_LOG(Trace) << "dispatch start splash";
  return false;
}

bool DispatcherFinishSplash() {
  VELMO_LOG(Trace) << "dispatch finish splash";
  return false;
}

}  // namespace velmo
