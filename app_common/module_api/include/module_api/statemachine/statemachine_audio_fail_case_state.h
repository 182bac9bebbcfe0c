#pragma once

#include "module_api/statemachine/open_media_trace_state.h"

namespace velmo_common::utils {

// Ends a run in which the microphone could not be opened.
class VELMO_EXPORT StateMachineAudioFileCaseState : public FailureTraceState {
 public:
  using FailureTraceState::FailureTraceState;
};

}  // namespace velmo_common::utils
