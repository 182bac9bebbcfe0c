/*
 * Opens, moves and closes side-bar apps by packing the arguments into a map and sending it to a
 * model; where a function has an "outside" flag, it selects which of the two app models is asked.
 * Opening from app info first makes sure that a record exists, and the quick toggle inspects the
 * open apps to choose between opening and closing. Reports about opened web apps have the ids of
 * the current meeting added on the way. Some functions return true whatever the model answers, so
 * true does not prove that the action took effect.
 */
#include "module_api/utils/sidebar/sidebar_app_actions.h"

#include "framework/models/application.h"
#include "framework/models/open_app_report.h"
#include "framework/models/sidebar_apps.h"
#include "framework/models/sidebar_tabs.h"
#include "framework/models/web_app_tool_box.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/meeting/current_meeting.h"
#include "module_api/utils/sidebar/sidebar_app_info.h"
#include "utils/sidebar/apps_model.h"
#include "utils/web/log_values.h"

namespace velmo_common::utils::sidebar {
namespace {

namespace model = models::sidebar_apps;
using namespace velmo::SidebarApp;

constexpr int kDefaultWidth = 890;
constexpr int kDefaultHeight = 660;
constexpr int kSceneWebAppPage = 1;

// The default sizes are written into the caller's map, so OpenAppWithAppInfo also sends them with
// its later open call. Sizes that are already present are kept.
bool InsertRecord(Variant& record, const std::string& open_app_id, bool outside) {
  if (!record.Has("height")) record.Set("height", kDefaultHeight);
  if (!record.Has("width")) record.Set("width", kDefaultWidth);
  if (!CallAppsModel(outside, model::kInsertAppRecord, record)) {
    VELMO_LOG(Error) << "open app for share open app failed! insert open app info error! open_app_id = " << open_app_id;
    return false;
  }
  // The outcome is only logged, because the record has been inserted by now and opening can go on
  // without the query.
  const bool queried = CallAppsModel(outside, model::kQueryAppInfo, open_app_id);
  VELMO_LOG(Trace) << "open app for share open app, query app info result = " << queried;
  return true;
}

// A popped-out app can be closed at once. An app in the side bar qualifies only while its tab is
// the selected one, and then the tabs model decides. An app behind another tab therefore yields
// false, and QuickOpenOrCloseApp sends an open request for it.
bool ShouldQuickClose(const std::string& extension_id) {
  const Variant apps = OpenedApps();
  for (const Variant& app : apps.AsArray()) {
    if (app.GetString("extension_id") != extension_id) continue;
    const Position position = PositionOf(app);
    VELMO_LOG(Trace) << "[sidebar module] opened, extension_id: " << extension_id << ", position = " << position;
    if (IsPositionIn(position, kPopoutPositions)) return true;
    if (IsPositionIn(position, kSidebarPositions) && GetSidebarTabSelectedExtensionId() == extension_id) {
      return CallModel(models::sidebar_tabs::kCanQuickClose);
    }
  }
  return false;
}

}  // namespace

bool OpenApp(const std::string& extension_id, Position position, Source source, Variant* meeting_info) {
  VELMO_LOG(Trace) << "[sidebar module] OpenApp, extension_id = " << extension_id << ", position = " << position
                   << ", source = " << source;
  Variant request = VariantMap{{"extension_id", extension_id}, {"open_source", source}};
  // Without a position the key is left out altogether, so the model can tell "not given" from a
  // chosen position.
  if (position != kPositionNone) request.Set("open_position", position);
  if (meeting_info) request.Set("meeting_info", *meeting_info);
  return CallModel(model::kOpenApp, request);
}

bool OpenAppWithAppInfo(Variant& app_info, Variant* meeting_info, bool outside, const std::string& scene_tag,
                        Variant* extra) {
  if (!app_info.Has("extension_id") || !app_info.Has("url") || !app_info.Has("open_app_id")) {
    VELMO_LOG(Error) << "open app for share open app failed! check params!";
    return false;
  }
  const std::string open_app_id = app_info.GetString("open_app_id");
  // The record is inserted only if the app has none; an existing one is not overwritten with
  // app_info.
  if (!IsExistOpenAppInfo(open_app_id, outside) && !InsertRecord(app_info, open_app_id, outside)) return false;
  if (meeting_info) {
    app_info.Set("meeting_info", *meeting_info);
    VELMO_LOG(Trace) << "open app for share with meeting_info";
  }
  // Like the meeting info above, the tag is set after the insertion, so it is added for the open
  // call and not for the stored record.
  app_info.Set("open_app_scene_tag", scene_tag);
  return CallAppsModel(outside, model::kOpenAppRecord, app_info);
}

bool OpenAppByExtensionId(const Variant& request, Variant& page_params) {
  // Read before the model call, which writes into page_params; the report below then carries the
  // id that the caller supplied.
  const std::string open_app_id = page_params.GetString("open_app_id");
  VELMO_LOG(Trace) << "open_app_id " << open_app_id;
  CallModel(models::web_app_tool_box::kGetWebAppPageParams, request, &page_params);
  NavigatorBridge(pages::kWebApp, page_params);

  Variant report = VariantMap{{"open_app_id", open_app_id},
                              {"corp_id", request.GetString("corp_id")},
                              {"show_reason", request.GetInteger("show_reason")},
                              {"bind_type", request.GetUint32("bind_type")},
                              {"scene_code", kSceneWebAppPage}};
  ReportWebAppOpenedWithCurrentMeetingId(report);
  // The results of the model call, the navigation and the report are not passed on.
  return true;
}

bool QuickOpenOrCloseApp(const std::string& extension_id) {
  VELMO_LOG(Trace) << "[sidebar module] extension_id: " << extension_id;
  if (!ShouldQuickClose(extension_id))
    return OpenApp(extension_id, kPositionNone, kSourceNone, /*meeting_info=*/nullptr);
  CloseAppByExtensionId(extension_id, /*outside=*/false);
  return true;
}

bool NavigatorBridge(const std::string& scheme, const Variant& navigator_params) {
  return CallModel(models::application::kNavigateByBridge,
                   VariantMap{{"scheme", scheme}, {"navigator_params", navigator_params}});
}

bool OpenNewURL(const std::string& open_app_id, const std::string& url) {
  // Both values are needed, so an empty one is refused before the model is called.
  if (open_app_id.empty() || url.empty()) return false;
  return CallModel(model::kLoadNewUrl, VariantMap{{"open_app_id", open_app_id}, {"url", url}});
}

bool UpdateSidebarAppInfosByAppId(const std::string& open_app_id, const std::string& name, const std::string& icon) {
  return CallModel(model::kUpdateNameAndIcon, VariantMap{{"open_app_id", open_app_id}, {"name", name}, {"icon", icon}});
}

bool QueryWebAppInfo(const std::string& id) { return CallModelWithMap(model::kQueryWebAppInfo, id); }

bool MoveApp(const std::string& extension_id, Position position, bool show_tip, SidebarAppMoveReason move_reason,
             const Variant* extra_info) {
  Variant request = VariantMap{
      {"extension_id", extension_id}, {"position", position}, {"show_tip", show_tip}, {"move_reason", move_reason}};
  // Optional: for a null pointer the request has no such key.
  if (extra_info) request.Set("extra_info", *extra_info);
  return CallModel(model::kMoveApp, request);
}

bool PopupAllAppByPosition(Position position) {
  // Apps at these positions are popped out already, so there is nothing to move.
  if (IsPositionIn(position, kPopoutPositions)) return true;
  const Variant apps = OpenedApps();
  for (const Variant& app : apps.AsArray()) {
    if (PositionOf(app) != position) continue;
    // The tab window is preferred for an app whose mask of supported positions contains it;
    // otherwise the app gets a window of its own.
    const bool as_tab = (app.GetUint32("support_position") & kPositionTabPopout) != 0;
    MoveApp(app.GetString("extension_id"), as_tab ? kPositionTabPopout : kPositionPopout, /*show_tip=*/false,
            kMoveReasonDefault, /*extra_info=*/nullptr);
  }
  // Reports success even if no app was at the position or a move failed.
  return true;
}

bool CloseAppByExtensionId(const std::string& extension_id, bool outside) {
  return CallAppsModel(outside, model::kCloseApp, VariantMap{{"extension_id", extension_id}});
}

bool CloseAppInMeetingByOpenAppId(const std::string& open_app_id) {
  VELMO_LOG(Trace) << "[sidebar module] close app in meeting, open_app_id: " << open_app_id;
  // Has to be a map from the start, because GetOpenAppInfoByOpenAppId rejects anything else.
  Variant record = VariantMap{};
  // The close call needs an extension id, so the record is looked up to translate the open app id.
  // If that fails, nothing is closed.
  return GetOpenAppInfoByOpenAppId(open_app_id, record, /*outside=*/false) &&
         CloseAppByExtensionId(record.GetString("extension_id"), /*outside=*/false);
}

bool CloseAllAppByPosition(Position position, bool outside, CloseSidebarAppReason reason) {
  return CallAppsModel(outside, model::kCloseAppsAtPosition, VariantMap{{"reason", reason}, {"position", position}});
}

bool ReportWebAppOpened(Variant& info) {
  // The filtering applies to the log line only; the model receives the info as it is.
  VELMO_LOG(Trace) << web::WithoutSecrets(info).ToString();
  // A missing model is the only case that returns false. Once it exists, the result of the report
  // call is not considered.
  if (!HasModel(models::kOpenAppReport)) {
    VELMO_LOG(Error) << "open_app_model invalid";
    return false;
  }
  CallModel(models::open_app_report::kReportAppOpened, info);
  return true;
}

// Writes the three ids into the caller's map and replaces values already stored under these keys.
bool ReportWebAppOpenedWithCurrentMeetingId(Variant& info) {
  std::string meeting_id;
  GetStrMeetingId(meeting_id);
  info.Set("meeting_id", meeting_id);
  info.Set("sub_meeting_id", GetSubMeetingId());
  info.Set("ms_meeting_id", GetMsMeetingId());
  return ReportWebAppOpened(info);
}

}  // namespace velmo_common::utils::sidebar
