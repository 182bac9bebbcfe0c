/*
 * Checks analytics events, model event subscriptions and alerts against a test client that records
 * what reaches the platform. Page subscribes when its view is attached and drops the subscriptions
 * when it is detached, and its handlers append to a string that shows which of them ran and in
 * what order. The later tests destroy the page or replace the model at awkward moments, such as
 * inside a running handler.
 */
#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "framework/models/authorization.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/model_events.h"
#include "testing/client.h"
#include "testing/table_model.h"

namespace velmo_common::utils {
namespace {

TEST(Analytics, AddsTheArchitectureOnlyToEventsWithAPropertyMap) {
  platform_test::Client client;
  // The caller's own c_cpu_arch value is overwritten: "other" goes in and "x86" comes out. The
  // single-property call below gets no such entry.
  analytics::LogEventWithProperties("table", {{"from", "home"}, {"c_cpu_arch", "other"}});
  analytics::LogEventWithProperty("single", "from", "home");
  using Properties = std::map<std::string, std::string>;
  ASSERT_EQ(client.events.size(), 2u);
  EXPECT_EQ(client.events[0].properties, (Properties{{"from", "home"}, {"c_cpu_arch", "x86"}}));
  EXPECT_EQ(client.events[1].properties, (Properties{{"from", "home"}}));
}

class Page : public framework::UIViewModel {
 public:
  void OnViewAttached(const Variant* params) override {
    UIViewModel::OnViewAttached(params);
    // The same event is subscribed to twice, once with a priority and once without. The priority
    // handler takes an extra pass_on flag and runs first.
    events_.Subscribe({
        {models::authorization::kLoggedOut, Handler(this, &Page::OnEvent)},
        {models::authorization::kLoggedOut, 1, Handler(this, &Page::OnPriorityEvent)},
        {models::kMembers, 1, Handler(this, &Page::OnEvent)},
    });
  }
  void OnViewDetached() override {
    // Subscriptions are dropped before the base class detaches, the reverse of the order in
    // OnViewAttached().
    events_.Drop();
    UIViewModel::OnViewDetached();
  }
  std::string received;
  std::function<void()> close;  // Optional.

 private:
  void OnEvent(const Variant* payload) {
    // close may release the last owner of this page, yet the next line still writes to a member.
    // That works only because the page is kept alive until the handler returns.
    if (close) close();
    received += "event ";
  }
  void OnPriorityEvent(const Variant* payload, bool& pass_on) { received += "priority "; }

  ModelEvents events_{this};
};

TEST(ModelEvents, SubscribesOnlyWhileTheViewIsAttached) {
  platform_test::Client client;
  client.SetModel(models::kMembers, nullptr);  // The subscription to this model is skipped.
  auto page = std::make_shared<Page>();
  auto& view = client.Show(page);
  // Two of the three subscriptions remain, because the members model is null.
  EXPECT_EQ(client.Subscriptions().size(), 2u);
  client.Fire(models::kAuthorization, models::authorization::kLoggedOut);
  EXPECT_EQ(page->received, "priority event ");

  view.Detach();
  EXPECT_TRUE(client.Subscriptions().empty());
  // Attaching again must subscribe afresh, and only once, so the second event adds one more pair
  // of words.
  view.Attach();
  client.Fire(models::kAuthorization, models::authorization::kLoggedOut);
  EXPECT_EQ(page->received, "priority event priority event ");
}

TEST(ModelEvents, HandlerMayCloseItsOwnPage) {
  platform_test::Client client;
  auto page = std::make_shared<Page>();
  std::weak_ptr<Page> weak_page = page;
  auto& view = client.Show(page);
  page->close = [&] {
    view.model.reset();
    EXPECT_FALSE(weak_page.expired());  // The handler is still running.
  };
  // From here on the view's model is the only owner in the test, so resetting it in the handler
  // releases the page.
  page.reset();
  client.Fire(models::authorization::kLoggedOut);
  EXPECT_TRUE(weak_page.expired());
  EXPECT_TRUE(client.Subscriptions().empty());
}

TEST(ModelEvents, SubscribesOnceToEachEventOfEachNewModel) {
  platform_test::Client client;
  std::string received;
  std::function<void()> during_event = [] {};
  // The address of the string serves as the key that identifies this subscriber. A second
  // ModelEvents below uses the same key.
  ModelEvents events(&received);
  const auto subscribe = [&] {
    events.Subscribe({
        {models::authorization::kLoggedOut, 1, [&](const Variant*, bool&) { received += "priority "; }},
        {models::authorization::kLoggedOut,
         [&](const Variant*) {
           received += "event ";
           // The action is swapped for an empty one before it runs, so it happens during the first
           // event only.
           std::exchange(during_event, [] {})();
         }},
    });
  };
  // The second subscribe() call must add nothing, or each handler would run twice per event.
  const auto replace_model = [&] {
    client.SetModel(models::kAuthorization, std::make_shared<platform_test::TableModel>(models::kAuthorization));
    subscribe();
    subscribe();
  };
  // Subscribing without a model must leave no mark that would block the later subscription to a
  // real one.
  client.SetModel(models::kAuthorization, nullptr);
  subscribe();
  replace_model();
  // The model is now replaced while its own event is being delivered. The first Fire() reaches the
  // old model's handlers and the second reaches those of the new model, once each.
  during_event = replace_model;
  client.Fire(models::authorization::kLoggedOut);
  client.Fire(models::authorization::kLoggedOut);
  EXPECT_EQ(received, "priority event priority event ");

  // A new event on a model that already has subscriptions is still added, so the check for repeats
  // goes by event as well as by model.
  events.Subscribe({{models::authorization::kReconnecting, [&](const Variant*) { received = "other event"; }}});
  client.Fire(models::authorization::kReconnecting);
  EXPECT_EQ(received, "other event");

  // A derived class has the same key, so its Drop() also removes ordinary subscriptions of `events`.
  ModelEvents events_of_derived_class(&received);
  events_of_derived_class.Subscribe({{models::authorization::kReconnected, [](const Variant*) {}}});
  events_of_derived_class.Drop();
  received.clear();
  // Brings back the ordinary handler that was dropped without doubling the priority one, so each
  // word appears once.
  subscribe();
  client.Fire(models::authorization::kLoggedOut);
  EXPECT_EQ(received, "priority event ");
}

TEST(Alert, IgnoresButtonsAfterTheViewModelIsDestroyed) {
  platform_test::Client client;
  int pressed = -1;
  auto& view = client.Show(std::make_shared<Page>());
  const auto press = [&](int button) { pressed = button; };
  MakeAlert(static_cast<Page*>(view.model.get()), {"Leave?", "", "OK", "Cancel"}, press).Show();
  ASSERT_EQ(client.alerts.size(), 1u);
  EXPECT_EQ(client.alerts[0].settings.GetString("SetTitle"), "Leave?");
  client.alerts[0].Press(framework::UIViewModel::kPositive);
  EXPECT_EQ(pressed, framework::UIViewModel::kPositive);

  view.model.reset();
  // The alert outlives its view model, so this press must not reach the callback: pressed keeps
  // its earlier value.
  client.alerts[0].Press(framework::UIViewModel::kNegative);
  EXPECT_EQ(pressed, framework::UIViewModel::kPositive);
}

}  // namespace
}  // namespace velmo_common::utils
