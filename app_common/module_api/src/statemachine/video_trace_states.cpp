#include "framework/models/in_meeting_video.h"
#include "module_api/statemachine/statemachine_check_camera_access.h"
#include "module_api/statemachine/statemachine_video_strova_handle_state.h"
#include "module_api/statemachine/statemachine_video_xmpp_received_state.h"
#include "module_api/statemachine/statemachine_video_xmpp_sended_state.h"
#include "module_api/utils/foundation/log.h"

namespace velmo_common::utils {

void StateMachineCheckCameraAccessState::OnInit() {
  events_.Subscribe({{models::in_meeting_video::kCameraAccessResult,
                      Handler(this, &StateMachineCheckCameraAccessState::OnEventVideoCameraAccessResult)}});
}

void StateMachineCheckCameraAccessState::OnEventVideoCameraAccessResult(const Variant* payload) {
  FinishWithAccessResult(payload, "is_camera_access", "[video_trace][CheckCameraAccess]");
}

void StateMachineVideoXmppSendedState::OnRequsetPushVideo(bool is_request_push, bool is_grant, int open_video_scene) {
  VELMO_LOG(Trace) << "[video_trace][XmppSend] request push video, is_request_push : " << is_request_push
                   << " , is_grant: " << is_grant << " , open_video_scene: " << open_video_scene;
  Finish(is_request_push);
}

void StateMachineVideoXmppReceivedState::OnResponsePushVideo(bool is_push_complete) {
  VELMO_LOG(Trace) << "[video_trace][XmppReceive] received video push, is_push_complete : " << is_push_complete;
  Finish(is_push_complete);
}

void StateMachineVideoStrovaHandleState::OnPushVideoComplete(bool enable, int ret_code, const char* ret_msg) {
  FinishWithEngineResult("[video_trace][strovahandle] strovahandle", enable, ret_code, ret_msg);
}

}  // namespace velmo_common::utils
