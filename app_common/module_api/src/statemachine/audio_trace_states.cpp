#include "framework/models/in_meeting_audio.h"
#include "module_api/statemachine/statemachine_audio_strova_handle_state.h"
#include "module_api/statemachine/statemachine_audio_xmpp_received_state.h"
#include "module_api/statemachine/statemachine_audio_xmpp_sended_state.h"
#include "module_api/statemachine/statemachine_check_mic_access_user.h"
#include "module_api/utils/foundation/log.h"

namespace velmo_common::utils {

void StateMachineCheckMicAccessState::OnInit() {
  events_.Subscribe({{models::in_meeting_audio::kMicAccessResult,
                      Handler(this, &StateMachineCheckMicAccessState::OnEventAudioMicAccessResult)}});
}

void StateMachineCheckMicAccessState::OnEventAudioMicAccessResult(const Variant* payload) {
  FinishWithAccessResult(payload, "is_mic_access", "[audio_trace][CheckMicAccess]");
}

void StateMachineAudioXmppSendedState::OnRequsetPushAudio(bool is_request_push, bool is_grant, bool is_host_operation) {
  VELMO_LOG(Trace) << "[audio_trace][XmppSend] Resquest Push audio, is_request_push : " << is_request_push
                   << " , is_grant: " << is_grant << " , is_host_operation: " << is_host_operation;
  Finish(is_request_push);
}

void StateMachineAudioXmppReceivedState::OnPushAudioResponse(bool is_push_complete) {
  VELMO_LOG(Trace) << "[audio_trace][XmppReceive] received audio push, is_push_complete : " << is_push_complete;
  Finish(is_push_complete);
}

void StateMachineAudioStrovaHandleState::StartWork(std::shared_ptr<void>&& data) {
  VELMO_LOG(Trace) << "[audio_trace][StrovaHandle] Resquest Push audio, is_request_push : ";
}

void StateMachineAudioStrovaHandleState::OnPushAudioComplete(bool enable, int ret_code, const char* ret_msg) {
  FinishWithEngineResult("[audio_trace][strova handle] strova handle audio push", enable, ret_code, ret_msg);
}

}  // namespace velmo_common::utils
