// The members of SidebarTabBaseViewModel that build the title-bar menu and move the app.

#include <utility>

#include "framework/models/sidebar_apps.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "module_api/utils/sidebar/sidebar_app_actions.h"
#include "module_api/utils/sidebar/sidebar_app_info.h"
#include "module_api/viewmodel/tabs/sidebar_tab_base_view_model.h"
#include "utils/sidebar/apps_model.h"
#include "viewmodel/tabs/sidebar_tab_texts.h"

namespace velmo {
namespace {

using namespace sidebar_tab;
using namespace SidebarApp;
using namespace velmo_common::utils;
using inmeeting::SupportWideSidebarGraySwitch;
using sidebar::IsPositionIn;

// An app at this position cannot be moved while the meeting has a custom layout.
constexpr uint32_t kPositionFixedByCustomLayout = 8;

// Returns 0 if the app is unknown.
uint32_t SupportedPositions(const std::string& extension_id) {
  unsigned int supported = 0;
  sidebar::GetOpenedAppSupportPositionByOpenAppId(extension_id, supported);
  return supported;
}

// Prefers the side bar that the app's record names.
Position SidebarTargetOf(const std::string& extension_id) {
  if (!SupportWideSidebarGraySwitch()) return kPositionSidebar;
  const Position own = sidebar::PositionOf(
      ReadModelMap(models::sidebar_apps::kGetAppByOpenAppId, sidebar::GetSidebarAppOpenIdByExtensionId(extension_id)));
  if (IsPositionIn(own, sidebar::kSidebarPositions)) return own;
  // The record may name no side bar, for example while the app is popped out. The wide one then
  // wins if it is supported.
  return SupportedPositions(extension_id) & kPositionWideSidebar ? kPositionWideSidebar : kPositionSidebar;
}

}  // namespace

// ---- The menu and the buttons ----

bool SidebarTabBaseViewModel::SetPropForArrayTabMenuInfos() {
  // Outside a meeting there are no moves to offer. Returning true still lets
  // OnEventSidebarAppPositionChanged() refresh the close button.
  if (!inmeeting::IsInMeeting(/*include_joining=*/true)) {
    SetPropForIntegerTabPosition();
    return true;
  }
  const uint32_t supported = SupportedPositions(extension_id_);
  // Without a supported position there is nothing to build from, so the last menu and buttons are
  // kept and the caller is told by false.
  if (supported == 0) {
    VELMO_LOG(Error) << "support_position is 0! extension id = " << extension_id_
                     << ", contributes id = " << contributes_id_;
    return false;
  }
  Variant menu = VariantArray();
  bool can_pop_out = false;
  bool can_collapse = false;
  // A fixed app gets an empty menu and neither move button, since the flags above stay false. The
  // menu button then hides as well, unless the app was opened outside a meeting.
  const bool fixed =
      IsInJoinedCollaboration() || (position_ == kPositionFixedByCustomLayout && inmeeting::IsCustomLayoutMeeting());
  if (!fixed) {
    can_pop_out = AddPopOutMenuItemLogic(menu, supported);
    AddCoverOnVideoMenuItemLogic(menu, supported);
    can_collapse = AddSidebarMenuItemLogic(menu, supported);
  }
  SetPropPopupButtonVisible(can_pop_out);
  SetPropCollapseButtonVisible(can_collapse);
  SetPropForMapToolTipsInfo();
  // Must come before SetPropForBooleanTabMenuButtonVisible(), which reads the published property
  // to see whether the menu is empty.
  SetPropValue(kPropMenuItems, std::move(menu));
  SetPropForIntegerTabPosition();
  SetPropForBooleanTabMenuButtonVisible();
  return true;
}

// For a native app the property is left untouched, because AddPopOutMenuItemLogic() offers the
// move as a menu item instead of a button.
void SidebarTabBaseViewModel::SetPropPopupButtonVisible(bool visible) {
  if (!sidebar::IsNativeAppByExtensionId(extension_id_)) SetPropValue(kPropPopupButtonVisible, visible);
}

void SidebarTabBaseViewModel::SetPropCollapseButtonVisible(bool visible) {
  if (!sidebar::IsNativeAppByExtensionId(extension_id_)) SetPropValue(kPropCollapseButtonVisible, visible);
}

// The result says whether the move is offered, not whether an item was added: for an app that is
// not native it returns true with the menu unchanged, and the caller shows the button.
bool SidebarTabBaseViewModel::AddPopOutMenuItemLogic(Variant& menu, uint32_t supported) {
  if (!PopupButtonVisible(supported)) return false;
  if (sidebar::IsNativeAppByExtensionId(extension_id_)) AddMenuItem(menu, kPopOut, kPopOutText);
  return true;
}

// This move has no button, so the item is added for native and other apps alike. An app already
// over the video, or one that supports no such position, does not get it.
bool SidebarTabBaseViewModel::AddCoverOnVideoMenuItemLogic(Variant& menu, uint32_t supported) {
  if (IsPositionIn(position_, sidebar::kOverVideoPositions) || (supported & sidebar::kOverVideoPositions) == 0 ||
      !CanShowMenuInMoreMenuForPresenter()) {
    return false;
  }
  AddMenuItem(menu, kCoverOnVideo, kCoverOnVideoText);
  return true;
}

bool SidebarTabBaseViewModel::AddSidebarMenuItemLogic(Variant& menu, uint32_t supported) {
  if (!CollapseButtonVisible(supported)) return false;
  if (sidebar::IsNativeAppByExtensionId(extension_id_)) AddMenuItem(menu, kSidebar, kMoveToSidebarText);
  return true;
}

void SidebarTabBaseViewModel::AddMenuItem(Variant& menu, SidebarTitleBarMenuItemType type, int title_id) {
  menu.Add(BuildTabMenuItemInfo(type, GetLocalizedString(title_id), /*enabled=*/true,
                                GetLocalizedString(kItemDisabledText)));
}

Variant SidebarTabBaseViewModel::BuildTabMenuItemInfo(SidebarTitleBarMenuItemType type, const std::string& title,
                                                      bool enabled, const std::string& disable_tips) {
  return VariantMap{{"SidebarTabBaseItemTabMenuInfosFields_kIntegerUiMenuDataType", type},
                    {"SidebarTabBaseItemTabMenuInfosFields_kStringUiMenuDataTitle", title},
                    {"SidebarTabBaseItemTabMenuInfosFields_kBooleanUiMenuDataEnable", enabled},
                    {"SidebarTabBaseItemTabMenuInfosFields_kStringUiMenuDataDisableTipsText", disable_tips}};
}

// The app's record can grant this by a flag. Without the flag, support for the wide side bar is
// enough, but only while the switch is off and that side bar is not offered as a target.
bool SidebarTabBaseViewModel::CanShowMenuInMoreMenuForPresenter() {
  const Variant record = ReadModelMap(models::sidebar_apps::kGetAppStateByExtensionId, extension_id_);
  if (record.GetBoolean("can_show_in_more_menu_for_presenter")) return true;
  return !SupportWideSidebarGraySwitch() && IsSupportPosition(SupportedPositions(extension_id_), kPositionWideSidebar);
}

// Example: an app in the side bar whose mask contains a pop-out position gets true; once it is
// popped out, the first test fails and the result is false.
bool SidebarTabBaseViewModel::PopupButtonVisible(uint32_t supported) {
  return !IsPositionIn(position_, sidebar::kPopoutPositions) && (supported & sidebar::kPopoutPositions) != 0;
}

// With the switch on, an app in either side bar has nowhere to collapse to. With it off,
// kPositionSidebar alone counts, so an app in the wide side bar that supports the normal one can
// still be moved there.
bool SidebarTabBaseViewModel::CollapseButtonVisible(uint32_t supported) {
  const uint32_t sidebars = SupportWideSidebarGraySwitch() ? sidebar::kSidebarPositions : kPositionSidebar;
  return !IsPositionIn(position_, sidebars) && (supported & sidebars) != 0;
}

bool SidebarTabBaseViewModel::IsSupportPosition(uint32_t supported, Position position) {
  return (supported & position) != 0;
}

// ---- Moves ----

void SidebarTabBaseViewModel::HandleCollapseButtonClick(const Variant* arguments) { MoveAppButtonClick(kSidebar); }

void SidebarTabBaseViewModel::HandlePopupButtonClick(const Variant* arguments) { MoveAppButtonClick(kPopOut); }

void SidebarTabBaseViewModel::HandleBaseItemSelectMenuItem(const Variant* arguments) {
  if (!arguments || !arguments->IsMap()) return;
  // The cast accepts a number that is no item type; ConvertPositionFromItemType() maps it to
  // kPositionNone and MoveAppButtonClick() then stops.
  MoveAppButtonClick(static_cast<SidebarTitleBarMenuItemType>(
      arguments->GetInt32("SidebarTabBaseItemTabMenuSelectItemFields_kIntegerType")));
}

// An item type stands for a group of positions, and the app's support picks one. For kPopOut, an
// app that supports kPositionTabPopout gets it, and another gets kPositionPopout; the fallback is
// returned without a support check of its own.
Position SidebarTabBaseViewModel::ConvertPositionFromItemType(SidebarTitleBarMenuItemType type) {
  const auto prefer = [this](Position preferred, Position fallback) {
    return sidebar::IsSupportPositionByExtensionId(extension_id_, preferred) ? preferred : fallback;
  };
  switch (type) {
    case kSidebar:
      return SidebarTargetOf(extension_id_);
    case kPopOut:
      return prefer(kPositionTabPopout, kPositionPopout);
    case kCoverOnVideo:
      return prefer(kPositionMeetingMainView, kPositionPresenterBigView);
  }
  return kPositionNone;
}

void SidebarTabBaseViewModel::MoveAppButtonClick(SidebarTitleBarMenuItemType type) {
  const Position target = ConvertPositionFromItemType(type);
  if (target == kPositionNone) {
    VELMO_LOG(Error) << "not support type = " << type;
    return;
  }
  HandleEventReport(GetEventNameByPosition(target), target);
  sidebar::MoveApp(extension_id_, target, /*show_tip=*/false, kMoveReasonDefault, /*extra_info=*/nullptr);
}

void SidebarTabBaseViewModel::OnPriorityEventSidebarAppWillMove(const Variant* payload, bool& pass_on) {
  // pass_on is left as it came, so this handler does not decide whether later ones see the event.
  OnEventSidebarAppWillMove(payload);
}

void SidebarTabBaseViewModel::OnEventSidebarAppWillMove(const Variant* payload) {
  if (!payload) return;
  const Variant& move = payload->Get("new_info");
  if (move["extension_id"] != extension_id_) return;
  // position_ keeps the old place here and changes when kAppPositionChanged arrives, so the view
  // can know both ends of the move.
  SetPropForIntegerTabWillMoveToPosition(move.GetInt32("position"));
  SetPropForMapMoveTipsInfo(payload->GetBoolean("show_tip"));
}

void SidebarTabBaseViewModel::SetPropForIntegerTabWillMoveToPosition(int position) {
  SetPropValue(kPropWillMoveToPosition, position);
}

// Writing false matters too: it replaces a tip left by an earlier move. OnViewDetached() takes the
// property away.
void SidebarTabBaseViewModel::SetPropForMapMoveTipsInfo(bool show_tip) {
  SetPropValue(kPropMoveTips,
               VariantMap{{"SidebarTabBaseItemMoveTipsFields_kBooleanShowTips", show_tip},
                          {"SidebarTabBaseItemMoveTipsFields_kStringTipsContent", GetLocalizedString(kMoveTipText)}});
}

// ---- Analytics ----

void SidebarTabBaseViewModel::HandleBaseItemPinButtonClick(const Variant* arguments) {
  if (!arguments || !arguments->IsMap()) return;
  analytics::LogEventWithBoolProperty("e#third_app_mainwindow#third_app_mainwindow_stick#click", "pinstate",
                                      arguments->GetInt32("pinstate") != 0);
}

void SidebarTabBaseViewModel::HandleBaseItemSwitchButtonClick(const Variant* arguments) {
  HandleEventReport("siderbar_null_null_null_changelocation_null_click", kPositionNone);
}

// The event name follows the group of the target, so both pop-out positions share one name and
// HandleEventReport() tells them apart by pop_type.
std::string SidebarTabBaseViewModel::GetEventNameByPosition(Position position) {
  if (IsPositionIn(position, sidebar::kPopoutPositions)) return "e#app_webview#pop_type#click";
  if (IsPositionIn(position, sidebar::kSidebarPositions)) return "siderbar_null_null_null_sidebar_null_click";
  if (IsPositionIn(position, sidebar::kOverVideoPositions)) return "siderbar_null_null_null_mainscreen_null_click";
  VELMO_LOG(Error) << "[sidebar module] get event name error! position = " << position;
  return " ";
}

// The same open app id is sent as sdkapp_id for a pop-out and as webapp_sdkid otherwise, so a
// query across both kinds has to read both keys.
void SidebarTabBaseViewModel::HandleEventReport(const std::string& event, Position position) {
  const std::string open_app_id = sidebar::GetSidebarAppOpenIdByExtensionId(extension_id_);
  if (IsPositionIn(position, sidebar::kPopoutPositions)) {
    analytics::LogEventWithProperties(event, {{"sdkapp_id", open_app_id},
                                              {"application_name", GetItemTitle()},
                                              {"pop_type", position == kPositionPopout ? "popout" : "tab_popout"}});
  } else {
    analytics::LogEventWith2Properties(event, "application_name", GetItemTitle(), "webapp_sdkid", open_app_id);
  }
}

}  // namespace velmo
