#include "module_api/utils/in_meeting/in_meeting_state.h"

namespace velmo_common::utils::inmeeting {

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
