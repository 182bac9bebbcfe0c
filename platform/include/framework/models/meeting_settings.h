#pragma once

#include "framework/models/ids.h"

// The library also forwards function numbers that its callers supply. Their contract is "-> bool".
namespace models::meeting_settings {

enum Call : int {
  kGetSettings = 1,              // -> {multi_device_join: {allow, set_by_user: bool}, is_allow_open_video,
                                 // is_allow_renaming, allow_look_audience_count, hide_meeting_code_password: bool
                                 // (absent = true), feature_display_switches: uint64, only_host_start_collaboration,
                                 // allow_open_app_collaboration: int32 (absent = 1), allow_chat_host_policy: int64}
  kGetElapsedTimeSetting = 11,   // -> {is_elapsed_time_enabled: bool}
  kGetInviteLimit = 43,          // {import_type, user_type: int32} -> {limit: uint32}
  kSetGridMaxCount = 47,         // int32: 9 or 25
  kGetGridMaxCount = 48,         // -> int32
  kGetGalleryPositionType = 50,  // -> int32 (0 to 3)
  kOperationReported = 63,
  kGetChatEnable = 64,               // -> {chat_enable: bool (absent = true)}
  kGetChatSwitchLock = 65,           // -> {chat_switch_lock: bool}
  kIsToolbarAlwaysShown = 77,        // {window_type: int32} -> the call's bool
  kRequestToolbarAlwaysChange = 78,  // {reason: string} -> the call's bool
  kSetAllowMultiDeviceJoin = 86,     // bool
};

enum Event : int {
  kSettingsUpdated = 0,              // {changed key of kGetSettings: value}
  kElapsedTimeSettingChanged = 2,    // not read
  kGalleryPositionTypeChanged = 14,  // not read
};

constexpr Id ModelOf(Call) { return kMeetingSettings; }
constexpr Id ModelOf(Event) { return kMeetingSettings; }

}  // namespace models::meeting_settings
