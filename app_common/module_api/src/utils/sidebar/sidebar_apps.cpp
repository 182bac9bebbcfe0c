#include "module_api/utils/sidebar/sidebar_apps.h"

#include <algorithm>
#include <utility>

#include "framework/models/sidebar_apps.h"
#include "framework/models/sidebar_tabs.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "utils/sidebar/apps_model.h"

namespace velmo_common::utils::sidebar {
namespace {

using velmo::SidebarApp::Position;

// Returns the first entry whose `id_key` equals `id`, or null.
Variant FindApp(const Variant& apps, const char* id_key, const std::string& id) {
  for (const Variant& app : apps.AsArray()) {
    if (app.GetString(id_key) == id) return app;
  }
  return Variant();
}

Variant FirstAppAt(Position position) {
  const Variant apps = OpenedApps();
  for (const Variant& app : apps.AsArray()) {
    if (PositionOf(app) == position) return app;
  }
  return Variant();
}

bool IsNativeApp(const char* id_key, const std::string& id) {
  return !FindApp(ReadModelAnswer<Variant>(models::sidebar_apps::kGetNativeApps, VariantArray()), id_key, id).IsNull();
}

std::string SelectedTabOf(models::Id model) {
  Variant id;  // Used even if the call returns false.
  CallModelByNumber(model, models::sidebar_tabs::kGetSelectedExtensionId, Variant::Null(), &id);
  return id.AsStr();
}

}  // namespace

bool IsOutsideMeetingOpenApp(const std::string& open_app_id) {
  return open_app_id.find("outside") != std::string::npos;
}

bool GetOpenedSidebarAppListInfo(Variant& list, bool outside) {
  return CallAppsModel(outside, models::sidebar_apps::kGetOpenedApps, Variant::Null(), &list);
}

bool IsAppOpened(const std::string& extension_id, Position position, bool outside) {
  const Variant app = FindApp(OpenedApps(outside), "extension_id", extension_id);
  return !app.IsNull() && (position == Position::kPositionNone || position == PositionOf(app));
}

bool GetOpenAppInfoByExtensionId(const std::string& extension_id, Variant& info) {
  Variant app = FindApp(OpenedApps(), "extension_id", extension_id);
  if (app.IsNull()) return true;
  info = std::move(app);
  if (IsNativeAppByExtensionId(extension_id)) CallModel(models::sidebar_apps::kGetNativeApp, extension_id, &info);
  return true;
}

Position GetOpenedSidebarAppPosition(const std::string& extension_id) {
  const Variant app = FindApp(OpenedApps(), "extension_id", extension_id);
  if (app.IsNull()) VELMO_LOG(Error) << "[sidebar module] app not opened! extension id = " << extension_id;
  return PositionOf(app);
}

Position GetOpenedSidebarAppPositionByAppId(const std::string& open_app_id) {
  const Variant app = FindApp(OpenedApps(), "open_app_id", open_app_id);
  if (app.IsNull()) VELMO_LOG(Trace) << "[sidebar module] app not opened! open app id = " << open_app_id;
  return PositionOf(app);
}

std::string GetOpenedSidebarAppStringInfoByAppId(const std::string& open_app_id, const std::string& key) {
  const Variant app = FindApp(OpenedApps(), "open_app_id", open_app_id);
  if (app.IsNull()) {
    VELMO_LOG(Warning) << "[sidebar module] app not opened! open app id = " << open_app_id << ", key = " << key;
  }
  return app.GetString(key);
}

std::string GetOpenedSidebarAppContributeIdByAppId(const std::string& open_app_id) {
  return GetOpenedSidebarAppStringInfoByAppId(open_app_id, "contribute_id");
}

std::string GetFirstOpenedAppExtensionIdInPosition(Position position) {
  return FirstAppAt(position).GetString("extension_id");
}

std::string GetOpenedAppExtensionIdInMeetingMainView() {
  return GetFirstOpenedAppExtensionIdInPosition(Position::kPositionMeetingMainView);
}

std::string GetOpenedAppExtensionIdInPresenterBigView() {
  return GetFirstOpenedAppExtensionIdInPosition(Position::kPositionPresenterBigView);
}

bool IsExistAppInMeetingMainView() { return !GetOpenedAppExtensionIdInMeetingMainView().empty(); }

bool IsExistAppInPresenterBigView() { return !GetOpenedAppExtensionIdInPresenterBigView().empty(); }

unsigned int GetOpenedAppCountInPosition(Position position, bool outside) {
  const Variant apps = OpenedApps(outside);
  const auto is_there = [position](const Variant& app) { return PositionOf(app) == position; };
  return static_cast<unsigned int>(std::count_if(apps.AsArray().begin(), apps.AsArray().end(), is_there));
}

bool IsOpenAppInMeetingMainViewForceAudioMode() {
  const std::string extension_id = GetOpenedAppExtensionIdInMeetingMainView();
  if (extension_id.empty()) return false;
  const Variant app = FindApp(OpenedApps(), "extension_id", extension_id);
  if (app.IsNull()) {
    VELMO_LOG(Error) << "[sidebar module] is open app in meeting main view force audio mode failed! extension_id = "
                     << extension_id;
  }
  return app.GetBoolean("force_audio_mode");
}

bool IsNativeAppByExtensionId(const std::string& extension_id) { return IsNativeApp("extension_id", extension_id); }

bool IsNativeAppByOpenAppId(const std::string& open_app_id, bool outside) {
  return !outside && IsNativeApp("open_app_id", open_app_id);
}

std::string GetSidebarTabSelectedExtensionId() { return SelectedTabOf(models::kSidebarTabs); }

std::string GetSidebarIndependentTabSelectedExtensionId() { return SelectedTabOf(models::kIndependentSidebarTabs); }

unsigned int GetSidebarTabVisibleCountMax() {
  return ReadModelAnswer<Variant>(models::sidebar_tabs::kGetMaxVisibleTabs).AsUint32();
}

}  // namespace velmo_common::utils::sidebar
