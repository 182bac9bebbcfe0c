#pragma once

#include <string>
#include <tuple>

#include "base/json.h"
#include "module_api/export.h"
#include "module_api/utils/in_meeting/layout/window_type.h"
#include "velmosdk/client_types.h"

// Reads and changes the current meeting's settings, and checks what they allow the local user to do. Main thread only.
namespace velmo_common::utils::meetingsettings {

// ---- Permissions of the local user. These always return true for hosts and co-hosts. ----

VELMO_EXPORT bool IsAllowOpenVideo();
VELMO_EXPORT bool IsAllowRenaming();
VELMO_EXPORT bool CanOpenAppCooperationPermission();

// Returns true only for hosts and co-hosts.
VELMO_EXPORT bool IsAllowShareOpenAppByRoleType();

// ---- Features of the meeting ----

// These return whether hosts can control who may turn on their video, and who may rename themselves.
VELMO_EXPORT bool IsFeatureOpenVideoEnable();
VELMO_EXPORT bool IsFeatureRenamingEnable();

VELMO_EXPORT bool IsFeatureWatermarkSettingEnable();
VELMO_EXPORT bool IsOnlyHostStartCollaboration();
VELMO_EXPORT bool IsOpenAppCooperationEnable();

// ---- Joining from several devices ----

VELMO_EXPORT bool IsAllowMultiDeviceJoin();

// Returns whether the user chose the setting explicitly, in which case other settings do not turn it off.
VELMO_EXPORT bool IsAllowMultiDeviceJoinSetByUser();

VELMO_EXPORT void AllowMultiDeviceJoin(bool allow);
VELMO_EXPORT void ToggleAllowMultiDeviceJoinSetting();

// Returns whether enabling the waiting room, locking the meeting or restricting who may join would turn off joining
// from several devices.
VELMO_EXPORT bool IsMultiDeviceJoinWillBeDisabledByLinkageSwitch();

// ---- Chat ----

VELMO_EXPORT velmo::PrivateChatAuthority::AllowChatPolicy GetAllowChatPolicy();
VELMO_EXPORT void SetAllowChatPolicy(velmo::PrivateChatAuthority::AllowChatPolicy policy);
VELMO_EXPORT void SetWaitingRoomChatPolicy(velmo::PrivateChatAuthority::AllowChatWaitingRoom policy);
VELMO_EXPORT bool CanShareOpenAppForChatPolicy();

// ---- Always showing the toolbar ----

VELMO_EXPORT bool GetShowToolbarAlwaysStatus(velmo::InMeetingWindow::WindowType window);

// Returns false if the request is refused.
VELMO_EXPORT bool RequestShowToolbarAlwaysStatusChange(const std::string& reason);

// ---- Toasts for changed settings. These return the text and its duration in milliseconds. ----

VELMO_EXPORT std::tuple<std::string, unsigned int> GetEnableWaitingRoomToastContent(bool enabled);
VELMO_EXPORT std::tuple<std::string, unsigned int> GetLockMeetingToastContent(bool locked);

// ---- The member list ----

// Returns the URL for downloading the member list in the system browser, or an empty string on failure.
VELMO_EXPORT std::string HandleExportMembers();

// Reports to analytics that sending red packets was allowed or forbidden. Does not change the setting.
VELMO_EXPORT void HandleSendRedPacket(bool allowed);

// ---- Server switches ----

VELMO_EXPORT bool IsAudioBkgMovieEnable();
VELMO_EXPORT bool IsAutoShowFloatWndWhenMeetingWndOcclusionSettingItemVisible();
VELMO_EXPORT bool IsChatPermissionControlReplyEmojiEnable();
VELMO_EXPORT bool IsMultiDeviceJoinDisableMemberPayGuideVisible();
VELMO_EXPORT bool IsMultiDeviceJoinDisablePayClickAlertSwitch();
VELMO_EXPORT bool IsMultiDeviceJoinLinkageSwitch();
VELMO_EXPORT bool IsMultiDeviceJoinSettingVisible();
VELMO_EXPORT bool IsVoiceStimulationUiEnable();

// Returns whether the meeting restricts who may join, and the type of restriction. Types other than 2 and 3 are
// returned as 0.
VELMO_EXPORT std::tuple<bool, int> GetAllowJoinUserTypeFromAbility();

// Parses the JSON in `configuration`, or the server's "ai_switches" if `configuration` is null. Returns a null value if
// the JSON is missing or malformed.
VELMO_EXPORT base::json::JsonValue GetAISwitchesConfigure(const char* configuration);

// These features are not available in this client, so these always return false.
VELMO_EXPORT bool IsMeetingNoticeEnable();
VELMO_EXPORT bool IsPlayMicrophoneReminderAudioEnable();
VELMO_EXPORT bool IsShareOpenAppEnable();

}  // namespace velmo_common::utils::meetingsettings
