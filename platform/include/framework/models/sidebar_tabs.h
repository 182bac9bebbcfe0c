#pragma once

#include "framework/models/ids.h"

// The model kIndependentSidebarTabs has the same functions.
namespace models::sidebar_tabs {

enum Call : int {
  kCanQuickClose = 1,           // -> the call's bool
  kGetSelectedExtensionId = 3,  // -> string
  kGetMaxVisibleTabs = 5,       // -> uint32
  kReportAppPosition = 13,      // {extension_id, open_app_id: string, position: int32}
  kSkipsPositionReport = 14,    // -> the call's bool; false = send kReportAppPosition
};

constexpr Id ModelOf(Call) { return kSidebarTabs; }

}  // namespace models::sidebar_tabs
