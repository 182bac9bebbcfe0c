#include "module_api/platform_channel/method_call.h"

#include <gmock/gmock.h>

#include <functional>
#include <memory>
#include <thread>
#include <vector>

#include "framework/models/platform_channel.h"
#include "testing/client.h"

namespace platform_channel {
namespace {

using base::future::FutureState;
using base::threading::Future;
using base::variant::Variant;
using base::variant::VariantMap;
using models::platform_channel::kCallMethod;
using models::platform_channel::kCancelCall;
using models::platform_channel::kGetState;
using testing::ElementsAre;

constexpr framework::ViewContext kView{7, 1};

Variant Reply(int code) { return VariantMap{{"code", code}, {"message", "m"}, {"details", "d"}, {"result", "r"}}; }

TEST(MethodCall, SendsTheRequestAndReturnsTheReply) {
  platform_test::Client client;
  client.Answer(kCallMethod, Reply(3));
  const auto reply = InvokeSync(kView, "screen.enum", "arguments");
  EXPECT_EQ(reply.code, 3);
  EXPECT_EQ(reply.message, "m");
  EXPECT_EQ(reply.details, "d");
  EXPECT_EQ(reply.result, "r");

  const Variant request = client.Calls(kCallMethod)[0];
  EXPECT_EQ(request.Size(), 4u);
  EXPECT_EQ(request["method_name"], "screen.enum");
  EXPECT_EQ(request["method_args"], "arguments");
  EXPECT_EQ(request["view_context"], kView.ToVariant());
  EXPECT_TRUE(request["callback"].IsAny());
  EXPECT_EQ(request["callback"].AsAnyShared(), nullptr);
}

TEST(MethodCall, UsesTheReplyEvenIfTheCallReturnsFalse) {
  platform_test::Client client;
  client.Answer(kCallMethod, [](const Variant*, Variant* result) {
    *result = Reply(3);
    return false;
  });
  EXPECT_EQ(InvokeSync(kView, "screen.enum", Variant()).code, 3);
  EXPECT_EQ(InvokeAsync(kView, "teamly.init", Variant()).State(), FutureState::kPending);
}

TEST(MethodCall, FailsWithoutAHost) {
  platform_test::Client client;
  for (bool has_service : {true, false}) {
    EXPECT_NE(InvokeSync(kView, "screen.enum", Variant()).code, 0);
    EXPECT_EQ(InvokeAsync(kView, "teamly.init", Variant()).State(), FutureState::kException);
    EXPECT_TRUE(InvokeGetState("AppThemeManager.AppThemeType", kView).Get().IsNull());
    if (has_service) client.SetModel(framework::module::kPlatformChannelService, nullptr);
  }
}

using Callback = std::function<void(Variant)>;

std::shared_ptr<Callback> GetCallback(const Variant& request) {
  return std::static_pointer_cast<Callback>(request["callback"].AsAnyShared());
}

// Simulates a host that accepts the call and replies later.
struct AsyncMethodCall : testing::Test {
  AsyncMethodCall() { Accept(VariantMap{{"id", int64_t{1} << 40}}); }

  void Accept(Variant acceptance) {
    client.Answer(kCallMethod, [this, acceptance](const Variant* request, Variant* result) {
      send_reply = GetCallback(*request);
      *result = acceptance;
      return true;
    });
  }
  Future<MethodCallResult> Invoke() { return InvokeAsync(kView, "teamly.init", Variant()); }

  // Returns the result's code, or -1 if there is no result yet.
  int64_t GetCode(Future<MethodCallResult> future) {
    int64_t code = -1;
    future.OnValue(base::threading::LooperThread::MainLooper(), [&](const auto& result) { code = result.code; });
    client.Run();
    return code;
  }

  platform_test::Client client;
  std::shared_ptr<Callback> send_reply;
};

TEST_F(AsyncMethodCall, CompletesWithTheFirstReply) {
  const auto future = Invoke();
  EXPECT_EQ(GetCode(future), -1);
  (*send_reply)(Reply(3));
  (*send_reply)(Reply(4));
  EXPECT_EQ(GetCode(future), 3);
  EXPECT_THAT(client.Calls(kCancelCall), ElementsAre());
}

TEST_F(AsyncMethodCall, CancelsTheHostCallOnceById) {
  auto future = Invoke();
  future.Cancel();
  future.Cancel();
  (*send_reply)(Reply(3));
  EXPECT_EQ(future.State(), FutureState::kCancelled);
  EXPECT_THAT(client.Calls(kCancelCall), ElementsAre(VariantMap{{"id", int64_t{1} << 40}}));

  Accept(VariantMap());
  Invoke().Cancel();
  EXPECT_EQ(client.Calls(kCancelCall).size(), 1u);
}

TEST_F(AsyncMethodCall, RacingRepliesAndCancelProduceOneOutcome) {
  constexpr int kRounds = 200;
  size_t cancelled = 0;
  for (int round = 0; round < kRounds; ++round) {
    std::vector<std::thread> threads;
    client.Answer(kCallMethod, [&](const Variant* request, Variant* result) {
      const auto callback = GetCallback(*request);
      for (int code : {1, 2}) threads.emplace_back([=] { (*callback)(Reply(code)); });
      result->Set("id", round);
      return true;
    });
    auto future = Invoke();
    if (round % 2) future.Cancel();
    for (auto& thread : threads) thread.join();

    const bool is_cancelled = future.State() == FutureState::kCancelled;
    cancelled += is_cancelled;
    const int64_t code = GetCode(future);
    EXPECT_TRUE(is_cancelled ? code == -1 : code == 1 || code == 2) << code;
  }
  EXPECT_EQ(client.Calls(kCancelCall).size(), cancelled);
}

TEST(HostState, ReflectsLaterChanges) {
  platform_test::Client client;
  int theme = 1;
  client.Answer(kGetState, [&](const Variant* request, Variant* result) {
    EXPECT_EQ((*request)["state_name"], "AppThemeManager.AppThemeType");
    result->Set("result", Variant(std::make_shared<QZObservableObject>([&] { return Variant(theme); })));
    return true;
  });
  const auto state = InvokeGetState("AppThemeManager.AppThemeType", kView);
  theme = 2;
  EXPECT_EQ(state.Get(), 2);
}

TEST(HostState, MayBeStoredAsADerivedClass) {
  struct Theme : QZObservableObject {
    Theme() : QZObservableObject([] { return Variant(7); }) {}
  };
  platform_test::Client client;
  client.Answer(kGetState, VariantMap{{"result", Variant(std::make_shared<Theme>())}});
  EXPECT_EQ(InvokeGetState("AppThemeManager.AppThemeType", kView).Get(), 7);
}

}  // namespace
}  // namespace platform_channel
