#include "framework/models/event_bus.h"

#include "testing/working_models.h"

namespace platform_test {
namespace {

// Forwards events synchronously from one module of the client to the others.
class EventBus : public TableModel {
 public:
  EventBus() : TableModel(models::kEventBus) {}

  bool Fire(int event, const Variant* payload, int64_t only) override {
    if (event != models::event_bus::kEnterImmersiveMode) return TableModel::Fire(event, payload, only);
    // A subscriber may veto in the payload without clearing pass_on. The bus therefore checks the payload as the last
    // priority subscriber, just before the ordinary ones.
    const int64_t self = framework::SubscriberKey(&event);
    PrioritySubscribe(event, 0, self, [](const Variant* payload, bool& pass_on) {
      if (payload && !payload->GetBoolean("can_enter_immersive_mode", true)) pass_on = false;
    });
    const bool entered = TableModel::Fire(event, payload, only);
    PriorityUnsubscribe(self);
    return entered;
  }

 protected:
  bool AnswerByItself(int function, const Variant* parameter, Variant* result) override {
    const bool is_send = function == models::event_bus::kSendEvent || function == models::event_bus::kSendMeetingEvent;
    if (!is_send || !parameter || !parameter->Has("event_id")) return false;
    Fire((*parameter)["event_id"].AsInt32(), parameter, 0);
    return true;
  }
};

}  // namespace

std::shared_ptr<TableModel> MakeEventBus() { return std::make_shared<EventBus>(); }

}  // namespace platform_test
