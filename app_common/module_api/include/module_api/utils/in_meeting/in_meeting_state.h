#pragma once

#include <cstdint>
#include <string>

#include "framework/models/meeting_settings.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/meeting/current_meeting.h"

namespace velmo::MeetingSettings {
using MeetingSettingsCallFunc = models::meeting_settings::Call;
}

// The state of the running meeting. What isn't known is false. `user` is a user's record. Main looper.
namespace velmo_common::utils::inmeeting {

VELMO_EXPORT bool IsInMeeting(bool include_joining);  // also while one is being joined
VELMO_EXPORT bool IsJoiningMeeting();
VELMO_EXPORT bool IsInWaitingRoom();
VELMO_EXPORT bool IsMediaRoomJoined();
VELMO_EXPORT bool IsCurrentMeeting(const std::string& meeting_id);  // in decimal

// ---- What kind of meeting ----

VELMO_EXPORT int64_t GetCurrentMeetingType();  // a velmosdk::kMeetingType; -1 when unknown
VELMO_EXPORT velmo::InMeeting::MeetingMode
GetMeetingMode();  // unlike the one in utils, 0 when the model refuses to tell
VELMO_EXPORT bool IsInScreenShareMode();
VELMO_EXPORT bool IsCastMeeting();
VELMO_EXPORT bool IsCastMeetingMode();
VELMO_EXPORT bool IsAudioMode();  // without video
VELMO_EXPORT bool IsCustomLayoutMeeting();
VELMO_EXPORT bool IsTogetherModeMeeting();

// ---- The local user ----

VELMO_EXPORT bool IsAudioConnectModeNone();  // neither hears nor speaks
VELMO_EXPORT bool IsSelfVideoOn();
VELMO_EXPORT bool IsSelfSubVideoOn();  // shares the screen
VELMO_EXPORT bool IsSelfDeviceWebShare();
VELMO_EXPORT bool IsMultipleDevicesJoinedInMeeting();
VELMO_EXPORT bool IsAudioConnectedByOtherInstance();  // on another device of the same user

// ---- Who isn't shown ----

VELMO_EXPORT bool NeedHideNoVideoMeetingUser();  // users without video
VELMO_EXPORT bool NeedHideSelf();

// ---- Sharing ----

VELMO_EXPORT bool IsSharing();  // a screen or a web page
VELMO_EXPORT bool IsScreenSharing();
VELMO_EXPORT bool IsScreenSharingBySelf();
VELMO_EXPORT bool HasOtherScreenShareUser();
VELMO_EXPORT bool IsSubVideoOnAdaptPreviewCast();  // the same
VELMO_EXPORT bool IsWebSharing();
VELMO_EXPORT bool IsWebSharingBySelf();
VELMO_EXPORT bool IsWebSharingByOther();
VELMO_EXPORT bool IsWebSharingFolded();
VELMO_EXPORT bool IsSharingWhiteboard();
VELMO_EXPORT bool IsWhiteboardSignal();
VELMO_EXPORT bool IsKavrelDocSharing();
VELMO_EXPORT bool IsTeamlyDocSharing();
VELMO_EXPORT bool IsSubwindowShare();  // of a web app that has a window of its own
VELMO_EXPORT bool IsSupportScreenCaptureSettings();
VELMO_EXPORT bool IsSupportRoomoraP2PCastMode();

// ---- Recording ----

VELMO_EXPORT bool IsCloudRecording();
VELMO_EXPORT bool IsWebShareAndCloudRecording(const Variant& user);  // the user's web page is in the recording
VELMO_EXPORT bool IsWebShareLocalRecordEnable();

// ---- Rarer ----

VELMO_EXPORT bool IsVideoUser(const Variant& user);  // has video to show
VELMO_EXPORT bool GetSettingsModelSwitchState(
    velmo::MeetingSettings::MeetingSettingsCallFunc function);  // a switch of the meeting
VELMO_EXPORT bool IsMultiScreenLockEnable();
VELMO_EXPORT bool GetVocalEnhancementFeatureVisible();
VELMO_EXPORT bool GetInmeetingTabUISwitch();  // keeps to its first answer until the process ends
VELMO_EXPORT bool SupportWideSidebarGraySwitch();
VELMO_EXPORT bool IsOpenAppInBlockListByAppId(const std::string& app_id);
VELMO_EXPORT bool IsValidCustomerData(const char* data);  // Base64 of some text

// Not on a desktop computer: always false.
VELMO_EXPORT bool IsAirplaySharing();
VELMO_EXPORT bool IsInQuickAirplayMeeting();
VELMO_EXPORT bool IsPreviewCastSharing();
VELMO_EXPORT bool IsInQuickPstnMeeting();
VELMO_EXPORT bool IsPhoneCalling();
VELMO_EXPORT bool IsAudioInterrupted();
VELMO_EXPORT bool IsSupportAudioInterruptAndResume();
VELMO_EXPORT bool IsSupportShowOtherMemberAudioInterruptUI();
VELMO_EXPORT bool ShouldRestartAudioWhenInterrupted();
VELMO_EXPORT bool IsSpotlightVideoMode();
VELMO_EXPORT bool IsThirdPartAppVisible();
VELMO_EXPORT bool IsWebShareCloudRecordEnable();

}  // namespace velmo_common::utils::inmeeting
