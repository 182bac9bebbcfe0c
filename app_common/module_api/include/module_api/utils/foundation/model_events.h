#pragma once

#include <map>
#include <memory>
#include <tuple>
#include <utility>
#include <vector>

#include "base/location.h"
#include "framework/model.h"
#include "framework/view_model.h"
#include "module_api/export.h"

namespace velmo_common::utils {

// Manages an object's subscriptions to model events. Keep it as a member and subscribe with a table:
//
//   events_.Subscribe({
//       {models::authorization::kReconnecting, Handler(this, &Page::OnEventReconnecting)},
//       {models::authorization::kLoggedOut, priority, Handler(this, &Page::OnPriorityEventLogout)},
//   });
//
// The constants for the events are in framework/models/<model>.h. For an event that has none, pass the model's id (see
// framework/models/ids.h) and the event's number: {models::kChat, kMessagesReceived, Handler(...)}.
//
// Missing models are skipped. A view model stays alive until its handler returns, so a handler may close its own page.
// Main thread only.
//
// Subscriptions are keyed by the owner's address, so Drop() also removes those that the owner's base or derived classes
// made on the same models. To keep them apart, a class that derives from a view model of this library uses another key:
//
//   ModelEvents events_{&events_, this};
class VELMO_EXPORT ModelEvents {
 public:
  struct Row {
    template <class Event>
    Row(Event event, framework::EventHandler handler) : Row(ModelOf(event), event, std::move(handler)) {}
    template <class Event>
    Row(Event event, uint32_t priority, framework::PriorityHandler handler)
        : model(ModelOf(event)), event(event), priority(priority), priority_handler(std::move(handler)) {}
    Row(int model, int event, framework::EventHandler handler)
        : model(model), event(event), handler(std::move(handler)) {}

    int model;
    int event;
    uint32_t priority = 0;
    framework::EventHandler handler;
    framework::PriorityHandler priority_handler;  // If set, the row subscribes on the priority channel.
  };

  // Use the first constructor in a view model, and the second in any other class. If that class is mixed into a view
  // model, pass the view model too.
  explicit ModelEvents(framework::ViewModel* owner) : ModelEvents(owner, owner) {}
  explicit ModelEvents(const void* owner, framework::ViewModel* view_model = nullptr);

  ~ModelEvents();
  ModelEvents(const ModelEvents&) = delete;

  // Keeps the subscriptions of this object, so that a class with such a member can default its assignment.
  ModelEvents& operator=(const ModelEvents&) { return *this; }

  // Skips each row whose event this object already receives on the same channel. The client doesn't tell when a model
  // is registered or replaced, so an object that outlives its models calls this whenever it is used.
  void Subscribe(std::vector<Row> rows,
                 const base::Location& from = {__builtin_FILE(), __builtin_LINE(), __builtin_FUNCTION()});

  // Removes all subscriptions. Subscribe() may be called again afterwards.
  void Drop();

 private:
  using Channel = std::tuple<int, int, bool>;  // The model's id, the event, and whether it is the priority channel.
  struct Subscription {
    framework::Model* model;      // May be destroyed. Compare only.
    std::weak_ptr<void> handler;  // Expires when the model drops the handler, for example because it is replaced.
  };

  int64_t key_;
  framework::ViewModel* view_model_;
  std::map<Channel, Subscription> subscriptions_;
};

// Binds a member function to `object`, which must outlive the returned callback.
template <class T, class Class, class... Arguments>
auto Handler(T* object, void (Class::*function)(Arguments...)) {
  return [object, function](Arguments... arguments) { (object->*function)(std::forward<Arguments>(arguments)...); };
}

}  // namespace velmo_common::utils
