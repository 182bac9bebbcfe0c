#include "module_api/utils/sidebar/sidebar_apps.h"

#include "framework/models/sidebar_apps.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils::sidebar {

velmo::SidebarApp::Position GetOpenedSidebarAppPositionByAppId(const std::string& open_app_id) {
  const Variant apps = AskModel<Variant>(models::sidebar_apps::kGetOpenedApps, VariantArray());
  for (const Variant& app : apps.AsArray()) {
    if (app.GetString("open_app_id") != open_app_id) continue;
    return static_cast<velmo::SidebarApp::Position>(app.GetUint32("position"));
  }
  VELMO_LOG(Trace) << "[sidebar module] app not opened! open app id = " << open_app_id;
  return velmo::SidebarApp::kPositionNone;
}

}  // namespace velmo_common::utils::sidebar
