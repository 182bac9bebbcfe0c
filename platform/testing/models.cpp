#include "testing/models.h"

#include <utility>

#include "framework/app_module.h"

namespace platform_test {
namespace {

using framework::ModelImpl;
using framework::Service;

constexpr int kFirstModel = 100;  // what lies below is a service

framework::module::Registry<framework::Model>& Models() {
  return *framework::module::GetOwnAppModuleRuntime()->GetModelRegistry();
}
framework::module::Registry<Service>& Services() {
  return *framework::module::GetOwnAppModuleRuntime()->GetServiceRegistry();
}

// To fire events is the model's own affair, but here the test speaks for it.
struct Speaker : ModelImpl {
  static constexpr auto kFireEvent = &Speaker::FireEvent;
};

template <class T>
void Collect(const framework::module::Registry<T>& registry, std::vector<Subscription>& all) {
  for (const auto& [number, item] : registry.GetAll()) {
    auto* model = dynamic_cast<ModelImpl*>(item.get());
    if (!model) continue;
    for (const auto& it : model->Subscriptions()) all.push_back({number, it.event, it.subscriber, it.priority});
  }
}

}  // namespace

void ProvideModel(int number, std::shared_ptr<framework::Model> model) {
  if (number < kFirstModel) {
    Services().Register(number, std::move(model));
  } else {
    Models().Register(number, std::move(model));
  }
}

bool FireModelEvent(int number, int event, const base::variant::Variant* payload, int64_t only) {
  Service* partner = number < kFirstModel ? Services().Get(number) : Models().Get(number);
  auto* model = dynamic_cast<ModelImpl*>(partner);
  return !model || (model->*Speaker::kFireEvent)(event, payload, only);
}

std::vector<Subscription> AllSubscriptions() {
  std::vector<Subscription> all;
  Collect(Services(), all);
  Collect(Models(), all);
  return all;
}

}  // namespace platform_test
