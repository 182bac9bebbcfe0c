#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/variant.h"
#include "framework/model.h"

// The application's models and services for whoever plays the client. One numbering: services lie below the models. Main
// looper.
namespace platform_test {

void ProvideModel(int number, std::shared_ptr<framework::Model> model);  // or service; null: the client has none
// As ModelImpl::FireEvent, on whatever model or service has the number; true when that is none.
bool FireModelEvent(int number, int event, const base::variant::Variant* payload = nullptr, int64_t only = 0);

struct Subscription { int model, event; int64_t subscriber, priority; };  // priority -1: an ordinary one
std::vector<Subscription> AllSubscriptions();

}  // namespace platform_test
