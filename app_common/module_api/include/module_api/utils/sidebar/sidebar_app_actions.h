#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/sidebar/sidebar_apps.h"

// Opens, moves and closes side-bar apps. See sidebar_apps.h for the apps, their two ids and the parameter `outside`.
// Unless noted, each function returns whether the side-bar apps model accepted the request. That model reports the
// outcome through its events. Main thread only.
namespace velmo_common::utils::sidebar {

// ---- Opening ----

// Pass kPositionNone to open the app at its default position. `meeting_info` may be null.
VELMO_EXPORT bool OpenApp(const std::string& extension_id, velmo::SidebarApp::Position position,
                          velmo::SidebarApp::Source source, Variant* meeting_info);

// Opens the app that `app_info` describes, and first registers it if the model does not know it. `app_info` must have
// "extension_id", "open_app_id" and "url". It is used as the request, so `scene_tag`, `meeting_info` and possibly a
// default size are written into it. `meeting_info` may be null. `extra` is ignored.
VELMO_EXPORT bool OpenAppWithAppInfo(Variant& app_info, Variant* meeting_info, bool outside,
                                     const std::string& scene_tag, Variant* extra);

// Opens the app `page_params["open_app_id"]` as a page and reports that to analytics. `request` is {corp_id,
// show_reason, bind_type}. The page's other parameters are added to `page_params`. Always returns true.
VELMO_EXPORT bool OpenAppByExtensionId(const Variant& request, Variant& page_params);

// Toggles the app. Closes it and returns true if it is popped out, or if it is the selected tab and the side bar allows
// quick closing. Otherwise acts like OpenApp().
VELMO_EXPORT bool QuickOpenOrCloseApp(const std::string& extension_id);

// Asks the application model to open the page with the URL `scheme`.
VELMO_EXPORT bool NavigatorBridge(const std::string& scheme, const Variant& navigator_params);

// ---- Updating ----

// Loads `url` in an open app. Returns false if either argument is empty.
VELMO_EXPORT bool OpenNewURL(const std::string& open_app_id, const std::string& url);

VELMO_EXPORT bool UpdateSidebarAppInfosByAppId(const std::string& open_app_id, const std::string& name,
                                               const std::string& icon);

// Asks the model to fetch a web app's information.
VELMO_EXPORT bool QueryWebAppInfo(const std::string& id);

// ---- Moving ----

// `extra_info` may be null.
VELMO_EXPORT bool MoveApp(const std::string& extension_id, velmo::SidebarApp::Position position, bool show_tip,
                          velmo::SidebarApp::SidebarAppMoveReason move_reason, const Variant* extra_info);

// Moves every app at `position` to kPositionTabPopout if it supports that, and otherwise to a window of its own. Does
// nothing if `position` is kPositionPopout or kPositionTabPopout. Always returns true.
VELMO_EXPORT bool PopupAllAppByPosition(velmo::SidebarApp::Position position);

// ---- Closing ----

VELMO_EXPORT bool CloseAppByExtensionId(const std::string& extension_id, bool outside);
VELMO_EXPORT bool CloseAppInMeetingByOpenAppId(const std::string& open_app_id);
VELMO_EXPORT bool CloseAllAppByPosition(velmo::SidebarApp::Position position, bool outside,
                                        velmo::SidebarApp::CloseSidebarAppReason reason);

// ---- Reporting ----

// Reports to analytics that an app was opened. See models::open_app_report for the keys of `info`. Returns false only
// if the client has no report model.
VELMO_EXPORT bool ReportWebAppOpened(Variant& info);

// Like ReportWebAppOpened(), but first adds the current meeting's ids to `info`. They are empty outside a meeting.
VELMO_EXPORT bool ReportWebAppOpenedWithCurrentMeetingId(Variant& info);

}  // namespace velmo_common::utils::sidebar
