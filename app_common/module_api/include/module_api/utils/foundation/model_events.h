#pragma once

#include <utility>
#include <vector>

#include "base/location.h"
#include "framework/model.h"
#include "framework/view_model.h"

namespace velmo_common::utils {

// The events of module models that an object listens to, as a table. The object holds it as a member:
//
//   events_.Subscribe({
//       {models::authorization::kReconnecting, Handler(this, &Page::OnEventReconnecting)},
//       {models::authorization::kLoggedOut, priority, Handler(this, &Page::OnPriorityEventLogout)},
//   });
//
// Models that the client does not have are passed over. All subscriptions stand under the object's own address, so
// dropping them also drops what its other classes have subscribed on the same models. A handler may close the page of
// its own view model, which then lives until the handler has returned. Main looper.
class ModelEvents {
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
    framework::PriorityHandler priority_handler;  // set: the priority channel
  };

  // A view model keeps its own record of them. `view_model`: the one that the owner is a further base of, if any.
  explicit ModelEvents(framework::ViewModel* owner) : ModelEvents(owner, owner) {}
  explicit ModelEvents(const void* owner, framework::ViewModel* view_model = nullptr);
  ~ModelEvents();
  ModelEvents(const ModelEvents&) = delete;
  ModelEvents& operator=(const ModelEvents&) = delete;

  void Subscribe(std::vector<Row> rows,
                 const base::Location& from = {__builtin_FILE(), __builtin_LINE(), __builtin_FUNCTION()});
  void Drop();  // all of them; they may be subscribed anew

 private:
  struct Model {
    int id;
    bool priority;
  };

  int64_t key_;
  framework::ViewModel* view_model_;
  std::vector<Model> models_;
};

// A member function as handler.
template <class T, class Class, class... Arguments>
auto Handler(T* object, void (Class::*function)(Arguments...)) {
  return [object, function](Arguments... arguments) { (object->*function)(std::forward<Arguments>(arguments)...); };
}

}  // namespace velmo_common::utils
