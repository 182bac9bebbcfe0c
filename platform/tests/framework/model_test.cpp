#include "framework/model.h"

#include <gmock/gmock.h>

#include "framework/module.h"
#include "testing/client.h"

namespace framework {
namespace {

using testing::ElementsAre;

constexpr int kRing = 3;
constexpr int64_t kAnn = 1, kBen = 2, kCid = 3;

class Bell : public PriorityModelImpl {
 public:
  bool Call(int function, const Variant* parameter, Variant* result) override { return false; }
  using ModelImpl::FireEvent;

  void Hear(int64_t key, std::function<void()> act) {
    SubscribeWithLocation(
        kRing, key, [act](const Variant*) { act(); }, BASE_HERE);
  }
};

TEST(Model, PrioritySubscribersComeFirstAndMayRefuse) {
  Bell bell;
  std::vector<std::string> heard;
  bool refuses = false;
  auto guard = [&](std::string name) {
    return [&heard, &refuses, name](const Variant*, bool& pass_on) {
      EXPECT_TRUE(pass_on);
      heard.push_back(name);
      pass_on = !(refuses && name == "high");
    };
  };
  bell.Hear(kAnn, [&] { heard.push_back("ordinary"); });
  bell.PrioritySubscribe(kRing, 0, kAnn, guard("lowest"));
  bell.PrioritySubscribe(kRing, 0x80000000, kAnn, guard("high"));
  bell.PrioritySubscribe(kRing, 0x80000000, kBen, guard("as high, but later"));
  bell.Hear(kBen, [&] { heard.push_back("second ordinary"); });

  EXPECT_TRUE(bell.FireEvent(kRing));
  EXPECT_THAT(heard, ElementsAre("high", "as high, but later", "lowest", "ordinary", "second ordinary"));
  heard.clear();
  EXPECT_TRUE(bell.FireEvent(kRing, nullptr, kAnn));
  EXPECT_THAT(heard, ElementsAre("high", "lowest", "ordinary"));
  heard.clear();
  refuses = true;
  EXPECT_FALSE(bell.FireEvent(kRing));
  EXPECT_THAT(heard, ElementsAre("high"));

  heard.clear();
  bell.PriorityUnsubscribe(kAnn);
  bell.Unsubscribe(kBen);
  EXPECT_TRUE(bell.FireEvent(kRing));
  EXPECT_THAT(heard, ElementsAre("as high, but later", "ordinary"));
}

TEST(Model, SubscribersWriteIntoTheSendersPayload) {
  Bell bell;
  bell.SubscribeWithLocation(
      kRing, kAnn, [](const Variant* payload) { base::variant::Writable(payload)->Set("reason", "busy"); }, BASE_HERE);
  Variant payload;
  EXPECT_TRUE(bell.FireEvent(kRing, &payload));
  EXPECT_EQ(payload["reason"], "busy");
}

TEST(Model, EverythingMayHappenInsideAHandler) {
  struct {
    const char* name;

    // Runs once, inside the first of three handlers.
    std::function<void(std::unique_ptr<Bell>& bell, std::string& heard)> act;

    std::string heard;
  } cases[] = {
      {"goes itself", [](auto& bell, auto&) { bell->Unsubscribe(kAnn); }, "ABC BC"},
      {"the next goes", [](auto& bell, auto&) { bell->Unsubscribe(kRing, kBen); }, "AC AC"},
      {"one comes", [](auto& bell, auto& heard) { bell->Hear(4, [&heard] { heard += 'D'; }); }, "ABC ABCD"},
      {"rings again", [](auto& bell, auto&) { bell->FireEvent(kRing); }, "AABCBC ABC"},
      {"all end", [](auto& bell, auto&) { bell->UnInit(); }, "A "},
      {"the model goes", [](auto& bell, auto&) { bell.reset(); }, "A "},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.name);
    auto bell = std::make_unique<Bell>();
    std::string heard;
    bell->Hear(kAnn, [&, own = std::string("A"), done = std::make_shared<bool>()] {
      heard += own;
      if (!std::exchange(*done, true)) c.act(bell, heard);
      EXPECT_EQ(own, "A");  // a running handler stays alive until it returns
    });
    bell->Hear(kBen, [&] { heard += 'B'; });
    bell->Hear(kCid, [&] { heard += 'C'; });
    bell->FireEvent(kRing);
    heard += ' ';
    if (bell) bell->FireEvent(kRing);
    EXPECT_EQ(heard, c.heard);
  }
}

TEST(Model, RegistryInitsAndUnInits) {
  struct Member : Bell {
    explicit Member(std::string& log) : log(log) {}
    void Init() override { log += "+"; }
    void UnInit() override {
      EXPECT_NE(module::GetAppModuleModel(600), this);  // already unregistered
      log += "-";
    }
    std::string& log;
  };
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
  EXPECT_EQ(log, "+-++--");
}

}  // namespace
}  // namespace framework
