/*
 * Publishes a sidebar tab's title, menu, buttons and position as view properties, and turns the
 * user's actions on the tab into moves, closes and analytics. While a view is attached, model
 * events reach the handlers here, which recompute the affected properties. The ids stored by
 * UpdateExtensionInfo() tell which events concern this tab and address its app in model calls,
 * while position_ decides which moves and buttons are offered. Attaching publishes first, then
 * subscribes, then posts a task that catches up with state reached earlier. Apps opened outside a
 * meeting take a separate branch in several handlers.
 */
#include "module_api/viewmodel/tabs/sidebar_tab_base_view_model.h"

#include "base/threading.h"
#include "framework/models/attendance.h"
#include "framework/models/collaboration.h"
#include "framework/models/in_meeting.h"
#include "framework/models/main_window.h"
#include "framework/models/meeting_settings.h"
#include "framework/models/sidebar_apps.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/branding.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/while_alive.h"
#include "module_api/utils/in_meeting/collaboration/collaboration.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "module_api/utils/in_meeting/layout/in_meeting_window.h"
#include "module_api/utils/join/join.h"
#include "module_api/utils/members/webinar.h"
#include "module_api/utils/sidebar/sidebar_app_actions.h"
#include "utils/foundation/one_of.h"
#include "utils/sidebar/apps_model.h"
#include "viewmodel/extensions/extension_helpers.h"
#include "viewmodel/tabs/sidebar_tab_texts.h"

namespace velmo {
namespace {

using namespace sidebar_tab;
using namespace velmo_common::utils;
using framework::extension::ExtensionImpl;

constexpr uint32_t kWillMovePriority = 100;
// Gallery position types for which kPropGalleryOnRight can become true, provided the main window
// also has the presenter layout.
constexpr int kRightGalleryTypes[] = {1, 2};

}  // namespace

SidebarTabBaseViewModel::SidebarTabBaseViewModel() = default;

SidebarTabBaseViewModel::SidebarTabBaseViewModel(const SidebarTabBaseViewModel& other) : ExtensionViewModelT(other) {
  *this = other;
}

SidebarTabBaseViewModel& SidebarTabBaseViewModel::operator=(const SidebarTabBaseViewModel&) = default;

SidebarTabBaseViewModel::~SidebarTabBaseViewModel() = default;

void SidebarTabBaseViewModel::OnViewCreated(const Variant* view_params) {
  ExtensionViewModelT::OnViewCreated(view_params);
  UpdateExtensionInfo();
}

// The subscription comes before CatchUpAsync(), so a change made between the two is still
// delivered as an event. The menu is not published here: it comes from the catch-up task or from a
// later event.
void SidebarTabBaseViewModel::OnViewAttached(const Variant* view_params) {
  ExtensionViewModelT::OnViewAttached(view_params);
  SetPropForMapItemInfo();
  SetPropForIntegerTabPosition();
  SetPropForMapCloseButtonUIData();
  SetPropForBooleanIsWebinar();
  SetPropForStringMeetingIcon();
  SetPropForMapToolTipsInfo();
  SubscribeEvents();
  CatchUpAsync();
}

// Renewing attachment_ first keeps a catch-up task posted for this view from running after the
// detach, and dropping the subscriptions stops the handlers from publishing to a view that is
// gone.
void SidebarTabBaseViewModel::OnViewDetached() {
  attachment_.Renew();
  model_events_.Drop();
  PickPropValue(kPropMoveTips);  // The next view would show the tip again, even in another meeting.
  ExtensionViewModelT::OnViewDetached();
}

// Reads state that was reached before the subscription, or that changed with the room, and
// refreshes the tab from it. Runs on attach, after a completed join and after a move into the
// meeting room. The work is posted to the main looper, so a caller on the main thread finishes
// first.
void SidebarTabBaseViewModel::CatchUpAsync() {
  if (sidebar::IsOutsideMeetingOpenApp(contributes_id_)) return;
  const auto catch_up = [this] {
    const bool is_open = sidebar::IsAppOpened(extension_id_, SidebarApp::kPositionNone, /*outside=*/false);
    if (is_open) position_ = sidebar::GetOpenedSidebarAppPosition(extension_id_);
    SetPropForBooleanIsWebinar();
    // An app that has never been open has no menu yet, and the client may not know which positions it supports.
    if (is_open || GetPropValue(kPropMenuItems)) OnEventOpenedSidebarAppInfoUpdated(/*payload=*/nullptr);
  };
  // The task is tied to both this object and the current attachment, so it is dropped when either
  // one has ended; the lambda may therefore capture a plain this.
  base::threading::LooperThread::MainLooper()->PostTask(WhileAlive(this, WhileAlive(&attachment_, catch_up)),
                                                        BASE_HERE);
}

void SidebarTabBaseViewModel::SubscribeEvents() {
  using Self = SidebarTabBaseViewModel;
  using namespace models;
  const auto outside_apps_updated = Handler(this, &Self::OnEventOutsideOpenedSidebarAppInfoUpdated);
  model_events_.Subscribe({
      {sidebar_apps::kAppPositionChanged, Handler(this, &Self::OnEventSidebarAppPositionChanged)},
      {sidebar_apps::kOpenedAppsUpdated, Handler(this, &Self::OnEventOpenedSidebarAppInfoUpdated)},
      {sidebar_apps::kQueryAppName, Handler(this, &Self::OnEventGetSidebarAppInfoByExtensionId)},
      {kOutsideSidebarApps, sidebar_apps::kOpenedAppsUpdated, outside_apps_updated},
      {kOutsideSidebarApps, sidebar_apps::kAppInfoUpdated, outside_apps_updated},
      {in_meeting::kJoinCompleted, [this](const Variant*) { CatchUpAsync(); }},
      {in_meeting::kLeaveCompleted, Handler(this, &Self::OnEventLeaveCompleted)},
      {in_meeting::kMovedToWaitingRoom, Handler(this, &Self::OnEventMoveToWaitingRoom)},
      {in_meeting::kMovedToMeetingRoom, Handler(this, &Self::OnEventMoveToMeetingRoom)},
      {attendance::kAttendeeCountUpdated, Handler(this, &Self::OnEventParticipantsAttendeeCountUpdated)},
      {meeting_settings::kSettingsUpdated, Handler(this, &Self::OnEventSettingsUpdate)},
      {meeting_settings::kGalleryPositionTypeChanged, Handler(this, &Self::OnEventGalleryPositionTypeChanged)},
      {models::collaboration::kStateChanged, Handler(this, &Self::OnEventCollaborationEventStateChanged)},
      {sidebar_apps::kAppWillMove, kWillMovePriority, Handler(this, &Self::OnPriorityEventSidebarAppWillMove)},
      {main_window::kLayoutTypeChanged, Handler(this, &Self::OnEventLayoutTypeChanged)},
  });
}

// ---- The app ----

std::weak_ptr<ExtensionImpl> SidebarTabBaseViewModel::GetModuleExtensionInterface() {
  return ExtensionAs<ExtensionImpl>(GetExtension());
}

// The extension is held weakly and may be gone. The ids then keep their last values, so events and
// close requests still name the right app.
void SidebarTabBaseViewModel::UpdateExtensionInfo() {
  const auto extension = GetExtension().lock();
  if (!extension) return;
  contributes_id_ = OrEmpty(extension->GetContributesId());
  extension_id_ = OrEmpty(extension->GetExtensionId());
}

std::string SidebarTabBaseViewModel::GetItemIcon() { return ""; }
bool SidebarTabBaseViewModel::IsItemVisible() { return true; }
std::string SidebarTabBaseViewModel::GetRedDodPath() { return ""; }

std::string SidebarTabBaseViewModel::GetAppId() {
  return AskModelMap(models::sidebar_apps::kGetAppStateByExtensionId, extension_id_).GetString("open_app_id");
}

// Having joined a collaboration is not enough: the app used in it must be this tab's own. While
// this holds, the menu is built empty and the close button hidden.
bool SidebarTabBaseViewModel::IsInJoinedCollaboration() {
  return collaboration::IsJoinedInCollaboration() && collaboration::IsOpenAppInCollaboration(GetAppId());
}

// ---- User actions ----

void SidebarTabBaseViewModel::HandleAction(int action, const Variant* arguments) {
  analytics::LogActionEvent(arguments);
  switch (action) {
    case kActionClickTab:
      return HandleBaseItemClickAction(arguments);
    case kActionClickTabInMenu:
      return HandleBaseItemClickFromMenuAction(arguments);
    case kActionClickClose:
      return HandleBaseItemCloseAction(arguments);
    case kActionClickPin:
      return HandleBaseItemPinButtonClick(arguments);
    case kActionClickSwitch:
      return HandleBaseItemSwitchButtonClick(arguments);
    case kActionSelectMenuItem:
      return HandleBaseItemSelectMenuItem(arguments);
    case kActionClickCollapse:
      return HandleCollapseButtonClick(arguments);
    case kActionClickPopup:
      return HandlePopupButtonClick(arguments);
  }
}

void SidebarTabBaseViewModel::HandleActionForTabSelected() {}
void SidebarTabBaseViewModel::HandleActionForTabClose() {}
void SidebarTabBaseViewModel::HandleBaseItemClickAction(const Variant* arguments) { HandleActionForTabSelected(); }

void SidebarTabBaseViewModel::HandleBaseItemClickFromMenuAction(const Variant* arguments) {
  HandleActionForTabSelected();
}

void SidebarTabBaseViewModel::HandleBaseItemCloseAction(const Variant* arguments) {
  VELMO_LOG(Trace) << "extension_id: " << extension_id_;
  // The hook below may release the last owner of this object, yet extension_id_ and
  // contributes_id_ are read after it.
  const auto keep_alive = weak_from_this().lock();
  HandleActionForTabClose();
  sidebar::CloseAppByExtensionId(extension_id_, sidebar::IsOutsideMeetingOpenApp(contributes_id_));
}

// ---- Model events ----

void SidebarTabBaseViewModel::OnEventSidebarAppPositionChanged(const Variant* payload) {
  if (!payload || payload->Get("extension_id") != extension_id_) return;
  position_ = sidebar::PositionOf(*payload);
  UpdateExtensionInfo();
  // An app opened outside a meeting keeps its emptied menu unless it is popped out; the new
  // position_ is stored either way.
  if (sidebar::IsOutsideMeetingOpenApp(contributes_id_) && position_ != SidebarApp::kPositionPopout) return;
  if (SetPropForArrayTabMenuInfos()) SetPropForMapCloseButtonUIData();
}

// The payload is not read, so CatchUpAsync() can call this with null and the collaboration handler
// can pass on its own. Unlike a position change, this refreshes the close button even if the menu
// could not be built.
void SidebarTabBaseViewModel::OnEventOpenedSidebarAppInfoUpdated(const Variant* payload) {
  SetPropForArrayTabMenuInfos();
  SetPropForMapCloseButtonUIData();
}

void SidebarTabBaseViewModel::OnEventCollaborationEventStateChanged(const Variant* payload) {
  OnEventOpenedSidebarAppInfoUpdated(payload);
}

void SidebarTabBaseViewModel::OnEventOutsideOpenedSidebarAppInfoUpdated(const Variant* payload) {
  if (sidebar::IsOutsideMeetingOpenApp(contributes_id_)) UpdateMenuInfoWhenWebAppChnageToOutsideMeeting();
}

// The event is a question: the answer is written into the payload itself, where the sender finds
// it once the handlers have run. Tabs of other apps leave it untouched.
void SidebarTabBaseViewModel::OnEventGetSidebarAppInfoByExtensionId(const Variant* payload) {
  if (payload && payload->Get("extension_id") == extension_id_) Writable(payload)->Set("name", GetItemTitle());
}

void SidebarTabBaseViewModel::OnEventLeaveCompleted(const Variant* payload) {
  VELMO_LOG(Trace) << "extension_id: " << extension_id_;
  // While rooms are being switched, the leave is only a step on the way to the next room, so the
  // menu and buttons are kept.
  if (join::IsRoomSwitching()) return;
  SetPropForBooleanTabMenuButtonVisible();
  UpdateMenuInfoWhenWebAppChnageToOutsideMeeting();
}

void SidebarTabBaseViewModel::OnEventMoveToWaitingRoom(const Variant* payload) {
  VELMO_LOG(Trace) << "extension_id: " << extension_id_;
  SetPropForBooleanTabMenuButtonVisible();
}

void SidebarTabBaseViewModel::OnEventMoveToMeetingRoom(const Variant* payload) {
  VELMO_LOG(Trace) << "extension_id: " << extension_id_;
  SetPropForBooleanTabMenuButtonVisible();
  CatchUpAsync();
}

void SidebarTabBaseViewModel::OnEventSettingsUpdate(const Variant* payload) {
  if (payload && payload->Has("allow_look_audience_count") && webinar::SelfIsAttendee()) SetPropForMapItemInfo();
}

void SidebarTabBaseViewModel::OnEventParticipantsAttendeeCountUpdated(const Variant* payload) {
  SetPropForMapItemInfo();
}

void SidebarTabBaseViewModel::OnEventGalleryPositionTypeChanged(const Variant* payload) {
  SetPropForGalleryPositionTypeRight();
}

// Rebuilding the menu also republishes the position and with it kPropGalleryOnRight, which depends
// on the layout.
void SidebarTabBaseViewModel::OnEventLayoutTypeChanged(const Variant* payload) { SetPropForArrayTabMenuInfos(); }

// ---- Properties ----

void SidebarTabBaseViewModel::RefreshUI() { SetPropForMapItemInfo(); }

void SidebarTabBaseViewModel::SetPropForMapItemInfo() {
  const std::string title = GetItemTitle();
  const bool native = sidebar::IsNativeAppByExtensionId(extension_id_);
  SetPropValue(kPropItemInfo, VariantMap{{"SidebarTabBaseItemItemInfoFields_kBooleanItemInfoEnable", true},
                                         {"SidebarTabBaseItemItemInfoFields_kBooleanItemInfoVisible", IsItemVisible()},
                                         {"SidebarTabBaseItemItemInfoFields_kStringItemInfoTitle", title},
                                         {"SidebarTabBaseItemItemInfoFields_kStringItemInfoDisableTipsText", title},
                                         {"SidebarTabBaseItemItemInfoFields_kStringItemInfoIcon", GetItemIcon()},
                                         {"SidebarTabBaseItemItemInfoFields_kStringItemInfoExtensionId", extension_id_},
                                         {"SidebarTabBaseItemItemInfoFields_kBooleanItemInfoIsNativeApp", native}});
}

void SidebarTabBaseViewModel::SetPropForIntegerTabPosition() {
  // Publishing a property may run code that releases this object, and the second call still needs
  // it.
  const auto keep_alive = weak_from_this().lock();
  SetPropValue(kPropTabPosition, position_);
  SetPropForGalleryPositionTypeRight();
}

// Leaves the property as it was unless the model answers and the app is at
// kPositionPresenterBigView. There, type 1 with the presenter layout in the main window gives
// true, while type 3, or type 1 with another layout, gives false.
void SidebarTabBaseViewModel::SetPropForGalleryPositionTypeRight() {
  Variant type;
  if (!CallModel(models::meeting_settings::kGetGalleryPositionType, Variant::Null(), &type)) return;
  if (position_ != SidebarApp::kPositionPresenterBigView) return;
  SetPropValue(kPropGalleryOnRight,
               IsOneOf(type.AsInt32(), kRightGalleryTypes) &&
                   inmeeting::GetLayoutType(InMeetingWindow::kWindowTypeMain) == InMeetingWindow::kLayoutTypePresenter);
}

// Visible for an app over the video, unless it is the one used in a collaboration that the user
// has joined. Has to be called again after position_ or the collaboration state changes.
void SidebarTabBaseViewModel::SetPropForMapCloseButtonUIData() {
  const bool visible = sidebar::IsPositionIn(position_, sidebar::kOverVideoPositions) && !IsInJoinedCollaboration();
  SetPropValue(kPropCloseButton, VariantMap{{"SidebarTabBaseItemCloseButtonUIDataFields_kBooleanVisible", visible},
                                            {"SidebarTabBaseItemCloseButtonUIDataFields_kStringTooltips",
                                             GetLocalizedString(kCloseText)}});
}

void SidebarTabBaseViewModel::SetPropForMapToolTipsInfo() {
  SetPropValue(kPropToolTips,
               VariantMap{{"SidebarTabBaseItemToolTipsInfoFields_kStringCloseTips", GetLocalizedString(kCloseText)},
                          {"SidebarTabBaseItemToolTipsInfoFields_kStringPopupTips", GetLocalizedString(kPopOutText)},
                          {"SidebarTabBaseItemToolTipsInfoFields_kStringMoveSidebarTips",
                           GetLocalizedString(kMoveToSidebarText)},
                          {"SidebarTabBaseItemToolTipsInfoFields_kStringMoreBtnTips", GetLocalizedString(kMoreText)}});
}

void SidebarTabBaseViewModel::SetPropForBooleanRedDotVisible(bool visible) {
  const Variant* current = GetPropValue(kPropRedDotVisible);
  if (visible != (current && current->AsBoolean())) {
    VELMO_LOG(Trace) << "extension id = " << extension_id_ << ", contributes id = " << contributes_id_
                     << ", red dot visible changed = " << visible;
  }
  SetPropValue(kPropRedDotVisible, visible);
}

void SidebarTabBaseViewModel::SetPropForBooleanIsWebinar() {
  SetPropValue(kPropIsWebinar, webinar::IsMeetingWebinar());
}

void SidebarTabBaseViewModel::SetPropForStringMeetingIcon() {
  SetPropValue(kPropMeetingIcon, velmo_common::utils::context::GetPrivateSdkIcon());
}

// Reads kPropMenuItems, so a new menu has to be published before this is called. A meeting that is
// still being joined does not count here, although SetPropForArrayTabMenuInfos() already builds a
// menu then; an app of the meeting with two menu items has its button hidden until the join is
// complete.
void SidebarTabBaseViewModel::SetPropForBooleanTabMenuButtonVisible() {
  const bool in_meeting = inmeeting::IsInMeeting(/*include_joining=*/false);
  const Variant* menu = GetPropValue(kPropMenuItems);
  // An app that was opened outside a meeting keeps its button in every room.
  SetPropValue(kPropMenuButtonVisible,
               sidebar::IsOutsideMeetingOpenApp(contributes_id_) || (in_meeting && menu && !menu->AsArray().empty()));
}

// Takes away the moves, which need a meeting. The menu becomes an empty array instead of being
// removed, so GetPropValue(kPropMenuItems) still finds it and CatchUpAsync() rebuilds the menu of
// a meeting's app after the next join.
void SidebarTabBaseViewModel::UpdateMenuInfoWhenWebAppChnageToOutsideMeeting() {
  SetPropValue(kPropMenuItems, VariantArray());
  SetPropPopupButtonVisible(false);
  SetPropCollapseButtonVisible(false);
  SetPropValue(kPropMenuButtonVisible, true);
  SetPropForMapItemInfo();
}

}  // namespace velmo
