#pragma once

#include "module_api/statemachine/open_media_trace_state.h"

namespace velmo_common::utils {

// Ends a run in which the camera could not be opened.
class VELMO_EXPORT StateMachineVideoFileCaseState : public FailureTraceState {
 public:
  using FailureTraceState::FailureTraceState;
};

}  // namespace velmo_common::utils
