#pragma once

#include "framework/models/ids.h"

namespace models::beauty_engine {

enum Call : int {
  kGetEngineKind = 1,      // -> int32 (0 = lite engine)
  kIsBeautySupported = 3,  // none, or {} -> bool; written into the parameter when not supported: unsupportdesc: string
  kIsLiteBeautyOn = 4,     // -> bool
  kSetLiteLevel = 5,       // {face_beauty_level: uint32}
  kGetLiteLevel = 6,       // -> uint32
  kLitePageOpened = 7,
  kSetStyle = 8,          // {style: 1}
  kSetItemLevel = 9,      // {type: int32 (engine type), level: double}
  kGetItem = 10,          // {type: int32 (engine type)} -> {is_set: bool, level: double, desc: string}
  kSetFilter = 11,        // {type: int32 (filter type), level: double} -> none; also stores the settings
                          // video.ai.filter.type and video.ai.filter.level
  kIsAnyEffectOn = 14,    // -> bool
  kGetWorkingItems = 15,  // -> array of {type: int32 (engine type), level: double}
  kPrepareReset = 16,
  kReportBeautyPanelExit = 17,  // {is_setting_page: true, is_none_selected: bool}
  kReportFilterPanelExit = 18,  // {is_setting_page: true}
  kGetItemName = 20,            // int32: engine type -> string
  kGetFilterName = 21,          // int32: filter type -> string
  kGetShowFlags = 23,           // -> {is_total_switch_show, is_beauty_switch_show, is_filter_switch_show,
                                // is_pendant_switch_show, is_pendant_list_show, is_video_decoration_list_show: bool
                                // (absent = true)}
  kIsDefaultBeauty = 27,        // -> {is_default: bool}
  kSyncSwitch = 28,             // none, or {need_update_beauty_items: bool}
  kPauseForCompare = 29,        // the view action's argument
  kApplyDefaultBeauty = 30,     // -> {beauty_current_type: int32, beauty_current_level: double,
                                // beauty_slider_hidden: bool}
  kApplyDefaultFilter = 31,     // -> {filter_current_type: int32, filter_current_level: double,
                                // filter_slider_hidden: bool}
  kApplyDefaultLiteLevel = 32,  // -> {beauty_current_level: double}
  kIsPendantSupported = 48,     // none, or {} -> bool
};

enum Event : int {
  kSwitchChanged = 0,       // none, or {need_update_beauty_items: bool (absent = true)}
  kPerspectiveChanged = 8,  // int32: perspective
};

constexpr Id ModelOf(Call) { return kBeautyEngine; }
constexpr Id ModelOf(Event) { return kBeautyEngine; }

}  // namespace models::beauty_engine
