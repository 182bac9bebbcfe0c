#pragma once

#include "module_api/utils/foundation/localized_text.h"

// The ids of the localized texts of SidebarTabBaseViewModel.
namespace velmo::sidebar_tab {

constexpr int kCloseText = 0x85859970_id;
constexpr int kPopOutText = 0xA9B51758_id;
constexpr int kMoveToSidebarText = 0x49088171_id;
constexpr int kCoverOnVideoText = 0x0E4F6402_id;
constexpr int kMoreText = 0xBA001228_id;
constexpr int kItemDisabledText = 0xC9931E38_id;
constexpr int kMoveTipText = 0x8F1EDE1B_id;

}  // namespace velmo::sidebar_tab
