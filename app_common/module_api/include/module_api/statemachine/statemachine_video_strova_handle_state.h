#pragma once

#include "module_api/statemachine/open_media_trace_state.h"

namespace velmo_common::utils {

// Waits until the media engine pushes the local video.
class VELMO_EXPORT StateMachineVideoStrovaHandleState : public ControlTraceState<velmosdk::IMeetingVideoCtrlDelegate> {
 public:
  using ControlTraceState::ControlTraceState;
  void OnPushVideoComplete(bool enable, int ret_code, const char* ret_msg) override;
};

}  // namespace velmo_common::utils
