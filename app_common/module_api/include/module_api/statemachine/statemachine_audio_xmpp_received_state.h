#pragma once

#include "module_api/statemachine/open_media_trace_state.h"

namespace velmo_common::utils {

// Waits for the server's response to the request to push the local audio.
class VELMO_EXPORT StateMachineAudioXmppReceivedState : public ResponseTraceState<velmosdk::IMeetingAudioCtrlDelegate> {
 public:
  using ResponseTraceState::ResponseTraceState;
  void OnPushAudioResponse(bool is_push_complete) override;
};

}  // namespace velmo_common::utils
