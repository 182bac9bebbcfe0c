#pragma once

#include <cstdint>
#include <string>

#include "framework/models/meeting_settings.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/meeting/current_meeting.h"

namespace velmo::MeetingSettings {
using MeetingSettingsCallFunc = models::meeting_settings::Call;
}

// The state of the running meeting. What isn't known is false. `user` is a user's record. Main looper.
namespace velmo_common::utils::inmeeting {

bool IsInMeeting(bool include_joining);  // also while one is being joined
bool IsJoiningMeeting();
bool IsInWaitingRoom();
bool IsMediaRoomJoined();
bool IsCurrentMeeting(const std::string& meeting_id);  // in decimal

// ---- What kind of meeting ----

int64_t GetCurrentMeetingType();                 // a velmosdk::kMeetingType; -1 when unknown
velmo::InMeeting::MeetingMode GetMeetingMode();  // unlike the one in utils, 0 when the model refuses to tell
bool IsInScreenShareMode();
bool IsCastMeeting();
bool IsCastMeetingMode();
bool IsAudioMode();  // without video
bool IsCustomLayoutMeeting();
bool IsTogetherModeMeeting();

// ---- The local user ----

bool IsAudioConnectModeNone();  // neither hears nor speaks
bool IsSelfVideoOn();
bool IsSelfSubVideoOn();  // shares the screen
bool IsSelfDeviceWebShare();
bool IsMultipleDevicesJoinedInMeeting();
bool IsAudioConnectedByOtherInstance();  // on another device of the same user

// ---- Who isn't shown ----

bool NeedHideNoVideoMeetingUser();  // users without video
bool NeedHideSelf();

// ---- Sharing ----

bool IsSharing();  // a screen or a web page
bool IsScreenSharing();
bool IsScreenSharingBySelf();
bool HasOtherScreenShareUser();
bool IsSubVideoOnAdaptPreviewCast();  // the same
bool IsWebSharing();
bool IsWebSharingBySelf();
bool IsWebSharingByOther();
bool IsWebSharingFolded();
bool IsSharingWhiteboard();
bool IsWhiteboardSignal();
bool IsKavrelDocSharing();
bool IsTeamlyDocSharing();
bool IsSubwindowShare();  // of a web app that has a window of its own
bool IsSupportScreenCaptureSettings();
bool IsSupportRoomoraP2PCastMode();

// ---- Recording ----

bool IsCloudRecording();
bool IsWebShareAndCloudRecording(const Variant& user);  // the user's web page is in the recording
bool IsWebShareLocalRecordEnable();

// ---- Rarer ----

bool IsVideoUser(const Variant& user);                                                       // has video to show
bool GetSettingsModelSwitchState(velmo::MeetingSettings::MeetingSettingsCallFunc function);  // a switch of the meeting
bool IsMultiScreenLockEnable();
bool GetVocalEnhancementFeatureVisible();
bool GetInmeetingTabUISwitch();  // keeps to its first answer until the process ends
bool SupportWideSidebarGraySwitch();
bool IsOpenAppInBlockListByAppId(const std::string& app_id);
bool IsValidCustomerData(const char* data);  // Base64 of some text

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
