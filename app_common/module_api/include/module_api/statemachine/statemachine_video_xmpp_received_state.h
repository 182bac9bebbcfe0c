#pragma once

#include "module_api/statemachine/open_media_trace_state.h"

namespace velmo_common::utils {

// Waits for the server's response to the request to push the local video.
class VELMO_EXPORT StateMachineVideoXmppReceivedState : public ResponseTraceState<velmosdk::IMeetingVideoCtrlDelegate> {
 public:
  using ResponseTraceState::ResponseTraceState;
  void OnResponsePushVideo(bool is_push_complete) override;
};

}  // namespace velmo_common::utils
