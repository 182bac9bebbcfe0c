#include "module_api/utils/in_meeting/in_meeting_state.h"

#include "framework/models/in_meeting.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils::inmeeting {

bool IsInMeeting(bool include_joining) {
  return CallModel(models::in_meeting::kIsInMeeting) || (include_joining && IsJoiningMeeting());
}

bool IsJoiningMeeting() {
  const bool is_joining = CallModel(models::in_meeting::kIsJoining);
  return CallModel(models::in_meeting::kIsJoinPending) || is_joining;
}

bool IsAirplaySharing() { return false; }
bool IsInQuickAirplayMeeting() { return false; }
bool IsPreviewCastSharing() { return false; }
bool IsInQuickPstnMeeting() { return false; }
bool IsPhoneCalling() { return false; }
bool IsAudioInterrupted() { return false; }
bool IsSupportAudioInterruptAndResume() { return false; }
bool IsSupportShowOtherMemberAudioInterruptUI() { return false; }
bool ShouldRestartAudioWhenInterrupted() { return false; }
bool IsSpotlightVideoMode() { return false; }
bool IsThirdPartAppVisible() { return false; }
bool IsWebShareCloudRecordEnable() { return false; }

}  // namespace velmo_common::utils::inmeeting
