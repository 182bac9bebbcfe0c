#pragma once

#include <cstdint>
#include <vector>

#include "framework/model.h"

namespace framework {

// A base class for models with both event channels.
class PriorityModelImpl : public ModelImpl, public PriorityModel {
 public:
  bool PrioritySubscribe(int event, uint32_t priority, int64_t subscriber, PriorityHandler handler) override;
  void PriorityUnsubscribe(int64_t subscriber) override;

  struct Subscription {
    int event;
    int64_t subscriber, priority;  // The priority is -1 for an ordinary subscription.
  };

  // Returns the subscriptions of any model, by event and then in call order.
  static std::vector<Subscription> SubscriptionsOf(const ModelImpl& model);
};

}  // namespace framework
