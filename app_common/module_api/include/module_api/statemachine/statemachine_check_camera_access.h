#pragma once

#include "module_api/statemachine/open_media_trace_state.h"

namespace velmo_common::utils {

// Waits for the result of the camera permission check.
class VELMO_EXPORT StateMachineCheckCameraAccessState : public AccessTraceState {
 public:
  using AccessTraceState::AccessTraceState;
  void OnInit() override;
  void OnEventVideoCameraAccessResult(const Variant* payload);
};

}  // namespace velmo_common::utils
