/*
 * Runs queued events one at a time in tasks on the main looper, highest level first. TakeTurn()
 * makes the front event current and checks its conditions. An accepted event stays current, even
 * after its task returns, until Finish() is called with its name, and only then is the next turn
 * posted.
 */
#include "framework/dispatcher.h"

#include <algorithm>
#include <deque>
#include <memory>
#include <utility>

#include "base/scope_singleton.h"
#include "base/threading.h"
#include "testing/outside.h"
#include "testing/process_wide.h"

namespace framework::module {
namespace {

class EventQueue {
 public:
  // Rejects an event without a name by returning an empty string, since Finish() finds events by
  // name. Otherwise it returns a running number, starting at "1".
  std::string Enqueue(Event event) {
    if (event.name.empty()) return "";
    EmptyAtShutdown();
    // The new event goes before the first one of a strictly lower level, so equal levels keep
    // their order. With levels 5, 3, 1 waiting, another 3 lands between 3 and 1.
    auto follows = [&](const auto& other) { return other->level < event.level; };
    auto place = std::find_if(waiting_.begin(), waiting_.end(), follows);
    waiting_.insert(place, std::make_shared<const Event>(std::move(event)));
    PostTurn();
    return std::to_string(++last_id_);
  }

  void Finish(const std::string& name) {
    std::shared_ptr<const Event> finished;  // destroyed last, because its captures may re-enter the dispatcher
    // The current event is matched before the waiting ones. If several waiting events share the
    // name, one call removes just the first.
    if (current_ && current_->name == name) {
      finished = std::move(current_);
      PostTurn();
      return;
    }
    auto found = std::find_if(waiting_.begin(), waiting_.end(), [&](const auto& event) { return event->name == name; });
    if (found == waiting_.end()) return;
    finished = std::move(*found);
    waiting_.erase(found);
  }

 private:
  // Clears the queue at the next shutdown, because the events refer to objects that are destroyed then.
  void EmptyAtShutdown() {
    if (std::exchange(empties_at_shutdown_, true)) return;
    base::RegisterScopeSingleton(this, [this] {
      // Cleared so that the next Enqueue() registers again. The events are moved into locals so
      // that the members are already empty when their destructors run.
      empties_at_shutdown_ = false;
      auto current = std::move(current_);
      auto waiting = std::exchange(waiting_, {});
    });
  }

  void PostTurn() {
    if (current_ || waiting_.empty() || !posted_turn_.expired()) return;
    auto turn = std::make_shared<bool>();
    // The task holds the only lasting reference to this token, so an unexpired pointer means that
    // a turn is still pending and no second one is posted.
    posted_turn_ = turn;
    base::threading::LooperThread::MainLooper()->PostTask([this, turn] { TakeTurn(); }, BASE_HERE);
  }

  void TakeTurn() {
    // The running task still holds the token, so without this reset PostTurn() would take the
    // present turn for a pending one and post nothing.
    posted_turn_.reset();
    if (current_ || waiting_.empty()) return;
    current_ = std::move(waiting_.front());
    waiting_.pop_front();
    // Keeps the event alive while its own functions run, even if they call Finish() on it.
    const auto event = current_;
    bool wanted = (!event->precondition || event->precondition()) && (!event->condition || event->condition(*event));
    if (current_ != event) return;  // a condition called Finish()
    if (!wanted) {
      // A refused event is dropped without waiting for Finish(), and the next one gets its own
      // turn.
      current_.reset();
      PostTurn();
    } else if (event->task) {
      event->task();
    }
  }

  std::deque<std::shared_ptr<const Event>> waiting_;  // highest level first, then in order of arrival
  std::shared_ptr<const Event> current_;
  std::weak_ptr<bool> posted_turn_;  // also expires if the looper drops the task
  bool empties_at_shutdown_ = false;
  uint64_t last_id_ = 0;
};

EventQueue& Queue() { return *platform_test::Own<EventQueue>(); }

}  // namespace

static base::variant::Variant Fields(const Event& event) {
  return base::variant::VariantMap{{"name", event.name}, {"level", event.level}};
}

Dispatcher* Dispatcher::GetInstance() { return platform_test::Own<Dispatcher>(); }

std::string Dispatcher::Enqueue(Event event) {
  return OUTSIDE(Dispatcher::Enqueue, Queue().Enqueue(std::move(event)), event);
}

void Dispatcher::Finish(const std::string& name) { OUTSIDE(Dispatcher::Finish, Queue().Finish(name), name); }

}  // namespace framework::module
