#include "module_api/utils/foundation/model_events.h"

#include <algorithm>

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
    if (!model || (priority && !priority_model)) continue;

    auto known = FindModel(row);
    if (known == models_.end()) {
      known = models_.insert(models_.end(), {row.model, model, priority, {}});
      if (view_model_ && priority) view_model_->RecordPrioritySubscribe(priority_model, key_);
      if (view_model_ && !priority) view_model_->RecordSubscribe(model, key_);
    }
    std::shared_ptr<void> token = known->handlers.lock();
    if (!token) known->handlers = token = std::make_shared<char>();
    if (priority) {
      priority_model->PrioritySubscribe(row.event, row.priority, key_,
                                        KeepingAlive(view_model_, std::move(row.priority_handler), std::move(token)));
    } else {
      model->SubscribeWithLocation(row.event, key_, KeepingAlive(view_model_, std::move(row.handler), std::move(token)),
                                   from);
    }
  }
}

void ModelEvents::SubscribeIfNeeded(std::vector<Row> rows, const base::Location& from) {
  // A new model may have the old one's address, and an event that is being handled keeps the old one's handlers alive.
  const auto is_gone = [](const Model& known) {
    return known.handlers.expired() || known.model != GetAppModuleModel(known.id);
  };
  models_.erase(std::remove_if(models_.begin(), models_.end(), is_gone), models_.end());
  const auto is_subscribed = [this](const Row& row) { return FindModel(row) != models_.end(); };
  rows.erase(std::remove_if(rows.begin(), rows.end(), is_subscribed), rows.end());
  Subscribe(std::move(rows), from);
}

std::vector<ModelEvents::Model>::iterator ModelEvents::FindModel(const Row& row) {
  const bool priority = static_cast<bool>(row.priority_handler);
  return std::find_if(models_.begin(), models_.end(),
                      [&](const Model& known) { return known.id == row.model && known.priority == priority; });
}

void ModelEvents::Drop() {
  for (const Model& known : std::exchange(models_, {})) {
    framework::Model* model = GetAppModuleModel(known.id);
    if (!model) continue;
    if (!known.priority) {
      model->Unsubscribe(key_);
      if (view_model_) view_model_->RecordClearSubscribe(model, key_);
    } else if (auto* priority_model = dynamic_cast<framework::PriorityModel*>(model)) {
      priority_model->PriorityUnsubscribe(key_);
      if (view_model_) view_model_->RecordClearPrioritySubscribe(priority_model, key_);
    }
  }
}

}  // namespace velmo_common::utils
