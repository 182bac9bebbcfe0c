#pragma once

// The state of the running meeting. Main looper.
namespace velmo_common::utils::inmeeting {

bool IsInMeeting(bool include_joining);  // also while one is being joined
bool IsJoiningMeeting();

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
