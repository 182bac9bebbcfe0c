#pragma once

#include <string>
#include <tuple>

#include "base/json.h"
#include "module_api/export.h"
#include "module_api/utils/in_meeting/layout/window_type.h"
#include "velmosdk/client_types.h"

// Settings of the running meeting, and what they let the local user do. Main looper.
namespace velmo_common::utils::meetingsettings {

// ---- What the local user may do. Hosts and co-hosts may do all of it ----

VELMO_EXPORT bool IsAllowOpenVideo();
VELMO_EXPORT bool IsAllowRenaming();
VELMO_EXPORT bool CanOpenAppCooperationPermission();
VELMO_EXPORT bool IsAllowShareOpenAppByRoleType();  // hosts and co-hosts alone

// ---- What the meeting has ----

VELMO_EXPORT bool IsFeatureOpenVideoEnable();  // hosts decide who may turn the video on
VELMO_EXPORT bool IsFeatureRenamingEnable();   // hosts decide who may rename themselves
VELMO_EXPORT bool IsFeatureWatermarkSettingEnable();
VELMO_EXPORT bool IsOnlyHostStartCollaboration();
VELMO_EXPORT bool IsOpenAppCooperationEnable();

// ---- Joining with several devices ----

VELMO_EXPORT bool IsAllowMultiDeviceJoin();
VELMO_EXPORT bool IsAllowMultiDeviceJoinSetByUser();  // not by the linkage below
VELMO_EXPORT void AllowMultiDeviceJoin(bool allow);
VELMO_EXPORT void ToggleAllowMultiDeviceJoinSetting();
// Whether it ends once the waiting room or the meeting's lock is switched on.
VELMO_EXPORT bool IsMultiDeviceJoinWillBeDisabledByLinkageSwitch();

// ---- Chat ----

VELMO_EXPORT velmo::PrivateChatAuthority::AllowChatPolicy GetAllowChatPolicy();
VELMO_EXPORT void SetAllowChatPolicy(velmo::PrivateChatAuthority::AllowChatPolicy policy);
VELMO_EXPORT void SetWaitingRoomChatPolicy(velmo::PrivateChatAuthority::AllowChatWaitingRoom policy);
VELMO_EXPORT bool CanShareOpenAppForChatPolicy();

// ---- The tool bar that stays ----

VELMO_EXPORT bool GetShowToolbarAlwaysStatus(velmo::InMeetingWindow::WindowType window);
VELMO_EXPORT bool RequestShowToolbarAlwaysStatusChange(const std::string& reason);  // false when it is refused

// ---- Toasts after a change: the text and how long it stays, in ms ----

VELMO_EXPORT std::tuple<std::string, unsigned int> GetEnableWaitingRoomToastContent(bool enabled);
VELMO_EXPORT std::tuple<std::string, unsigned int> GetLockMeetingToastContent(bool locked);

// ---- The member list ----

// Address at which the list can be downloaded, for the system's browser. Empty when there is none.
VELMO_EXPORT std::string HandleExportMembers();
VELMO_EXPORT void HandleSendRedPacket(bool allowed);  // reports that members may now send red packets, or no longer

// ---- Switches of the server ----

VELMO_EXPORT bool IsAudioBkgMovieEnable();
VELMO_EXPORT bool IsAutoShowFloatWndWhenMeetingWndOcclusionSettingItemVisible();
VELMO_EXPORT bool IsChatPermissionControlReplyEmojiEnable();
VELMO_EXPORT bool IsMultiDeviceJoinDisableMemberPayGuideVisible();
VELMO_EXPORT bool IsMultiDeviceJoinDisablePayClickAlertSwitch();
VELMO_EXPORT bool IsMultiDeviceJoinLinkageSwitch();
VELMO_EXPORT bool IsMultiDeviceJoinSettingVisible();
VELMO_EXPORT bool IsVoiceStimulationUiEnable();

// Whether this meeting limits who may join, and the type of the limit: 2, 3, or 0 for any other.
VELMO_EXPORT std::tuple<bool, int> GetAllowJoinUserTypeFromAbility();
// From this JSON text, or without one from the server's configuration. Null when there is none either.
VELMO_EXPORT base::json::JsonValue GetAISwitchesConfigure(const char* configuration);

// Not in this client: always false.
VELMO_EXPORT bool IsMeetingNoticeEnable();
VELMO_EXPORT bool IsPlayMicrophoneReminderAudioEnable();
VELMO_EXPORT bool IsShareOpenAppEnable();

}  // namespace velmo_common::utils::meetingsettings
