#pragma once

#include <cstdint>
#include <functional>
#include <string>

namespace framework::module {

// A pop-up that is queued in the Dispatcher.
struct Event {
  std::string name;    // Need not be unique.
  uint32_t level = 0;  // Higher levels run first, equal ones in queue order.
  std::function<void()> task;

  // These are evaluated in this order just before the task, at most once, and may have side effects. The first one that
  // returns false drops the event. An empty function counts as true.
  std::function<bool()> precondition;
  std::function<bool(const Event&)> condition;
};

// Shows pop-ups one at a time. An event, even one without a task, blocks the queue from its start until Finish().
// Events start in a task on the main thread, never during Enqueue() or Finish().
//
// If an event's name is a page URL, that page calls Finish(). The code that queued the event must call it only if the
// page can't be opened.
class Dispatcher {
 public:
  static Dispatcher* GetInstance();

  // Returns an id for the event, or "" if it is rejected, for example because it has no name.
  std::string Enqueue(Event event);

  // Finishes the current event if it has this name. Otherwise removes the first queued event of that name, if any.
  void Finish(const std::string& name);
};

}  // namespace framework::module
