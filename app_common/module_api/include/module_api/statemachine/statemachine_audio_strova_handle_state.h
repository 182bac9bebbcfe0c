#pragma once

#include "module_api/statemachine/open_media_trace_state.h"

namespace velmo_common::utils {

// Waits until the media engine pushes the local audio.
class VELMO_EXPORT StateMachineAudioStrovaHandleState : public ControlTraceState<velmosdk::IMeetingAudioCtrlDelegate> {
 public:
  using ControlTraceState::ControlTraceState;
  void StartWork(std::shared_ptr<void>&& data) override;
  void OnPushAudioComplete(bool enable, int ret_code, const char* ret_msg) override;
};

}  // namespace velmo_common::utils
