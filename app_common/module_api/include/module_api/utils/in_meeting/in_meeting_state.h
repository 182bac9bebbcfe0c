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

// Queries the state of the current meeting. A check returns false if the state is unknown. A `user` parameter is a user
// record (see members/user_record.h). Main thread only.
namespace velmo_common::utils::inmeeting {

// With `include_joining`, also returns true while a join is in progress.
VELMO_EXPORT bool IsInMeeting(bool include_joining);

VELMO_EXPORT bool IsJoiningMeeting();
VELMO_EXPORT bool IsInWaitingRoom();

// Returns whether the client has connected to the meeting's audio and video session.
VELMO_EXPORT bool IsMediaRoomJoined();

// `meeting_id` is in decimal.
VELMO_EXPORT bool IsCurrentMeeting(const std::string& meeting_id);

// ---- Meeting type and mode ----

// Returns the velmosdk::kMeetingType* value, or -1 if it is unknown.
VELMO_EXPORT int64_t GetCurrentMeetingType();

// Returns kMeetingModeNone if the model call fails. utils::GetMeetingMode() returns whatever the model wrote even then.
VELMO_EXPORT velmo::InMeeting::MeetingMode GetMeetingMode();

VELMO_EXPORT bool IsInScreenShareMode();

// Returns whether the meeting was created for casting a screen, or a cast is running.
VELMO_EXPORT bool IsCastMeeting();

// Returns whether the in-meeting model reports the room mode "cast".
VELMO_EXPORT bool IsCastMeetingMode();

// Returns whether the user is in a meeting that hides other people's video.
VELMO_EXPORT bool IsAudioMode();

VELMO_EXPORT bool IsCustomLayoutMeeting();
VELMO_EXPORT bool IsTogetherModeMeeting();

// ---- The local user ----

// Returns whether the user's audio is disconnected, so that they can neither hear nor speak.
VELMO_EXPORT bool IsAudioConnectModeNone();

VELMO_EXPORT bool IsSelfVideoOn();

// Returns whether the user is sharing their screen.
VELMO_EXPORT bool IsSelfSubVideoOn();

// Returns whether this device, rather than another of the user's devices, is sharing a web page.
VELMO_EXPORT bool IsSelfDeviceWebShare();

VELMO_EXPORT bool IsMultipleDevicesJoinedInMeeting();

// Returns whether the user's audio is connected on another of their devices.
VELMO_EXPORT bool IsAudioConnectedByOtherInstance();

// ---- Hiding users ----

// Returns whether users without video are hidden.
VELMO_EXPORT bool NeedHideNoVideoMeetingUser();

VELMO_EXPORT bool NeedHideSelf();

// ---- Sharing ----

// Returns whether anyone is sharing a screen or a web page.
VELMO_EXPORT bool IsSharing();

VELMO_EXPORT bool IsScreenSharing();
VELMO_EXPORT bool IsScreenSharingBySelf();

// Both return whether another participant's screen is being received.
VELMO_EXPORT bool HasOtherScreenShareUser();
VELMO_EXPORT bool IsSubVideoOnAdaptPreviewCast();

VELMO_EXPORT bool IsWebSharing();
VELMO_EXPORT bool IsWebSharingBySelf();

// Also returns true if another of the user's own devices is sharing.
VELMO_EXPORT bool IsWebSharingByOther();

VELMO_EXPORT bool IsWebSharingFolded();
VELMO_EXPORT bool IsSharingWhiteboard();
VELMO_EXPORT bool IsWhiteboardSignal();
VELMO_EXPORT bool IsKavrelDocSharing();
VELMO_EXPORT bool IsTeamlyDocSharing();

// Returns whether a web app that has its own window is being shared.
VELMO_EXPORT bool IsSubwindowShare();

VELMO_EXPORT bool IsSupportScreenCaptureSettings();
VELMO_EXPORT bool IsSupportRoomoraP2PCastMode();

// ---- Recording ----

VELMO_EXPORT bool IsCloudRecording();

// Returns whether `user` is sharing a web page while a cloud recording is running.
VELMO_EXPORT bool IsWebShareAndCloudRecording(const Variant& user);

VELMO_EXPORT bool IsWebShareLocalRecordEnable();

// ---- Other queries ----

// Returns whether the user has video to show.
VELMO_EXPORT bool IsVideoUser(const Variant& user);

// Returns the boolean result of `function` in the meeting settings model.
VELMO_EXPORT bool GetSettingsModelSwitchState(velmo::MeetingSettings::MeetingSettingsCallFunc function);

VELMO_EXPORT bool IsMultiScreenLockEnable();
VELMO_EXPORT bool GetVocalEnhancementFeatureVisible();

// Reads the server switch "inmeeting_tab_switch" on the first call, and returns that value for the rest of the process.
VELMO_EXPORT bool GetInmeetingTabUISwitch();

VELMO_EXPORT bool SupportWideSidebarGraySwitch();
VELMO_EXPORT bool IsOpenAppInBlockListByAppId(const std::string& app_id);

// Returns whether `data` is Base64 that decodes to a non-empty string. `data` may be null.
VELMO_EXPORT bool IsValidCustomerData(const char* data);

// These always return false.
VELMO_EXPORT bool IsAirplaySharing();
VELMO_EXPORT bool IsInQuickAirplayMeeting();
VELMO_EXPORT bool IsPreviewCastSharing();
VELMO_EXPORT bool IsInQuickPstnMeeting();
VELMO_EXPORT bool IsPhoneCalling();
VELMO_EXPORT bool IsAudioInterrupted();
VELMO_EXPORT bool IsSupportAudioInterruptAndResume();
VELMO_EXPORT bool IsSupportShowOtherMemberAudioInterruptUI();
VELMO_EXPORT bool ShouldRestartAudioWhenInterrupted();
VELMO_EXPORT bool IsThirdPartAppVisible();
VELMO_EXPORT bool IsWebShareCloudRecordEnable();

// Always returns false. To find out whether spotlight mode is on, call utils::IsSpotlightVideoMode() in
// layout/spotlight_video.h.
VELMO_EXPORT bool IsSpotlightVideoMode();

}  // namespace velmo_common::utils::inmeeting
