/*
 * Creates table models on demand, and routes registration, look-up and event firing by id to
 * either the service or the model registry. ProvideModel() and ClientModel() share the set of
 * removed ids, which keeps a removed model from being created again until it is provided anew or
 * the tables are reset.
 */
#include "testing/models.h"

#include <map>
#include <mutex>
#include <set>
#include <stdexcept>
#include <string>
#include <utility>

#include "framework/app_module.h"
#include "framework/models/ids.h"
#include "testing/process_wide.h"
#include "testing/working_models.h"

namespace platform_test {
namespace {

using framework::ModelImpl;
using framework::Service;
using framework::module::AppModels;
using framework::module::AppServices;

constexpr int kFirstModel = 100;  // Lower ids belong to services.

struct DefaultModels {
  std::mutex lock;
  std::map<int, std::shared_ptr<TableModel>> models;  // Kept between tests: static objects may still unsubscribe.
  std::set<int> missing;                              // Ids that the test has removed.

  void Reset() {
    std::unique_lock guard(lock);
    missing.clear();
    // UnInit() runs on a copy and without the lock, because the mutex is not recursive and a model
    // may call ClientModel() while it shuts down.
    const auto all = models;
    guard.unlock();
    for (const auto& [number, model] : all) model->UnInit();
  }
};

std::shared_ptr<TableModel> MakeTable(int number) {
  switch (number) {
    case models::kEventBus:
      return MakeEventBus();
    case models::kInMeeting:
      return MakeInMeetingModel();
    case models::kSettings:
      return MakeSettingsModel();
    case models::kUiControlConfig:
      return MakeSwitchesModel();
  }
  return std::make_shared<TableModel>(number);
}

// Gives access to the protected FireEvent(), so that a test can fire events for any model.
struct FireEventAccess : ModelImpl {
  // Naming the method through the derived class satisfies the access check, yet the pointer has
  // the type of a ModelImpl member and so works on any ModelImpl.
  static constexpr auto kFireEvent = &FireEventAccess::FireEvent;
};

template <class T>
void Collect(const framework::module::AppRegistry<T>& registry, std::vector<Subscription>& all) {
  for (const auto& [number, item] : registry.GetAll()) {
    auto* model = dynamic_cast<ModelImpl*>(item.get());
    // Items that are not a ModelImpl have no subscriptions to list.
    if (!model) continue;
    for (const auto& it : framework::PriorityModelImpl::SubscriptionsOf(*model))
      all.push_back({number, it.event, it.subscriber, it.priority});
  }
}

}  // namespace

std::shared_ptr<TableModel> ClientModel(int number) {
  auto& all = Table<DefaultModels>();
  std::lock_guard guard(all.lock);
  if (all.missing.count(number)) return nullptr;
  auto& model = all.models[number];
  // This runs under the lock, so the constructor of a table model must not call ClientModel().
  if (!model) model = MakeTable(number);
  return model;
}

void ProvideModel(int number, std::shared_ptr<framework::Model> model) {
  {
    // The block releases the lock before Register(), so code that runs from there can call
    // ClientModel() without a deadlock.
    auto& all = Table<DefaultModels>();
    std::lock_guard guard(all.lock);
    if (model) {
      all.missing.erase(number);
    } else {
      all.missing.insert(number);
    }
  }
  if (number < kFirstModel) {
    AppServices().Register(number, std::move(model));
  } else {
    AppModels().Register(number, std::move(model));
  }
}

// Id 99 is looked up among the services, and id 100 among the models.
Service* FindModel(int number) { return number < kFirstModel ? AppServices().Get(number) : AppModels().Get(number); }

bool FireModelEvent(int number, int event, const Variant* payload, int64_t only) {
  Service* service = FindModel(number);
  // Table models come first because Fire() is virtual: the event bus overrides it, and calling
  // FireEvent() directly would bypass that. A null service fails both casts and ends in the
  // exception.
  if (auto* table = dynamic_cast<TableModel*>(service)) return table->Fire(event, payload, only);
  auto* model = dynamic_cast<ModelImpl*>(service);
  if (!model) throw std::logic_error("Nothing can fire events for model " + std::to_string(number));
  return (model->*FireEventAccess::kFireEvent)(event, payload, only);
}

std::vector<Subscription> AllSubscriptions() {
  std::vector<Subscription> all;
  Collect(AppServices(), all);
  Collect(AppModels(), all);
  return all;
}

}  // namespace platform_test
