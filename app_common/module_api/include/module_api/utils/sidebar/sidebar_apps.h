#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Reports which side-bar apps are open and where. Side-bar apps are web apps or native apps that are shown in the side
// bar, in a window of their own or over the meeting's video. See also sidebar_app_info.h for an app's record,
// sidebar_app_urls.h for its URL, and sidebar_app_actions.h for opening, moving and closing it.
//
// Each app has two ids: its extension id identifies it in the client's UI, and its open-app id identifies it to the
// server. A parameter named `outside` selects the apps that were opened outside a meeting; functions without it use
// those of the current meeting. Nothing is cached. Main thread only.
namespace velmo::SidebarApp {

// The values are bits, so that an app's "support_position" can hold several.
enum Position : uint32_t {
  kPositionNone = 0,
  kPositionPopout = 1,  // A window of its own.
  kPositionSidebar = 2,
  kPositionWideSidebar = 4,
  kPositionMeetingMainView = 16,
  kPositionPresenterBigView = 32,
  kPositionTabPopout = 64,  // A tab in the window that popped-out apps share.
};

// The client defines further values of these three types. They are passed to the model unchanged.
enum Source : int32_t { kSourceNone = 0 };
enum SidebarAppMoveReason : int32_t { kMoveReasonDefault = 1000 };
enum CloseSidebarAppReason : int32_t {};

}  // namespace velmo::SidebarApp

namespace velmo_common::utils::sidebar {

// Returns whether the id belongs to an app that was opened outside a meeting.
VELMO_EXPORT bool IsOutsideMeetingOpenApp(const std::string& open_app_id);

// ---- Open apps. If an app is listed twice, its first entry counts. ----

// Writes the entries of the open apps into `list`, which should start as an array. Returns false if the call fails.
VELMO_EXPORT bool GetOpenedSidebarAppListInfo(Variant& list, bool outside);

// Returns whether the app is open at `position`. Pass kPositionNone for any position.
VELMO_EXPORT bool IsAppOpened(const std::string& extension_id, velmo::SidebarApp::Position position, bool outside);

// Writes an open app's entry into `info`, or its record if it is a native app. Leaves `info` unchanged if the app is
// not open. Always returns true.
VELMO_EXPORT bool GetOpenAppInfoByExtensionId(const std::string& extension_id, Variant& info);

// These return kPositionNone if the app is not open.
VELMO_EXPORT velmo::SidebarApp::Position GetOpenedSidebarAppPosition(const std::string& extension_id);
VELMO_EXPORT velmo::SidebarApp::Position GetOpenedSidebarAppPositionByAppId(const std::string& open_app_id);

// These return a string field of the app's entry, or an empty string if the app is not open.
VELMO_EXPORT std::string GetOpenedSidebarAppStringInfoByAppId(const std::string& open_app_id, const std::string& key);
VELMO_EXPORT std::string GetOpenedSidebarAppContributeIdByAppId(const std::string& open_app_id);

// ---- Positions ----

// These return an empty string if no app is open there.
VELMO_EXPORT std::string GetFirstOpenedAppExtensionIdInPosition(velmo::SidebarApp::Position position);
VELMO_EXPORT std::string GetOpenedAppExtensionIdInMeetingMainView();
VELMO_EXPORT std::string GetOpenedAppExtensionIdInPresenterBigView();

VELMO_EXPORT bool IsExistAppInMeetingMainView();
VELMO_EXPORT bool IsExistAppInPresenterBigView();
VELMO_EXPORT unsigned int GetOpenedAppCountInPosition(velmo::SidebarApp::Position position, bool outside);

// Returns whether an app is on the meeting's main view and forces audio mode while it is there.
VELMO_EXPORT bool IsOpenAppInMeetingMainViewForceAudioMode();

// ---- Native apps. Apps opened outside a meeting are never native. ----

VELMO_EXPORT bool IsNativeAppByExtensionId(const std::string& extension_id);
VELMO_EXPORT bool IsNativeAppByOpenAppId(const std::string& open_app_id, bool outside);

// ---- Tabs ----

// These return the extension id of the selected tab of the side bar and of the shared pop-out window, or an empty
// string if there is none.
VELMO_EXPORT std::string GetSidebarTabSelectedExtensionId();
VELMO_EXPORT std::string GetSidebarIndependentTabSelectedExtensionId();

// Returns how many tabs the side bar shows at most, or 0 if that is unknown.
VELMO_EXPORT unsigned int GetSidebarTabVisibleCountMax();

}  // namespace velmo_common::utils::sidebar
