/*
 * Gives the view properties and localized texts of a sidebar tab their numeric ids;
 * sidebar_tab_texts.h defines the same text constants in the same namespace, so a source file that
 * includes both headers does not compile, and a changed text id has to be changed in both.
 */
#pragma once

#include "module_api/utils/foundation/localized_text.h"

// The view properties and texts of SidebarTabBaseViewModel.
namespace velmo::sidebar_tab {

enum Property : int {
  kItemInfo = 537471,
  kTabPosition = 161022,
  kGalleryOnRight = 553577,
  kCloseButton = 586850,
  kToolTips = 217321,
  kRedDotVisible = 453280,
  kIsWebinar = 606286,
  kMeetingIcon = 249465,
  kMenuButtonVisible = 890547,
  kMenuItems = 1061412,
  kPopupButtonVisible = 208921,
  kCollapseButtonVisible = 819432,
  kWillMoveToPosition = 894331,
  kMoveTips = 362652,
};

constexpr int kCloseText = 0x85859970_id;
constexpr int kPopOutText = 0xA9B51758_id;
constexpr int kMoveToSidebarText = 0x49088171_id;
constexpr int kCoverOnVideoText = 0x0E4F6402_id;
constexpr int kMoreText = 0xBA001228_id;
constexpr int kItemDisabledText = 0xC9931E38_id;
constexpr int kMoveTipText = 0x8F1EDE1B_id;

}  // namespace velmo::sidebar_tab
