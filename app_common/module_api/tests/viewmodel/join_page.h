/*
 * Provides a small page whose join needs a login, and a function that sets the login state the
 * tests report. An action enters the authorization state machine with the required account type;
 * after the login the machine runs the join state, and the page writes the result as text into one
 * property. Failed, cancelled and aborted attempts end in that property too, through the delegate
 * callbacks.
 */
#pragma once

#include <memory>
#include <string>

#include "framework/models/authorization.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/viewmodel/auth/authorize_view_model.h"
#include "testing/client.h"
#include "velmosdk/types.h"

namespace velmo {

// A page whose join action requires a login. It shows the outcome in the property kShown.
class JoinPage : public AuthorizeViewModelT<framework::StatefulViewModel>,
                 public AuthorizeViewModelBase::StateMachine::Delegate {
 public:
  enum Action { kJoin = 1, kJoinAsVisitor = 2 };
  enum Property { kShown = 1 };
  enum State : unsigned { kJoinState = 24 };  // Must differ from the AuthStateId values.

  JoinPage() {
    SetupAuthStateMachine({{kJoinEvent, std::make_shared<StateMachine::State>(
                                            kJoinState, "join",
                                            [this](auto&& params) {
                                              // The machine passes the action's arguments on as an
                                              // untyped pointer, so the cast relies on them being
                                              // a Variant.
                                              Show("joined " + static_cast<Variant*>(params.get())->AsStr());
                                              return base::statemachine::MakeStateResult();
                                            })}},
                          this);
  }

  void HandleAction(int action, const Variant* arguments) override {
    // Any action other than kJoin counts as a join for which a visitor login is enough.
    HandleActionWithAuthStateMachine(action == kJoin ? velmosdk::kAuthTypeUser : velmosdk::kAuthTypeVisitor, kJoinEvent,
                                     arguments);
  }

  // Reports the two unsuccessful ends; success is shown by the join state itself.
  void WillEnterState(StateMachine*, std::shared_ptr<StateMachine::State> state, std::shared_ptr<void>) override {
    if (state->id() == kAuthFailedState) Show("failed");
    if (state->id() == kAuthCancelledState) Show("cancelled");
  }
  void WillExitState(StateMachine*, unsigned, std::shared_ptr<StateMachine::State>, std::shared_ptr<void>) override {}
  void WillAbort(StateMachine*, std::shared_ptr<StateMachine::State>, std::shared_ptr<void>) override {
    Show("dropped");
  }

  using AuthorizeViewModelT::CheckAuthorizeBeforeAction;
  using AuthorizeViewModelT::ShouleIgnoreSchemeMission;

 private:
  static constexpr unsigned kJoinEvent = 1024;
  void Show(const std::string& text) { SetPropValue(kShown, text); }
};

// Sets the login state that the login module reports.
inline void SetLogin(platform_test::Client& client, int state, int type, int result = 0) {
  Variant login;
  login.Set("auth_state", state);
  login.Set("auth_type", type);
  login.Set("auth_result", result);
  client.Answer(models::authorization::kGetAuthState, login);
  client.Answer(models::authorization::kGetAuthResult, login);
  // The login is captured by value because the answer is used after this function has returned.
  client.Answer(models::authorization::kQueryAuthData, [login, state](const Variant*, Variant* result) {
    if (result) *result = login;
    return state == velmosdk::kAuthStateAuthorized;  // The result is written even if the call returns false.
  });
}

}  // namespace velmo
