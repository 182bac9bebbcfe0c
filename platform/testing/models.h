#pragma once

#include <cstdint>
#include <memory>
#include <type_traits>
#include <vector>

#include "framework/model.h"
#include "testing/table_model.h"

// The application's models and services, for whoever plays the client. One numbering: services lie below the models.
// Main looper, but for the first function.
namespace platform_test {

// Where the registries take a number from that nobody has provided: each has a model that answers from a table. Null
// after ProvideModel(number, nullptr). Any thread.
std::shared_ptr<TableModel> ClientModel(int number);

void ProvideModel(int number, std::shared_ptr<framework::Model> model);  // or service; null: the client has none
framework::Service* FindModel(int number);                               // or service; null: the client has none
// As ModelImpl::FireEvent, whatever model has the number.
bool FireModelEvent(int number, int event, const Variant* payload = nullptr, int64_t only = 0);

struct Subscription {
  int model, event;
  int64_t subscriber, priority;
};  // priority -1: an ordinary one
std::vector<Subscription> AllSubscriptions();

// Functions and events of framework/models do.
template <class T, class = void>
constexpr bool kKnowsItsModel = false;
template <class T>
constexpr bool kKnowsItsModel<T, std::void_t<decltype(ModelOf(T()))>> = true;

}  // namespace platform_test
