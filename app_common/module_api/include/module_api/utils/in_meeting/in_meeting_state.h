#pragma once

// The state of the running meeting.
namespace velmo_common::utils::inmeeting {

// Not on a desktop computer: always false.
bool IsAirplaySharing();
bool IsInQuickAirplayMeeting();
bool IsPreviewCastSharing();
bool IsInQuickPstnMeeting();
bool IsPhoneCalling();
bool IsAudioInterrupted();
bool IsSupportAudioInterruptAndResume();
bool IsSupportShowOtherMemberAudioInterruptUI();
bool ShouldRestartAudioWhenInterrupted();
bool IsSpotlightVideoMode();
bool IsThirdPartAppVisible();
bool IsWebShareCloudRecordEnable();

}  // namespace velmo_common::utils::inmeeting
