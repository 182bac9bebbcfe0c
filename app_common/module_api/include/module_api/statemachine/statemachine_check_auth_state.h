#pragma once

#include <memory>

#include "base/statemachine.h"
#include "module_api/export.h"

// First state of a run that needs a login: decides at once where it goes. The run's data is a map {auth_type: int32,
// end_state_transition_event: uint32, end_state_params: any, scheme_param: map with the "user_code" of the address with
// which the client was opened (optional)}. Client modules know the class in the global namespace.
class VELMO_EXPORT StateMachineCheckAuthState : public base::statemachine::StateMachine::State {
 public:
  // With any of these it hands the run's data on. Where the login is there already, it finishes with the run's own
  // event and hands on "end_state_params".
  enum Event : unsigned {
    kAuthorize = 1,
    kCancelled = 2,
    kQuickAuth = 0xFFFFFF,  // the data then holds quick_auth_param: {user_code}
  };

  using State::State;
  void StartWork(std::shared_ptr<void>&& data) override;
};
