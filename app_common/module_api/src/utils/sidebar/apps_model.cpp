/*
 * Directs calls to one of the two side-bar app models and reads open apps and positions from their
 * records.
 */
#include "utils/sidebar/apps_model.h"

#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils::sidebar {

bool CallAppsModel(bool outside, models::sidebar_apps::Call function, const Variant& parameter, Variant* result) {
  return CallModelByNumber(outside ? models::kOutsideSidebarApps : models::kSidebarApps, function, parameter, result);
}

Variant OpenedApps(bool outside) {
  // Starts as an array so that callers can iterate over the result without checking it.
  Variant apps = VariantArray();
  GetOpenedSidebarAppListInfo(apps, outside);
  return apps;
}

velmo::SidebarApp::Position PositionOf(const Variant& app) {
  return static_cast<velmo::SidebarApp::Position>(app.GetUint32("position"));
}

}  // namespace velmo_common::utils::sidebar
