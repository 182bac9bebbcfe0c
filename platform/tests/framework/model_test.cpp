/*
 * Checks how a model delivers events to its subscribers and how the module registry starts and
 * stops models. FireEvent runs priority handlers first, then ordinary ones, and returns false when
 * a priority handler refuses to pass the event on. Handlers append to a shared log, so one
 * comparison shows both who was called and in which order. The registry test reads Init and UnInit
 * calls from a log in the same way.
 */
#include "framework/model.h"

#include <gmock/gmock.h>

#include "framework/module.h"
#include "testing/client.h"

namespace framework {
namespace {

using testing::ElementsAre;

constexpr int kEvent = 3;
constexpr int64_t kAnn = 1, kBen = 2, kCid = 3;

class TestModel : public PriorityModelImpl {
 public:
  bool Call(int function, const Variant* parameter, Variant* result) override { return false; }
  using ModelImpl::FireEvent;

  void Listen(int64_t key, std::function<void()> act) {
    SubscribeWithLocation(
        kEvent, key, [act](const Variant*) { act(); }, BASE_HERE);
  }
};

TEST(Model, PrioritySubscribersComeFirstAndMayRefuse) {
  TestModel model;
  std::vector<std::string> calls;
  bool refuses = false;
  auto guard = [&](std::string name) {
    return [&calls, &refuses, name](const Variant*, bool& pass_on) {
      EXPECT_TRUE(pass_on);
      calls.push_back(name);
      pass_on = !(refuses && name == "high");
    };
  };
  model.Listen(kAnn, [&] { calls.push_back("ordinary"); });
  model.PrioritySubscribe(kEvent, 0, kAnn, guard("lowest"));
  // Read as a signed 32-bit number, 0x80000000 would be negative and sort below 0. "high" must
  // come before "lowest", so priorities have to compare as unsigned or wider numbers. Equal
  // priorities keep the order of subscription.
  model.PrioritySubscribe(kEvent, 0x80000000, kAnn, guard("high"));
  model.PrioritySubscribe(kEvent, 0x80000000, kBen, guard("as high, but later"));
  model.Listen(kBen, [&] { calls.push_back("second ordinary"); });

  EXPECT_TRUE(model.FireEvent(kEvent));
  EXPECT_THAT(calls, ElementsAre("high", "as high, but later", "lowest", "ordinary", "second ordinary"));
  calls.clear();
  EXPECT_TRUE(model.FireEvent(kEvent, nullptr, kAnn));
  EXPECT_THAT(calls, ElementsAre("high", "lowest", "ordinary"));
  calls.clear();
  refuses = true;
  EXPECT_FALSE(model.FireEvent(kEvent));
  EXPECT_THAT(calls, ElementsAre("high"));

  calls.clear();
  // Each call removes one kind of handler: Ann keeps her ordinary one, Ben his priority one.
  // refuses is still true, but "high" is gone, so the event gets through.
  model.PriorityUnsubscribe(kAnn);
  model.Unsubscribe(kBen);
  EXPECT_TRUE(model.FireEvent(kEvent));
  EXPECT_THAT(calls, ElementsAre("as high, but later", "ordinary"));
}

TEST(Model, SubscribersWriteIntoTheSendersPayload) {
  TestModel model;
  model.SubscribeWithLocation(
      kEvent, kAnn, [](const Variant* payload) { base::variant::Writable(payload)->Set("reason", "busy"); }, BASE_HERE);
  Variant payload;
  EXPECT_TRUE(model.FireEvent(kEvent, &payload));
  EXPECT_EQ(payload["reason"], "busy");
}

TEST(Model, HandlersMaySubscribeUnsubscribeFireOrDestroyTheModel) {
  struct {
    const char* name;

    // Runs once, inside the first of three handlers.
    std::function<void(std::unique_ptr<TestModel>& model, std::string& calls)> act;

    // Expected log: the first firing, a space, then the second. In "rings again" the nested firing
    // adds ABC after the first A, then the outer one goes on with BC, giving AABCBC.
    std::string calls;
  } cases[] = {
      {"goes itself", [](auto& model, auto&) { model->Unsubscribe(kAnn); }, "ABC BC"},
      {"the next goes", [](auto& model, auto&) { model->Unsubscribe(kEvent, kBen); }, "AC AC"},
      {"one comes", [](auto& model, auto& calls) { model->Listen(4, [&calls] { calls += 'D'; }); }, "ABC ABCD"},
      {"rings again", [](auto& model, auto&) { model->FireEvent(kEvent); }, "AABCBC ABC"},
      {"all end", [](auto& model, auto&) { model->UnInit(); }, "A "},
      {"the model goes", [](auto& model, auto&) { model.reset(); }, "A "},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.name);
    auto model = std::make_unique<TestModel>();
    std::string calls;
    // done is shared so that copies of the handler agree on it. It is set before act runs;
    // otherwise "rings again" would recurse without end.
    model->Listen(kAnn, [&, own = std::string("A"), done = std::make_shared<bool>()] {
      calls += own;
      if (!std::exchange(*done, true)) c.act(model, calls);
      EXPECT_EQ(own, "A");  // a running handler stays alive until it returns
    });
    model->Listen(kBen, [&] { calls += 'B'; });
    model->Listen(kCid, [&] { calls += 'C'; });
    model->FireEvent(kEvent);
    calls += ' ';
    if (model) model->FireEvent(kEvent);
    EXPECT_EQ(calls, c.calls);
  }
}

TEST(Model, RegistryCallsInitAndUnInit) {
  struct Member : TestModel {
    explicit Member(std::string& log) : log(log) {}
    void Init() override { log += "+"; }
    void UnInit() override {
      EXPECT_NE(module::GetAppModuleModel(600), this);  // already unregistered
      log += "-";
    }
    std::string& log;
  };
  // Must outlive the client, whose destructor still makes the registered models write their last
  // "-".
  std::string log;
  {
    platform_test::Client client;
    auto first = std::make_shared<Member>(log);
    client.SetModel(600, first);
    EXPECT_EQ(module::GetAppModuleModel(600), first.get());
    client.SetModel(600, std::make_shared<Member>(log));
    EXPECT_EQ(log, "+-+");
    client.SetModel(module::kWindowStateService, first);
    EXPECT_EQ(module::GetAppModuleService(module::kWindowStateService), first.get());

    client.Answer(&module::IModuleService::GetAppModuleRuntime, nullptr);
    EXPECT_EQ(module::GetAppModuleModel(600), nullptr);
    EXPECT_EQ(module::GetAppModuleService(module::kWindowStateService), nullptr);
  }
  // After "+-+", registering first again under the service id adds a "+", and the end of the
  // client adds a "-" for each of the two registrations.
  EXPECT_EQ(log, "+-++--");
}

}  // namespace
}  // namespace framework
