#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/sidebar/sidebar_apps.h"

// Opens, moves and closes side-bar apps. Unless noted, each function returns whether the model accepted the request.
// The model reports the outcome through its events. Main thread only.
namespace velmo_common::utils::sidebar {

// ---- Opening ----

// Pass kPositionNone for the app's own position. `meeting_info` may be null.
VELMO_EXPORT bool OpenApp(const std::string& extension_id, velmo::SidebarApp::Position position,
                          velmo::SidebarApp::Source source, Variant* meeting_info);

// Opens an app from its record, and first inserts the record if the model does not know the app. `app_info` must have
// "extension_id", "open_app_id" and "url", and keeps the fields that are added for the request. `meeting_info` may be
// null. `extra` is ignored.
VELMO_EXPORT bool OpenAppWithAppInfo(Variant& app_info, Variant* meeting_info, bool outside,
                                     const std::string& scene_tag, Variant* extra);

// Opens the app `page_params["open_app_id"]` as a page and reports it. `page_params` receives the page's parameters.
// Always returns true.
VELMO_EXPORT bool OpenAppByExtensionId(const Variant& request, Variant& page_params);

// Closes the app if it is popped out, or if it is the selected tab and the side bar allows that. Otherwise opens it.
// Always returns true after closing.
VELMO_EXPORT bool QuickOpenOrCloseApp(const std::string& extension_id);

// Asks the application to open the page `scheme`.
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

// Pops out every app at `position`, into the shared window if the app supports it. Always returns true.
VELMO_EXPORT bool PopupAllAppByPosition(velmo::SidebarApp::Position position);

// ---- Closing ----

VELMO_EXPORT bool CloseAppByExtensionId(const std::string& extension_id, bool outside);
VELMO_EXPORT bool CloseAppInMeetingByOpenAppId(const std::string& open_app_id);
VELMO_EXPORT bool CloseAllAppByPosition(velmo::SidebarApp::Position position, bool outside,
                                        velmo::SidebarApp::CloseSidebarAppReason reason);

// ---- Reporting ----

// Reports that an app was opened. Returns false only if the client has no report model.
VELMO_EXPORT bool ReportWebAppOpened(Variant& info);

// Like ReportWebAppOpened(), but first adds the current meeting's ids to `info`. They are empty outside a meeting.
VELMO_EXPORT bool ReportWebAppOpenedWithCurrentMeetingId(Variant& info);

}  // namespace velmo_common::utils::sidebar
