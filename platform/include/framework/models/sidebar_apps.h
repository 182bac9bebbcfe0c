#pragma once

#include "framework/models/ids.h"

// Also describes the model kOutsideSidebarApps.
namespace models::sidebar_apps {

enum Call : int {
  kGetAppByExtensionId = 0,               // string: extension id -> the app record, as kGetAppByOpenAppId;
                                          // false = unknown
  kGetAppStateByExtensionId = 1,          // string: extension id -> the app record: {position, support_position:
                                          // uint32, open_debug, can_show_in_more_menu_for_presenter: bool,
                                          // open_app_id: string, further keys}; false = unknown
  kGetAppByOpenAppId = 2,                 // string: open-app id -> the app record: {extension_id, open_app_id, name,
                                          // desc, icon, night_icon, corp_id, url, power_flag,
                                          // use_together_display: string, position, support_position: uint32, width,
                                          // height: int32, is_local_data, is_resident, open_debug: bool, further keys};
                                          // false = unknown
  kOpenApp = 3,                           // {extension_id: string, open_position: int32 (absent = the app's own),
                                          // open_source: int32, meeting_info: any (optional)} -> the call's bool
  kCloseApp = 4,                          // {extension_id: string} -> the call's bool
  kCloseAppsAtPosition = 5,               // {reason, position: int32} -> the call's bool
  kMoveApp = 6,                           // {extension_id: string, position, move_reason: int32, show_tip: bool,
                                          // extra_info: map (optional)} -> the call's bool
  kGetOpenedApps = 7,                     // -> array of {extension_id, open_app_id, contribute_id: string, position,
                                          // support_position: uint32, force_audio_mode: bool}
  kGetNativeApps = 8,                     // -> array of {extension_id, open_app_id: string}
  kOpenAppRecord = 12,                    // the app record with open_app_scene_tag: string, meeting_info: any
                                          // (optional) -> the call's bool
  kInsertAppRecord = 15,                  // the app record -> the call's bool
  kQueryAppInfo = 16,                     // string: open-app id -> the call's bool, only logged
  kQueryWebAppInfo = 17,                  // string: id -> the call's bool; the result map is not read
  kGetWebAppCache = 18,                   // string: open-app id -> the app record; false = unknown
  kConvertServerRecord = 21,              // the server's record (map) -> the app record; false = failed
  kGetNativeApp = 23,                     // string: extension id -> the app record; false = unknown
  kShowSplitterGuideTips = 25,            // the caller's value
  kLoadNewUrl = 26,                       // {open_app_id, url: string} -> the call's bool
  kUpdateNameAndIcon = 33,                // {open_app_id, name, icon: string} -> the call's bool
  kGetToolbarThirdpartySidebarApps = 34,  // -> array of {extension_id, name, url, icon, red_dot_path, open_app_id,
                                          // corp_id: string, width, height, show_reason, bind_type: uint32, app_type:
                                          // int32, enable_report, enable_customer_data, enable_collect: bool,
                                          // last_open_time: uint64}
};

enum Event : int {
  kAppWillMove = 2,          // {new_info: {extension_id: string, position: int32}, show_tip: bool}; priority
  kAppPositionChanged = 12,  // {extension_id: string, position: int32}
  kAppInfoUpdated = 13,      // kOutsideSidebarApps only; not read
  kOpenedAppsUpdated = 14,   // not read
  kQueryAppName = 17,        // {extension_id: string}; written into the payload: name: string
};

constexpr Id ModelOf(Call) { return kSidebarApps; }
constexpr Id ModelOf(Event) { return kSidebarApps; }

}  // namespace models::sidebar_apps
