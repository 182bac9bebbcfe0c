#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "base/statemachine.h"
#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/timer.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo {

// A state that logs the user in and waits for the outcome. If the previous login failed for a recoverable reason, it
// reconnects instead. It does not reconnect after a failure that arrives while it waits. It shows no UI, because view
// models report failures, and it has no timeout.
//
// If a visitor's login is under way but a user's is required, it requests the user's once the visitor's has ended. It
// finishes with kCancelled if somebody logs out and no other login follows within a few seconds.
//
// Its input is the map described for StateMachineCheckAuthState, optionally with login_param: {force_kick_other_device:
// bool (default true)}.
//
// On success, it finishes with the input's "end_state_transition_event" and passes on "end_state_params". Otherwise it
// finishes with an Event and passes on the input. For kLoggedInElsewhere, it adds "code" and "msg" to the input.
class VELMO_EXPORT StateMachineAuthState : public base::statemachine::StateMachine::State {
 public:
  // kLoggedInElsewhere means that the account is logged in on another device and "force_kick_other_device" is false.
  enum Event : unsigned { kLoggedInElsewhere = 1, kFailed = 2, kCancelled = 0xFFFFFE };

  // `view_model` is the view model that started the state machine, if any. A later state may safely close that view
  // model's page.
  StateMachineAuthState(unsigned id, const std::string& name, framework::ViewModel* view_model = nullptr);

  ~StateMachineAuthState() override;
  void OnInit() override;

  // Finishes with kFailed if `data` is null.
  void StartWork(std::shared_ptr<void>&& data) override;

  void OnCleanUp(bool cancelled) override;

  void OnEventAuthorizeStateUpdate(const Variant* event);

  // Asks the login module to log in as a velmosdk::AuthType, or to reconnect. The outcome arrives as an event.
  void Authorize(int auth_type);
  void Reconnect();

  // Returns whether reconnecting may fix the last login failure.
  bool ShouldReconnect();

 private:
  void Finish(Event event);
  void OnFailed(int32_t result);
  void EnterEndState();

  // Returns the result of kQueryAuthData, or of kGetAuthState if that is empty. Returns nothing if the run ends during
  // the calls.
  std::optional<Variant> ReadLogin();

  // Requests a user's login if the run may still do so. Otherwise, cancels the run unless a login is under way.
  void CheckLogin();

  std::shared_ptr<Variant> run_;  // The input. Null while the state is not running.

  // Whether a user is required, and the run has neither requested that login nor seen a logout.
  bool may_request_user_ = false;

  std::unique_ptr<velmo_common::utils::timer::VelTimer> login_check_;  // Calls CheckLogin(). Never null.
  velmo_common::utils::ModelEvents events_;
};

// Returns whether the login result `result` is a network error.
VELMO_EXPORT bool IsNetworkCausedResult(int result);

}  // namespace velmo
