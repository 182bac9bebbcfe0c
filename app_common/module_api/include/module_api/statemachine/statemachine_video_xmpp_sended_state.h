#pragma once

#include "module_api/statemachine/open_media_trace_state.h"

namespace velmo_common::utils {

// Waits until the request to push the local video has been sent.
class VELMO_EXPORT StateMachineVideoXmppSendedState : public ControlTraceState<velmosdk::IMeetingVideoCtrlDelegate> {
 public:
  using ControlTraceState::ControlTraceState;
  void OnRequsetPushVideo(bool is_request_push, bool is_grant, int open_video_scene) override;
};

}  // namespace velmo_common::utils
