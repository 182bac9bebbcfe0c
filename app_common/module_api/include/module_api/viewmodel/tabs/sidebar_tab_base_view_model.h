#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "framework/extension.h"
#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/foundation/while_alive.h"
#include "module_api/utils/sidebar/sidebar_apps.h"
#include "module_api/viewmodel/extensions/extension_view_model.h"

namespace velmo {

// Where an item of a tab's title-bar menu moves the app.
enum SidebarTitleBarMenuItemType : int32_t { kSidebar = 0, kPopOut = 1, kCoverOnVideo = 2 };

// Base view model of the tab of one side-bar app. Derived classes provide the title. This class tracks the app's
// position and provides the controls that close and move it. To pop out and return to the side bar, a native app gets
// menu items and a web app gets two buttons.
//
// This class does not add the tab to the side bar. The module must also register a TabExtension (tab_extension.h) for
// the side bar's contributes id, which the client defines. See NotesExtension and NotesTab in
// examples/client/view_models/side_bar.h.
//
// A move is only requested from the model; `position_` changes when the model reports it. The menu is built only within
// a meeting. The red dot stays until the module clears it. Main thread only.
class VELMO_EXPORT SidebarTabBaseViewModel : public ExtensionViewModelT<framework::StatefulViewModel, 0> {
 public:
  enum Action : int {
    kActionClickTab = 738787,
    kActionClickTabInMenu = 274416,
    kActionClickClose = 372698,
    kActionClickPin = 341827,        // Takes {pinstate: int}. Only sends an analytics event.
    kActionClickSwitch = 649894,     // Only sends an analytics event.
    kActionSelectMenuItem = 820701,  // Takes {SidebarTabBaseItemTabMenuSelectItemFields_kIntegerType}.
    kActionClickCollapse = 867804,   // Moves the app to the side bar.
    kActionClickPopup = 881609,      // Pops the app out.
  };
  enum Property : int {
    kPropItemInfo = 537471,               // {SidebarTabBaseItemItemInfoFields_...}
    kPropTabPosition = 161022,            // SidebarApp::Position
    kPropGalleryOnRight = 553577,         // bool
    kPropCloseButton = 586850,            // {SidebarTabBaseItemCloseButtonUIDataFields_...}
    kPropToolTips = 217321,               // {SidebarTabBaseItemToolTipsInfoFields_...}
    kPropRedDotVisible = 453280,          // bool
    kPropIsWebinar = 606286,              // bool
    kPropMeetingIcon = 249465,            // string
    kPropMenuButtonVisible = 890547,      // bool
    kPropMenuItems = 1061412,             // An array of {SidebarTabBaseItemTabMenuInfosFields_...}
    kPropPopupButtonVisible = 208921,     // bool. Never set for a native app.
    kPropCollapseButtonVisible = 819432,  // bool. Never set for a native app.
    kPropWillMoveToPosition = 894331,     // SidebarApp::Position
    kPropMoveTips = 362652,               // {SidebarTabBaseItemMoveTipsFields_...}
  };

  SidebarTabBaseViewModel();

  // Copying does not copy event subscriptions.
  SidebarTabBaseViewModel(const SidebarTabBaseViewModel& other);
  SidebarTabBaseViewModel& operator=(const SidebarTabBaseViewModel& other);

  ~SidebarTabBaseViewModel() override;

  void OnViewCreated(const Variant* view_params) override;
  void OnViewAttached(const Variant* view_params) override;
  void OnViewDetached() override;
  void HandleAction(int action, const Variant* arguments) override;

  // Call when the title, icon or visibility has changed.
  void RefreshUI();

  // Returns an empty pointer if the extension has been destroyed or is not an ExtensionImpl.
  std::weak_ptr<framework::extension::ExtensionImpl> GetModuleExtensionInterface();

 protected:
  // Override to observe a click on the tab, or to act before the app is closed.
  virtual void HandleActionForTabSelected();
  virtual void HandleActionForTabClose();

  // These describe the tab. By default it is visible and has no icon. GetRedDodPath() is never called; to show a red
  // dot, call SetPropForBooleanRedDotVisible().
  virtual std::string GetItemIcon();
  virtual bool IsItemVisible();
  virtual std::string GetItemTitle() = 0;
  virtual std::string GetRedDodPath();

  // Returns the app's open-app id, or an empty string if the model does not know the app.
  virtual std::string GetAppId();

  // Handlers of model events. Overrides should call these. `payload` may be null.
  virtual void OnEventLeaveCompleted(const Variant* payload);
  virtual void OnEventMoveToWaitingRoom(const Variant* payload);
  virtual void OnEventMoveToMeetingRoom(const Variant* payload);
  virtual void OnEventSidebarAppPositionChanged(const Variant* payload);
  virtual void OnEventSettingsUpdate(const Variant* payload);
  virtual void OnEventSidebarAppWillMove(const Variant* payload);
  virtual void OnPriorityEventSidebarAppWillMove(const Variant* payload, bool& pass_on);

  void SetPropForBooleanRedDotVisible(bool visible);

  // Publishes `position_` and the gallery's side.
  void SetPropForIntegerTabPosition();

  SidebarApp::Position position_ = SidebarApp::kPositionPopout;
  std::string contributes_id_;
  std::string extension_id_;

 private:
  void UpdateExtensionInfo();
  void SubscribeEvents();

  // Reads the app's position and publishes what depends on the meeting after the current task has finished, because
  // GetAppId() may need what a derived class sets up in its OnViewAttached(). Does nothing for an app that was opened
  // outside a meeting.
  void CatchUpAsync();

  bool IsInJoinedCollaboration();

  // ---- Properties ----

  void SetPropForMapItemInfo();
  void SetPropForGalleryPositionTypeRight();
  void SetPropForMapCloseButtonUIData();
  void SetPropForMapToolTipsInfo();
  void SetPropForBooleanIsWebinar();
  void SetPropForStringMeetingIcon();
  void SetPropForBooleanTabMenuButtonVisible();

  // Outside a meeting, publishes only the position. Returns false and publishes nothing if the user is in a meeting and
  // the client does not know the app.
  bool SetPropForArrayTabMenuInfos();

  void SetPropPopupButtonVisible(bool visible);
  void SetPropCollapseButtonVisible(bool visible);
  void SetPropForIntegerTabWillMoveToPosition(int position);
  void SetPropForMapMoveTipsInfo(bool show_tip);
  void UpdateMenuInfoWhenWebAppChnageToOutsideMeeting();

  // ---- Model events ----

  void OnEventOpenedSidebarAppInfoUpdated(const Variant* payload);
  void OnEventOutsideOpenedSidebarAppInfoUpdated(const Variant* payload);
  void OnEventGetSidebarAppInfoByExtensionId(const Variant* payload);
  void OnEventParticipantsAttendeeCountUpdated(const Variant* payload);
  void OnEventGalleryPositionTypeChanged(const Variant* payload);
  void OnEventCollaborationEventStateChanged(const Variant* payload);
  void OnEventLayoutTypeChanged(const Variant* payload);

  // ---- User actions ----

  void HandleBaseItemClickAction(const Variant* arguments);
  void HandleBaseItemClickFromMenuAction(const Variant* arguments);
  void HandleBaseItemCloseAction(const Variant* arguments);
  void HandleBaseItemPinButtonClick(const Variant* arguments);
  void HandleBaseItemSwitchButtonClick(const Variant* arguments);
  void HandleBaseItemSelectMenuItem(const Variant* arguments);
  void HandleCollapseButtonClick(const Variant* arguments);
  void HandlePopupButtonClick(const Variant* arguments);

  // ---- The title-bar menu. `supported` is the set of positions that the app supports. ----

  // Each returns whether the move is offered, even if it is offered as a button and no item was added.
  bool AddPopOutMenuItemLogic(Variant& menu, uint32_t supported);
  bool AddCoverOnVideoMenuItemLogic(Variant& menu, uint32_t supported);
  bool AddSidebarMenuItemLogic(Variant& menu, uint32_t supported);

  void AddMenuItem(Variant& menu, SidebarTitleBarMenuItemType type, int title_id);
  Variant BuildTabMenuItemInfo(SidebarTitleBarMenuItemType type, const std::string& title, bool enabled,
                               const std::string& disable_tips);
  bool CanShowMenuInMoreMenuForPresenter();
  bool PopupButtonVisible(uint32_t supported);
  bool CollapseButtonVisible(uint32_t supported);
  bool IsSupportPosition(uint32_t supported, SidebarApp::Position position);

  // ---- Moves ----

  // Returns kPositionNone for an unknown type.
  SidebarApp::Position ConvertPositionFromItemType(SidebarTitleBarMenuItemType type);

  void MoveAppButtonClick(SidebarTitleBarMenuItemType type);
  std::string GetEventNameByPosition(SidebarApp::Position position);
  void HandleEventReport(const std::string& event, SidebarApp::Position position);

  velmo_common::utils::Life attachment_;  // Guards the task of CatchUpAsync(). Renewed when the view detaches.
  velmo_common::utils::ModelEvents model_events_{this};
};

}  // namespace velmo
