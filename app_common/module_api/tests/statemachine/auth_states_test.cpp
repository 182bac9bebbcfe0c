/*
 * Runs the login check state and the login state one at a time, each in its own state machine, and
 * compares the event and output they finish with. A test first gives the client its answers about
 * the current login, then builds a OneState, which starts the state at once. Later login changes
 * are fired through the client. The order matters: a state may finish while OneState is still
 * being constructed, so answers set afterwards would come too late.
 */
#include <gtest/gtest.h>

#include "framework/models/authorization.h"
#include "module_api/statemachine/statemachine_auth_state.h"
#include "module_api/statemachine/statemachine_check_auth_state.h"
#include "testing/client.h"

namespace velmo {
namespace {

namespace authorization = models::authorization;
using base::statemachine::StateMachine;
using platform_test::Map;

// Runs a single state, and records the event and data that it finishes with.
struct OneState : StateMachine::Delegate {
  // A null `data` starts the state without an input.
  OneState(std::shared_ptr<StateMachine::State> state, const Variant& data) {
    // The machine already exists here, because member initializers run before the constructor
    // body. Start may call back into this object before it returns, and by then `event` and `data`
    // are initialized too.
    machine->SetInitialState(state);
    machine->Start(data.IsNull() ? nullptr : std::make_shared<Variant>(data));
  }
  void WillEnterState(StateMachine*, std::shared_ptr<StateMachine::State>, std::shared_ptr<void>) override {}
  void WillExitState(StateMachine*, unsigned finished_with, std::shared_ptr<StateMachine::State>,
                     std::shared_ptr<void> output) override {
    event = finished_with;
    // The output arrives untyped, so this holds just for states that exit with a non-null Variant.
    data = *static_cast<Variant*>(output.get());
  }
  void WillAbort(StateMachine*, std::shared_ptr<StateMachine::State>, std::shared_ptr<void>) override {}

  // Stays 0 until the state exits. An abort leaves it at 0 as well.
  unsigned event = 0;
  Variant data;
  // Declared last and so destroyed first, while the fields that its callbacks write to still
  // exist.
  std::unique_ptr<StateMachine> machine = base::statemachine::CreateStateMachine("test", this, false);
};

// The user code comes from the URL that launched the client.
TEST(CheckAuthState, PassesOnTheUserCode) {
  // With auth_state 1, a user code leads to quick login and an empty one to the ordinary login
  // with a null parameter. With auth_state 8 the run is cancelled even though there is a code.
  // With auth_state 2 and the same auth_type as the input, the state ends with the caller's own
  // event, 1024.
  const struct {
    const char *login, *scheme;
    unsigned event;
    const char *key, *value;  // Expected in the state's output.
  } cases[] = {
      {R"({"auth_state": 1})", R"({"user_code": "c"})", StateMachineCheckAuthState::kQuickAuth, "quick_auth_param",
       R"({"user_code": "c"})"},
      {R"({"auth_state": 1})", R"({"user_code": ""})", StateMachineCheckAuthState::kAuthorize, "quick_auth_param",
       "null"},
      {R"({"auth_state": 8})", R"({"user_code": "c"})", StateMachineCheckAuthState::kCancelled, "quick_auth_param",
       "null"},
      {R"({"auth_state": 2, "auth_type": 1})", R"({"user_code": ""})", 1024, "end_state_params",
       R"({"scheme_param": {"user_code": ""}})"},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(std::string(test.login) + test.scheme);
    platform_test::Client client;
    client.Answer(authorization::kQueryAuthData, Map(test.login));
    // The input brings its own end_state_params with code 9. In the last case the output holds the
    // scheme parameter there instead.
    Variant data = Map(R"({"auth_type": 1, "end_state_transition_event": 1024, "end_state_params": {"code": "9"}})");
    data.Set("scheme_param", Map(test.scheme));
    OneState run(std::make_shared<StateMachineCheckAuthState>(1, "check"), data);
    EXPECT_EQ(run.event, test.event);
    EXPECT_EQ(run.data[test.key], Map(test.value));
  }
}

TEST(AuthState, FinishesImmediatelyIfAlreadyLoggedIn) {
  platform_test::Client client;
  client.Answer(authorization::kGetAuthState, Map(R"({"auth_state": 2})"));
  // The auth_type matches the one in the input, so the existing login is good enough and no
  // authorization call is made.
  client.Answer(authorization::kQueryAuthData, Map(R"({"auth_type": 1})"));
  OneState run(std::make_shared<StateMachineAuthState>(2, "auth"),
               Map(R"({"auth_type": 1, "end_state_transition_event": 1024, "end_state_params": {"code": "9"}})"));
  EXPECT_EQ(run.event, 1024u);
  // The output is the content of end_state_params itself, not the whole input.
  EXPECT_EQ(run.data, Map(R"({"code": "9"})"));
  EXPECT_TRUE(client.Calls(authorization::kAuthorizeAsUser).empty());
}

TEST(AuthState, FailsInsteadOfKickingTheOtherDeviceIfForceKickIsOff) {
  platform_test::Client client;
  client.Answer(authorization::kGetAuthState, Map(R"({"auth_state": 1})"));
  OneState run(std::make_shared<StateMachineAuthState>(2, "auth"),
               Map(R"({"auth_type": 1, "login_param": {"force_kick_other_device": false}})"));
  // The state starts with auth_state 1 and waits. The conflict with the other device is reported
  // afterwards, through this event, and must come out as code -1012 without a kick-out being
  // confirmed.
  client.Fire(authorization::kAuthStateChanged, Map(R"({"auth_state": 5, "auth_result": 5039})"));
  EXPECT_EQ(run.data.GetInt32("code"), -1012);
  EXPECT_EQ(run.data.GetString("msg"), "Account Already Login");
  EXPECT_TRUE(client.Calls(authorization::kConfirmKickOut).empty());
}

// Otherwise, the run would continue when the next person logs in. kQueryAuthData has no answer here, because the client
// may give none while nobody is logged in.
TEST(AuthState, IsCancelledAfterALogoutUnlessALoginIsInProgress) {
  constexpr int kLoggingIn = 3;
  // Equals the initial value of OneState::event, so it means that the state has not exited.
  constexpr unsigned kStillWaiting = 0;
  const struct {
    // A null login state counts as nobody being logged in, just like kAuthStateNone. With state 3
    // the logout must not end the run.
    Variant login;
    unsigned event;
  } cases[] = {
      {VariantMap{{"auth_state", velmosdk::kAuthStateNone}}, StateMachineAuthState::kCancelled},
      {Variant::Null(), StateMachineAuthState::kCancelled},
      {VariantMap{{"auth_state", kLoggingIn}}, kStillWaiting},
  };
  for (const auto& [login, event] : cases) {
    platform_test::Client client;
    client.Answer(authorization::kGetAuthState, login);
    OneState run(std::make_shared<StateMachineAuthState>(2, "auth"), Map(R"({"auth_type": 1})"));
    client.Fire(authorization::kLoggedOut);
    // The event is read after this, so the cancellation need not happen within Fire itself.
    client.Run(3000);
    EXPECT_EQ(run.event, event) << login.ToJsonStr();
  }
}

TEST(AuthStates, EndWithoutLoggingInIfThereIsNoInput) {
  platform_test::Client client;
  // The null Variant makes OneState start the machine with a null pointer. The two states answer
  // this differently: the check is cancelled, while the login fails.
  EXPECT_EQ(OneState(std::make_shared<StateMachineCheckAuthState>(1, "check"), Variant()).event,
            StateMachineCheckAuthState::kCancelled);
  EXPECT_EQ(OneState(std::make_shared<StateMachineAuthState>(2, "auth"), Variant()).event,
            StateMachineAuthState::kFailed);
  EXPECT_TRUE(client.Calls(authorization::kAuthorizeAsUser).empty());
}

}  // namespace
}  // namespace velmo
