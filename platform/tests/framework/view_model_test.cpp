/*
 * Checks view models against a simulated client: how properties and stateful data reach a view,
 * what copies carry over, and what happens to subscriptions at destruction. client.Show attaches a
 * view that records what the model sends, so tests compare the model's state with the view's
 * record. Time passes and posted tasks run when a test calls client.Run. The last test follows a
 * text or color from the client, through the app's provider, to the interceptors.
 */
#include "framework/view_model.h"

#include <gmock/gmock.h>

#include "framework/interceptor.h"
#include "framework/module.h"
#include "framework/resource_provider.h"
#include "testing/client.h"

namespace framework {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

constexpr int kTitle = 1, kCount = 2;

TEST(ViewModel, PropertiesReachTheView) {
  platform_test::Client client;
  auto model = std::make_shared<UIViewModel>();
  // Set before any view exists; the value is kept and becomes the view's first write once the
  // model is shown.
  model->SetPropValue(kTitle, "early");
  auto& view = client.Show(model);
  auto shared = std::make_shared<Variant>(1);
  model->SetPropValue(kCount, shared);
  // The very same Variant is stored, not a copy of it.
  EXPECT_EQ(model->GetPropValue(kCount), shared.get());
  model->SetPropValue(kTitle, nullptr);
  EXPECT_EQ(model->GetPropValue(kTitle), nullptr);
  EXPECT_THAT(view.writes, ElementsAre(Pair(kTitle, "early"), Pair(kCount, 1), Pair(kTitle, Variant())));

  // Picking takes the property out of the model and hands over its pointer, so a second pick finds
  // nothing.
  auto picked = model->PickPropValue(kCount);
  EXPECT_EQ(picked, shared);
  EXPECT_EQ(model->PickPropValue(kCount), nullptr);
  EXPECT_EQ(view[kCount], 1);  // the view is not notified

  Variant result;
  // Plays the view's side and replies with the value plus one: the view receives 4, the caller
  // gets 5.
  client.Answer(&ViewModel::SetPropValueForResult, [](int, Variant value, auto reply) { reply(value.AsInt32() + 1); });
  model->SetPropValueForResult(kCount, 4, [&](const Variant& reply) { result = reply; });
  EXPECT_EQ(view[kCount], 4);
  EXPECT_EQ(result, 5);
}

TEST(ViewModel, CopyAndMoveTransferOnlyProperties) {
  platform_test::Client client;
  auto model = std::make_shared<UIViewModel>();
  auto& view = client.Show(model, Variant::Null(), 7);
  model->SetPropValue(kTitle, "one");
  UIViewModel copy = *model;
  EXPECT_EQ(*copy.GetPropValue(kTitle), "one");
  EXPECT_EQ(copy.type(), 0);
  EXPECT_EQ(copy.context(), nullptr);
  // The copy has no view of its own and does not write to the original's, which still shows "one".
  copy.SetPropValue(kTitle, "two");
  EXPECT_EQ(view[kTitle], "one");
  UIViewModel moved = std::move(copy);
  EXPECT_EQ(*moved.GetPropValue(kTitle), "two");
  *model = moved;
  // Assignment replaces the properties but leaves the target's type, 7 from Show, as it was.
  EXPECT_EQ(model->type(), 7);
}

TEST(ViewModel, TracksVisibilityAndResendsStatefulData) {
  platform_test::Client client;
  auto model = std::make_shared<StatefulViewModel>();
  EXPECT_FALSE(model->visible());
  auto& view = client.Show(model);
  EXPECT_TRUE(model->visible());
  EXPECT_NE(model->view_context(), 0);
  model->SetHidden(true);
  EXPECT_FALSE(model->visible());
  model->SetHidden(false);
  model->SetStatefulData(1, "loaded");
  view.Detach();
  EXPECT_FALSE(model->visible());
  // Emptied so that the next check sees only what attaching sends again.
  view.stateful.clear();
  view.Attach();
  EXPECT_THAT(view.stateful, ElementsAre(Pair(1, "loaded")));
  model->RemoveStatefulData(1);
  // Removal does not reach the attached view; it only keeps the entry from being sent at the next
  // Attach.
  EXPECT_THAT(view.stateful, ElementsAre(Pair(1, "loaded")));
  view.stateful.clear();
  view.Attach();
  EXPECT_THAT(view.stateful, IsEmpty());
}

TEST(ViewModel, GuardsAgainstDoubleClicks) {
  platform_test::Client client;
  UIViewModel model;
  EXPECT_FALSE(model.IsHitActionThreshold(1, nullptr, 300));
  model.RecordLastAction4Threshold(1);
  // The threshold excludes its end: after 299 of 300 the action still counts as a repeat, after
  // one more it does not. Action 2 was never recorded, so it is no repeat at any time.
  client.Run(299);
  EXPECT_TRUE(model.IsHitActionThreshold(1, nullptr, 300));
  EXPECT_FALSE(model.IsHitActionThreshold(2, nullptr, 300));
  client.Run(1);
  EXPECT_FALSE(model.IsHitActionThreshold(1, nullptr, 300));
}

struct TestModel : PriorityModelImpl {
  bool Call(int function, const Variant* parameter, Variant* result) override { return false; }
};

TEST(ViewModel, UnsubscribesWhenDestroyed) {
  platform_test::Client client;
  auto kept_model = std::make_shared<TestModel>();
  auto removed_model = std::make_shared<TestModel>();
  client.SetModel(600, kept_model);
  client.SetModel(601, removed_model);
  auto model = std::make_unique<UIViewModel>();
  // Derived from the view model, and kept in a variable because the last check needs it after the
  // model is destroyed.
  int64_t key = SubscriberKey(model.get());
  for (auto* source : {kept_model.get(), removed_model.get()}) {
    source->SubscribeWithLocation(
        1, key, [](const Variant*) {}, BASE_HERE);
    source->PrioritySubscribe(1, 5, key, [](const Variant*, bool&) {});
    // The view model cleans up only what has been recorded with it; subscribing at the source does
    // not show here as a record by itself.
    model->RecordSubscribe(source, key);
    model->RecordPrioritySubscribe(source, key);
  }
  kept_model->SubscribeWithLocation(
      1, key + 1, [](const Variant*) {}, BASE_HERE);
  client.SetModel(601, nullptr);
  removed_model.reset();  // leaves a dangling pointer in the view model's records

  // Drops the record, not the subscription, so the destructor leaves this priority handler in
  // place.
  model->RecordClearPrioritySubscribe(kept_model.get(), key);
  model.reset();
  auto left = client.Subscriptions();
  // Left are the priority handler whose record was dropped and the ordinary one of another
  // subscriber, key + 1. The ordinary handler under key is gone.
  ASSERT_EQ(left.size(), 2u);
  EXPECT_EQ(left[0].priority, 5);
  EXPECT_EQ(left[1].subscriber, key + 1);
}

TEST(ViewModel, ReportsWritesFromAnotherThread) {
  platform_test::Client client;
  std::map<std::string, std::string> reported;
  auto listen = [&](std::string event, auto properties) { reported = properties; };
  // Only known event names are accepted; for others the delegate is refused with false.
  EXPECT_FALSE(SetCustomEventDelegate("Unknown", listen));
  EXPECT_TRUE(SetCustomEventDelegate("MultiThread", listen));
  UIViewModel model;
  model.SetPropValue(kTitle, "here");
  EXPECT_TRUE(reported.empty());
  // The write is only posted here, so model and reported have to stay alive until client.Run() has
  // let it happen.
  base::threading::LooperThread::WorkerLooper()->PostTask([&] { model.SetPropValue(kTitle, "there"); }, BASE_HERE);
  client.Run();
  EXPECT_EQ(reported["property"], std::to_string(kTitle));
}

TEST(Resources, ComeFromTheClientThenTheProvider) {
  platform_test::Client client;
  struct Provider : ResourceProviderBase {
    bool ChangeLanguage(const char* language) override { return false; }
    int32_t GetImpColor(int32_t id) override { return id + 1; }
    const std::string& GetImpString(int32_t id) override { return text; }
    std::string text = "Hello {name}";
  };
  struct Shouting : module::IResourceInterceptor {
    // The result is a reference, so the changed text must live in a member. The next call
    // overwrites it.
    const std::string& GetString(const std::string& text) override { return kept = text + "!"; }
    std::string kept;
  };
  const UIViewModel view_model;
  // Neither the client nor a provider knows text 1 yet, which gives an empty string, not a
  // failure.
  EXPECT_EQ(view_model.GetLocalizedString(1), "");
  client.texts[2] = "Leave";
  client.colors[2] = 5;
  client.theme_colors["primary"] = "0A0B0C";
  EXPECT_EQ(view_model.GetLocalizedString(2), "Leave");

  Provider provider;
  SetAppResourceProvider(&provider);
  Shouting shouting;
  module::GetModuleInterceptorService()->AddResourceInterceptor(&shouting);
  // The interceptor sees the text before the placeholders are filled: "Hello {name}" becomes
  // "Hello {name}!", then "Hello Ann!".
  EXPECT_EQ(view_model.FormatString(1).Arg("name", "Ann").Str(), "Hello Ann!");
  EXPECT_EQ(view_model.GetLocalizedString(2), "Leave!");
  module::GetModuleInterceptorService()->RemoveResourceInterceptor(&shouting);
  EXPECT_EQ(view_model.GetLocalizedString(2), "Leave");

  // Color 1 is unknown to the client, so GetImpColor answers 1 + 1. Color 2 comes from the client
  // and never gets that far.
  EXPECT_EQ(provider.GetColor(1), 2);
  EXPECT_EQ(provider.GetColor(2), 5);
  EXPECT_EQ(provider.GetThemeColor("primary"), 0x0A0B0Cu);
  EXPECT_EQ(provider.GetThemeColorStr("none"), "");
}

}  // namespace
}  // namespace framework
