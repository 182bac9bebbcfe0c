// The client's views use these action and property ids as plain numbers, so they must never change.

#include "module_api/viewmodel/extensions/contributes_view_model.h"
#include "module_api/viewmodel/extensions/tool_box_base_view_model.h"
#include "module_api/viewmodel/tabs/sidebar_tab_base_view_model.h"
#include "module_api/viewmodel/tabs/tab_contributes_view_model.h"

namespace velmo {
namespace {

using Contributes = ContributesViewModelT<framework::StatefulViewModel>;

// Each check runs at compile time, so a changed id stops the build here instead of surfacing later
// in a view that still uses the old number. These constants belong to a class template, which
// needs a base class before they can be named; StatefulViewModel serves for that.
static_assert(Contributes::kPropChildren == 0x20101000);
static_assert(Contributes::kPropUpdatedItem == 0x20101001);
static_assert(Contributes::kPropTakenItem == 0x20101002);
static_assert(Contributes::kPropAddedItem == 0x20101003);
// This id and the next lie outside the run 0x20101000 to 0x20101003, so neither can be worked out
// by counting on from kPropAddedItem.
static_assert(Contributes::kPropRemovedItem == 0x02010104);
static_assert(Contributes::kPropDestroyedItem == 0x02010105);

// Hexadecimal or decimal notation makes no difference to a check: 0x107fb3 equals 1081267.
static_assert(ToolBoxBaseViewModel::kActionClick == 0x107fb3);
static_assert(ToolBoxBaseViewModel::kPropItemInfo == 0xd45e1);
static_assert(ToolBoxBaseViewModel::kPropItemTitle == 0x9eb71);
static_assert(ToolBoxBaseViewModel::kPropPopMenuOpen == 0x5cd61);

// The actions count up from 0x1010000 and the properties from 0x20102000, both without gaps. A new
// id must not shift the ones after it: kPropUpdatedTab has to stay at 0x20102004.
static_assert(TabContributesViewModel::kActionSelectTab == 0x1010000);
static_assert(TabContributesViewModel::kActionPreCreateTab == 0x1010001);
static_assert(TabContributesViewModel::kPropInsertedTab == 0x20102000);
static_assert(TabContributesViewModel::kPropRemovedTab == 0x20102001);
static_assert(TabContributesViewModel::kPropCurrentTab == 0x20102002);
static_assert(TabContributesViewModel::kPropUiInitParams == 0x20102003);
static_assert(TabContributesViewModel::kPropUpdatedTab == 0x20102004);

// Unlike the tab ids above, these follow no sequence, so one can't be derived from its neighbor.
static_assert(SidebarTabBaseViewModel::kActionClickTab == 738787);
static_assert(SidebarTabBaseViewModel::kActionClickTabInMenu == 274416);
static_assert(SidebarTabBaseViewModel::kActionClickClose == 372698);
static_assert(SidebarTabBaseViewModel::kActionClickPin == 341827);
static_assert(SidebarTabBaseViewModel::kActionClickSwitch == 649894);
static_assert(SidebarTabBaseViewModel::kActionSelectMenuItem == 820701);
static_assert(SidebarTabBaseViewModel::kActionClickCollapse == 867804);
static_assert(SidebarTabBaseViewModel::kActionClickPopup == 881609);
// The same name has another number in another class: ToolBoxBaseViewModel::kPropItemInfo is
// 0xd45e1, or 869857.
static_assert(SidebarTabBaseViewModel::kPropItemInfo == 537471);
static_assert(SidebarTabBaseViewModel::kPropTabPosition == 161022);
static_assert(SidebarTabBaseViewModel::kPropGalleryOnRight == 553577);
static_assert(SidebarTabBaseViewModel::kPropCloseButton == 586850);
static_assert(SidebarTabBaseViewModel::kPropToolTips == 217321);
static_assert(SidebarTabBaseViewModel::kPropRedDotVisible == 453280);
static_assert(SidebarTabBaseViewModel::kPropIsWebinar == 606286);
static_assert(SidebarTabBaseViewModel::kPropMeetingIcon == 249465);
static_assert(SidebarTabBaseViewModel::kPropMenuButtonVisible == 890547);
static_assert(SidebarTabBaseViewModel::kPropMenuItems == 1061412);
static_assert(SidebarTabBaseViewModel::kPropPopupButtonVisible == 208921);
static_assert(SidebarTabBaseViewModel::kPropCollapseButtonVisible == 819432);
static_assert(SidebarTabBaseViewModel::kPropWillMoveToPosition == 894331);
static_assert(SidebarTabBaseViewModel::kPropMoveTips == 362652);

}  // namespace
}  // namespace velmo
