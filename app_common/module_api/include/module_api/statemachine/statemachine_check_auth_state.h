#pragma once

#include <memory>

#include "base/statemachine.h"
#include "module_api/export.h"

// The first state of a state machine that requires a login. It checks the login and finishes immediately. Its input is
// a Variant map:
//
//   auth_type: int32                    The login that is required, a velmosdk::AuthType.
//   end_state_transition_event: uint32  The event to finish with once the user is logged in.
//   end_state_params: map               The data to pass on with that event.
//   scheme_param: map (optional)        Holds the "user_code" of the URL that launched the client.
//
// If the user is already logged in and "scheme_param" has a "user_code", the data that is passed on also gets a nested
// map "end_state_params", which holds "scheme_param".
//
// Without an input, it finishes with kCancelled.
//
// The class is in the global namespace because client modules refer to it there.
class VELMO_EXPORT StateMachineCheckAuthState : public base::statemachine::StateMachine::State {
 public:
  // If the user is not logged in as required, the state finishes with one of these events and passes on its input.
  enum Event : unsigned {
    kAuthorize = 1,
    kCancelled = 2,
    kQuickAuth = 0xFFFFFF,  // Adds quick_auth_param: {user_code} to the input.
  };

  using State::State;
  void StartWork(std::shared_ptr<void>&& data) override;
};
