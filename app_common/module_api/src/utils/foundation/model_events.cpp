/*
 * Holds the event subscriptions of one owner and ends them when it is destroyed. Subscribe()
 * records each one by model id, event and kind, and Drop() walks these records and unsubscribes
 * with the owner's key. A view model, if given, is told about subscriptions and removals too.
 */
#include "module_api/utils/foundation/model_events.h"

#include "framework/module.h"
#include "framework/value.h"

namespace velmo_common::utils {
namespace {

using framework::module::GetAppModuleModel;

// Wraps `handler` so that the view model stays alive until the handler returns, even if it closes its own page. The
// wrapper also holds `token`.
template <class Function>
auto KeepingAlive(framework::ViewModel* view_model, Function handler, std::shared_ptr<void> token) {
  return [view_model, handler = std::move(handler), token = std::move(token)](auto&&... arguments) {
    const auto alive = view_model ? view_model->weak_from_this().lock() : nullptr;
    handler(std::forward<decltype(arguments)>(arguments)...);
  };
}

}  // namespace

ModelEvents::ModelEvents(const void* owner, framework::ViewModel* view_model)
    : key_(framework::SubscriberKey(owner)), view_model_(view_model) {}

ModelEvents::~ModelEvents() { Drop(); }

void ModelEvents::Subscribe(std::vector<Row> rows, const base::Location& from) {
  for (auto& row : rows) {
    framework::Model* model = GetAppModuleModel(row.model);
    const bool priority = static_cast<bool>(row.priority_handler);
    auto* priority_model = priority ? dynamic_cast<framework::PriorityModel*>(model) : nullptr;
    // Skipped rows leave no record, so calling Subscribe() again with the same rows picks them up
    // once their model exists.
    if (!model || (priority && !priority_model)) continue;

    // Both are compared: a new model may have the old one's address, and a running handler outlives its model.
    Subscription& subscription = subscriptions_[{row.model, row.event, priority}];
    // While both checks hold, repeating a row has no effect, and the first handler stays in place.
    if (subscription.model == model && !subscription.handler.expired()) continue;
    // The record refers to the token only weakly, and the wrapper below takes over the strong
    // reference. The token therefore expires when the last copy of the wrapper is gone, which
    // shows that the model no longer has the handler.
    auto token = std::make_shared<char>();
    subscription = {model, token};
    if (priority) {
      if (view_model_) view_model_->RecordPrioritySubscribe(priority_model, key_);
      priority_model->PrioritySubscribe(row.event, row.priority, key_,
                                        KeepingAlive(view_model_, std::move(row.priority_handler), std::move(token)));
    } else {
      if (view_model_) view_model_->RecordSubscribe(model, key_);
      model->SubscribeWithLocation(row.event, key_, KeepingAlive(view_model_, std::move(row.handler), std::move(token)),
                                   from);
    }
  }
}

void ModelEvents::Drop() {
  // The map is emptied first, so a call that comes back into this object while unsubscribing can't
  // disturb the loop.
  for (const auto& [channel, subscription] : std::exchange(subscriptions_, {})) {
    const auto [model_id, event, priority] = channel;
    // Looked up again by id, because the recorded pointer may belong to a model that no longer
    // exists.
    framework::Model* model = GetAppModuleModel(model_id);
    if (!model) continue;
    if (!priority) {
      model->Unsubscribe(key_);
      if (view_model_) view_model_->RecordClearSubscribe(model, key_);
    } else if (auto* priority_model = dynamic_cast<framework::PriorityModel*>(model)) {
      priority_model->PriorityUnsubscribe(key_);
      if (view_model_) view_model_->RecordClearPrioritySubscribe(priority_model, key_);
    }
  }
}

}  // namespace velmo_common::utils
