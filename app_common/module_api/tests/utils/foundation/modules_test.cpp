// Tests the helpers that the client's modules share: the function registry, state machines, UI entrances, local server
// data and the dispatcher.
#include <gtest/gtest.h>

#include "framework/models/ui_control_config.h"
#include "module_api/utils/foundation/dispatcher.h"
#include "module_api/utils/foundation/finite_state_logic.h"
#include "module_api/utils/foundation/function_registry.h"
#include "module_api/utils/foundation/local_server_data.h"
#include "module_api/utils/foundation/ui_entrance_handler.h"
#include "testing/client.h"

namespace velmo {
namespace {

// Arguments travel as an array of untyped pointers with a parallel array of type infos, so a
// registered function has to cast each pointer back to the type the caller used.
TEST(FunctionRegistry, CallsByName) {
  using namespace velmo_common::utils;
  platform_test::Client client;
  (*GetFuncMap())["add"] = {[](const void** args, unsigned int count, const std::type_info** types) -> Variant {
    return *static_cast<const int*>(args[0]) + *static_cast<const int*>(args[1]);
  }};
  const int one = 1, two = 2;
  const void* args[] = {&one, &two};
  const std::type_info* types[] = {&typeid(int), &typeid(int)};
  EXPECT_EQ(Call("add", args, 2, types), 3);
  // An unknown name is no hard error: the call returns null and writes one log line.
  EXPECT_TRUE(Call("missing", args, 2, types).IsNull());
  ASSERT_EQ(client.log.size(), 1u);
  EXPECT_EQ(client.log[0].text, "function has not register: missing");
}

// An arc lists the source state, the target state and the action. The first callback runs for the
// transition and fills a result, which the second one receives on entering the target.
TEST(FiniteStateLogic, FollowsTheTransitionTable) {
  std::string calls;
  velmo_common::utils::FiniteStateLogic machine(
      {0, 1, 2}, {{0, 1, 5}, {0, 2, 5}, {1, 9, 6}},
      [&](int from, int to, const Variant* args, Variant* result) {
        calls += std::to_string(from) + ">" + std::to_string(to) + " ";
        *result = args->AsInt32() + 1;
      },
      [&](int state, const Variant* result) { calls += std::to_string(state) + "=" + result->ToString() + " "; });
  const Variant args(7);
  // Action 6 has an arc only from state 1, so it is refused while the machine is in state 0.
  EXPECT_FALSE(machine.HandleActionForFsm(6, &args));
  // Two arcs leave state 0 on action 5. The first in the table wins, so the machine goes to 1 and
  // not to 2.
  EXPECT_TRUE(machine.HandleActionForFsm(5, &args));
  EXPECT_EQ(machine.GetState(), 1);
  EXPECT_TRUE(machine.HandleActionForFsm(6, &args));  // The target state is not in the list of states.
  // Both callbacks ran for state 9 and the action was accepted, but the state stays at 1.
  EXPECT_EQ(machine.GetState(), 1);
  // The result is the argument plus one, hence 8 in both transitions.
  EXPECT_EQ(calls, "0>1 1=8 1>9 9=8 ");
}

TEST(FiniteStateLogic, StaysAliveUntilItsCallbacksReturn) {
  using velmo_common::utils::FiniteStateLogic;
  std::shared_ptr<FiniteStateLogic> machine;
  std::vector<int> entered;
  // The transition callback releases the only owner of the machine in the middle of the action.
  // The entering callback must still run and reads a value held in its own capture, so it must not
  // have been destroyed either. The machine starts in state 0 although its list holds only state
  // 1.
  machine = std::make_shared<FiniteStateLogic>(
      std::vector<int>{1}, std::vector<velmo_common::utils::tagStateArc>{{0, 1, 5}},
      [&](int, int, const Variant*, Variant*) { machine.reset(); },
      [&entered, held = std::make_shared<int>(1)](int state, const Variant*) { entered.push_back(state * *held); });
  EXPECT_TRUE(machine->HandleActionForFsm(5, nullptr));
  EXPECT_EQ(entered, std::vector<int>{1});
}

// Makes the inherited handler functions callable from the tests and keeps the last visibility
// reported for each id.
class Entrances : public UIEntranceHandler {
 public:
  using UIEntranceHandler::OnEventUIControlConfigChanged;
  using UIEntranceHandler::QueryServiceEntranceIfVisible;
  void OnServiceEntranceVisibleChange(const std::string& id, bool visible) override { changes[id] = visible; }

  std::map<std::string, bool> changes;
};

TEST(UIEntranceHandler, MayBeDestroyedInACallback) {
  struct Closing : Entrances {
    void OnServiceEntranceVisibleChange(const std::string&, bool) override {
      ++*calls;
      delete this;
    }
    // Points outside the object, since the count is read after the handler has deleted itself.
    int* calls;
  };
  platform_test::Client client;
  int calls = 0;
  auto* handler = new Closing;
  handler->calls = &calls;
  // Asking for an id is what makes the handler report its changes later.
  for (const char* id : {"a", "b"}) handler->QueryServiceEntranceIfVisible(id, false);
  const Variant changed = VariantMap{{"a", true}, {"b", true}};
  handler->OnEventUIControlConfigChanged(&changed);
  // Two ids changed, but the first callback destroyed the handler, so the loop has to stop without
  // touching it again.
  EXPECT_EQ(calls, 1);
}

TEST(UIEntranceHandler, QueriesSwitchesAndNotifiesOfChanges) {
  platform_test::Client client;
  client.SetClock(0, 100000);
  // The last argument is the end of the switch, counted in units of 1000 on the clock set above.
  // At 100000 an end of 100 has already passed, while 101 has not.
  client.SetSwitch("", "ended", true, 100);
  client.SetSwitch("", "open", true, 101);
  Entrances entrances;
  EXPECT_TRUE(entrances.QueryServiceEntranceIfVisible("open", true));
  EXPECT_FALSE(entrances.QueryServiceEntranceIfVisible("ended", true));
  // With false as the second argument the end is not checked, so an ended switch still counts as
  // visible.
  EXPECT_TRUE(entrances.QueryServiceEntranceIfVisible("ended", false));
  EXPECT_FALSE(entrances.QueryServiceEntranceIfVisible("unknown", true));

  // Only "open" is reported: the value for "ended" is not a boolean, and the last id was never
  // queried.
  const Variant changed = VariantMap{{"open", false}, {"ended", 1}, {"never asked", true}};
  entrances.OnEventUIControlConfigChanged(&changed);
  entrances.OnEventUIControlConfigChanged(nullptr);
  EXPECT_EQ(entrances.changes, (std::map<std::string, bool>{{"open", false}}));

  // The result is used even if the model call returns false.
  client.Answer(models::kUiControlConfig, models::ui_control_config::kGetSwitch,
                [](const Variant* asked, Variant* result) {
                  *result = asked->Has("attr") ? Variant(100) : Variant(true);
                  return false;
                });
  EXPECT_TRUE(entrances.QueryServiceEntranceIfVisible("open", false));
  // The model now gives the end as 100, which the clock has reached, so "open" is no longer
  // visible.
  EXPECT_FALSE(entrances.QueryServiceEntranceIfVisible("open", true));

  client.SetModel(models::kUiControlConfig, nullptr);
  EXPECT_FALSE(entrances.QueryServiceEntranceIfVisible("open", false));
}

// Answers for a single key. It registers itself on construction and unregisters on destruction, so
// the registry holds no pointer to a destroyed delegate.
class ServerData : public IWebRequestServerDelegate {
 public:
  explicit ServerData(std::string key) : key_(std::move(key)) { RegisterRequestServerDataDelegate(this); }
  ~ServerData() { UnRegisterRequestServerDataDelegate(this); }
  bool RequestLocalServerData(const std::string& key, Variant* params, Variant* result) override {
    // Returning false lets another delegate handle the key.
    if (key != key_) return false;
    *result = "data of " + key;
    return true;
  }
  bool ResetLocalServerData(const std::string& key, Variant* params, Variant* result) override {
    // Succeeds only if the result pointer is null, which checks that the reset helper passes none.
    return key == key_ && !result;
  }
  bool CheckIsPreServerDataRequest(const std::string& key, Variant* params, Variant* result) override {
    return key == key_;
  }

 private:
  std::string key_;
};

TEST(LocalServerData, UsesTheDelegateThatHandlesTheKey) {
  platform_test::Client client;
  Variant result;
  {
    ServerData first("first"), second("second");
    EXPECT_TRUE(RequestLocalServerData("second", nullptr, &result));
    EXPECT_EQ(result, "data of second");
    EXPECT_TRUE(ResetLocalServerData("first", nullptr));
    EXPECT_TRUE(CheckIsPreServerDataRequest("first", nullptr, &result));
    EXPECT_FALSE(CheckIsPreServerDataRequest("third", nullptr, &result));
  }
  // Both delegates have gone out of scope, so nobody handles the key any more.
  EXPECT_FALSE(RequestLocalServerData("second", nullptr, &result));
}

// Starting a task only queues it. The highest level runs first, and the next task waits until the
// running one is reported as finished.
TEST(Dispatcher, RunsTasksOneAtATimeByLevel) {
  platform_test::Client client;
  std::string ran;
  EXPECT_TRUE(DispatcherStart(
      "low", 1, [&] { ran += "low "; }, nullptr, nullptr));
  // Accepted at the start, but its condition returns false when its turn comes, so it is skipped
  // in favour of "low" even though its level is higher.
  EXPECT_TRUE(DispatcherStart(
      "dropped", 2, [&] { ran += "dropped "; }, [] { return false; }, nullptr));
  EXPECT_TRUE(DispatcherStart(
      "high", 3, [&] { ran += "high "; }, nullptr, [](auto& event) { return event.level == 3; }));
  // An empty name with no task is refused at once.
  EXPECT_FALSE(DispatcherStart("", 1, nullptr, nullptr, nullptr));
  client.Run();
  EXPECT_EQ(ran, "high ");
  // Returning from the task does not end it; without this call "low" would keep waiting.
  DispatcherFinish("high");
  client.Run();
  EXPECT_EQ(ran, "high low ");
  EXPECT_FALSE(DispatcherStartSplash([] { ADD_FAILURE(); }));
}

}  // namespace
}  // namespace velmo
