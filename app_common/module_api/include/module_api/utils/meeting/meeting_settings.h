#pragma once

#include <string>
#include <tuple>

#include "base/json.h"
#include "module_api/utils/in_meeting/window_type.h"
#include "velmosdk/client_types.h"

// Settings of the running meeting, and what they let the local user do. Main looper.
namespace velmo_common::utils::meetingsettings {

// ---- What the local user may do. Hosts and co-hosts may do all of it ----

bool IsAllowOpenVideo();
bool IsAllowRenaming();
bool CanOpenAppCooperationPermission();
bool IsAllowShareOpenAppByRoleType();  // hosts and co-hosts alone

// ---- What the meeting has ----

bool IsFeatureOpenVideoEnable();  // hosts decide who may turn the video on
bool IsFeatureRenamingEnable();   // hosts decide who may rename themselves
bool IsFeatureWatermarkSettingEnable();
bool IsOnlyHostStartCollaboration();
bool IsOpenAppCooperationEnable();

// ---- Joining with several devices ----

bool IsAllowMultiDeviceJoin();
bool IsAllowMultiDeviceJoinSetByUser();  // not by the linkage below
void AllowMultiDeviceJoin(bool allow);
void ToggleAllowMultiDeviceJoinSetting();
// Whether it ends once the waiting room or the meeting's lock is switched on.
bool IsMultiDeviceJoinWillBeDisabledByLinkageSwitch();

// ---- Chat ----

velmo::PrivateChatAuthority::AllowChatPolicy GetAllowChatPolicy();
void SetAllowChatPolicy(velmo::PrivateChatAuthority::AllowChatPolicy policy);
void SetWaitingRoomChatPolicy(velmo::PrivateChatAuthority::AllowChatWaitingRoom policy);
bool CanShareOpenAppForChatPolicy();

// ---- The tool bar that stays ----

bool GetShowToolbarAlwaysStatus(velmo::InMeetingWindow::WindowType window);
bool RequestShowToolbarAlwaysStatusChange(const std::string& reason);  // false when it is refused

// ---- Toasts after a change: the text and how long it stays, in ms ----

std::tuple<std::string, unsigned int> GetEnableWaitingRoomToastContent(bool enabled);
std::tuple<std::string, unsigned int> GetLockMeetingToastContent(bool locked);

// ---- The member list ----

// Address at which the list can be downloaded, for the system's browser. Empty when there is none.
std::string HandleExportMembers();
void HandleSendRedPacket(bool allowed);  // reports that members may now send red packets, or no longer

// ---- Switches of the server ----

bool IsAudioBkgMovieEnable();
bool IsAutoShowFloatWndWhenMeetingWndOcclusionSettingItemVisible();
bool IsChatPermissionControlReplyEmojiEnable();
bool IsMultiDeviceJoinDisableMemberPayGuideVisible();
bool IsMultiDeviceJoinDisablePayClickAlertSwitch();
bool IsMultiDeviceJoinLinkageSwitch();
bool IsMultiDeviceJoinSettingVisible();
bool IsVoiceStimulationUiEnable();

// Whether this meeting limits who may join, and the type of the limit: 2, 3, or 0 for any other.
std::tuple<bool, int> GetAllowJoinUserTypeFromAbility();
// From this JSON text, or without one from the server's configuration. Null when there is none either.
base::json::JsonValue GetAISwitchesConfigure(const char* configuration);

// Not in this client: always false.
bool IsMeetingNoticeEnable();
bool IsPlayMicrophoneReminderAudioEnable();
bool IsShareOpenAppEnable();

}  // namespace velmo_common::utils::meetingsettings
