#pragma once

#include <memory>
#include <string>

#include "base/statemachine.h"
#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo {

// Logs the user in, or reconnects him after a failure that a reconnect may cure, and waits for the outcome. The run's
// data is that of StateMachineCheckAuthState, and login_param: {force_kick_other_device: bool (absent = true)}
// (optional). It shows nothing: view models tell of failures. There is no time-out.
//
// Finishes with the run's own event and "end_state_params", or with another event and the run's data. When the account
// is logged in elsewhere and that login may not be pushed out, the data then holds "code" and "msg".
class VELMO_EXPORT StateMachineAuthState : public base::statemachine::StateMachine::State {
 public:
  // The events other than the run's own. The first two mean that the login failed.
  enum Event : unsigned { kLoggedInElsewhere = 1, kFailed = 2, kCancelled = 0xFFFFFE };

  // `view_model`: whose action the run is, if any. It may close in any state that the outcome leads to.
  StateMachineAuthState(unsigned id, const std::string& name, framework::ViewModel* view_model = nullptr);
  ~StateMachineAuthState() override;
  void OnInit() override;
  void StartWork(std::shared_ptr<void>&& data) override;
  void OnCleanUp(bool cancelled) override;

  void OnEventAuthorizeStateUpdate(const Variant* event);

  // Asks the login module to log in as a velmosdk::AuthType, or to reconnect. The outcome arrives as an event.
  void Authorize(int auth_type);
  void Reconnect();

  // Returns whether reconnecting may cure the last login failure.
  bool ShouldReconnect();

 private:
  void Finish(Event event);
  void OnFailed(int32_t result);
  void EnterEndState();

  std::shared_ptr<Variant> run_;  // empty outside a run
  velmo_common::utils::ModelEvents events_;
};

// Whether a login failed because of the network.
VELMO_EXPORT bool IsNetworkCausedResult(int result);

}  // namespace velmo
