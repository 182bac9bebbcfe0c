#pragma once

#include <cstdint>
#include <functional>
#include <string>

namespace framework::module {
// A pop-up that waits for its turn.
struct Event {
  std::string name;    // names may repeat
  uint32_t level = 0;  // the higher comes first, equal ones in order of queueing
  std::function<void()> task;
  // Both are asked once, right before the task, and may have effects of their own; false drops the event. An empty one
  // counts as true.
  std::function<bool()> precondition;
  std::function<bool(const Event&)> condition;
};

// One event is current at a time, from its turn until Finish, with or without a task. An event that is named after a
// page is finished by that page; who queues it finishes it only when the page can't open. Turns come as tasks of the
// main looper, never inside Enqueue or Finish.
class Dispatcher {
 public:
  static Dispatcher* GetInstance();
  std::string Enqueue(Event event);      // an id of the event; empty = refused, as without a name
  void Finish(const std::string& name);  // the current event of that name, else the first queued one; else nothing
};
}  // namespace framework::module
