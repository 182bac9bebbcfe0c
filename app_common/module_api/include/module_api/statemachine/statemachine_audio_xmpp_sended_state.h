#pragma once

#include "module_api/statemachine/open_media_trace_state.h"

namespace velmo_common::utils {

// Waits until the request to push the local audio has been sent.
class VELMO_EXPORT StateMachineAudioXmppSendedState : public ControlTraceState<velmosdk::IMeetingAudioCtrlDelegate> {
 public:
  using ControlTraceState::ControlTraceState;
  void OnRequsetPushAudio(bool is_request_push, bool is_grant, bool is_host_operation) override;
};

}  // namespace velmo_common::utils
