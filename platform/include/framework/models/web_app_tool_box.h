#pragma once

#include "framework/models/ids.h"

namespace models::web_app_tool_box {

enum Call : int {
  kGetWebAppPageParams = 10,  // {corp_id: string, show_reason: int64, bind_type: uint32, further keys} -> {page
                              // parameter: any}, added to the caller's map, which already holds open_app_id: string
  kShowToolBoxRedDot = 23,    // {show: bool, extension_id: string}
};

constexpr Id ModelOf(Call) { return kWebAppToolBox; }

}  // namespace models::web_app_tool_box
