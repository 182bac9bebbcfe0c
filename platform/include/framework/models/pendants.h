#pragma once

#include "framework/models/ids.h"

namespace models::pendants {

enum Call : int {
  kGetResourcePage = 12,         // -> {list: array of {type, biz_type, icon_type: int32, id, title, icon_path,
                                 // amount_icon: string, end_time: int64 (s, server clock; absent = no end)},
                                 // load_more_enable: bool}
  kSelectPendant = 13,           // {biz_type, type: int32, pendant_enable: bool, need_update_beauty_items: false}
  kReportPendantPanelExit = 19,  // {is_setting_page: true}
  kGetPendantName = 22,          // int32: pendant type -> string
  kApplyDefaultPendant = 33,     // -> map, forwarded
  kGetDownloadState = 36,        // an entry of kGetResourcePage's list -> {download_needed, downloading,
                                 // download_progress: any}
  kGetCurrentPendant = 39,       // -> {type: int32}; false = none
  kGetWaitPayState = 40,         // -> {wait_pay_vip_pendant_in_preview: bool}
  kPayGuide = 42,                // bool: true asks for the texts, false ends the guide -> for true: {title:
                                 // {text: string}, content: {text, color: string}, button_list: array of {type: uint32
                                 // (1 = positive), text: string}, event: {name: string, params: map of strings}
                                 // (optional)}
  kRequestNextPage = 43,         // the view action's argument
};

enum Event : int {
  kSwitchChanged = 0,           // none, or {need_update_beauty_items: bool (absent = true)}
  kListUpdated = 1,             // not read
  kDownloadInfoChanged = 2,     // int32: pendant type
  kModelDownloadFailed = 3,     // not read
  kResourceDownloadFailed = 4,  // not read
};

constexpr Id ModelOf(Call) { return kPendants; }
constexpr Id ModelOf(Event) { return kPendants; }

}  // namespace models::pendants
