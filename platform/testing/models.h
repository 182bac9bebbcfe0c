#pragma once

#include <cstdint>
#include <memory>
#include <type_traits>
#include <vector>

#include "framework/model.h"
#include "testing/table_model.h"

// The models and services of the fake client. They share one range of ids, with services below models. Main thread
// only, except for ClientModel().
namespace platform_test {

// Returns the default TableModel for an id, which the registries use if nothing else is registered. Returns null after
// ProvideModel(number, nullptr). May be called on any thread.
std::shared_ptr<TableModel> ClientModel(int number);

// Replaces a model or service. Pass null to remove it.
void ProvideModel(int number, std::shared_ptr<framework::Model> model);

// Returns the model or service, or null if there is none.
framework::Service* FindModel(int number);

// Calls ModelImpl::FireEvent() on the model or service. Throws std::logic_error if it is missing or is not a ModelImpl.
bool FireModelEvent(int number, int event, const Variant* payload = nullptr, int64_t only = 0);

struct Subscription {
  int model, event;
  int64_t subscriber, priority;  // The priority is -1 for an ordinary subscription.
};
std::vector<Subscription> AllSubscriptions();

// True for the function and event enumerations in framework/models/.
template <class T, class = void>
constexpr bool kKnowsItsModel = false;
template <class T>
constexpr bool kKnowsItsModel<T, std::void_t<decltype(ModelOf(T()))>> = true;

}  // namespace platform_test
