#pragma once

#include "module_api/statemachine/open_media_trace_state.h"

namespace velmo_common::utils {

// Waits for the result of the microphone permission check.
class VELMO_EXPORT StateMachineCheckMicAccessState : public AccessTraceState {
 public:
  using AccessTraceState::AccessTraceState;
  void OnInit() override;
  void OnEventAudioMicAccessResult(const Variant* payload);
};

}  // namespace velmo_common::utils
