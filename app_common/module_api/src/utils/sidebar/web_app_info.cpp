#include "module_api/utils/sidebar/web_app_info.h"

#include <string>
#include <utility>

#include "base/json.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/web/url_parameters.h"

namespace velmo_common::utils {
namespace {

constexpr char kSidebarTabExtension[] = "extension:web_app.sidebar_tab_in_meeting";

constexpr const char* kSharedTexts[] = {"open_app_id", "url", "name", "desc", "icon", "corp_id"};
constexpr const char* kSharedIfPresent[] = {"app_type", "support_position", "default_position",
                                            "width",    "height",           "night_icon"};

constexpr std::pair<const char*, int> kDefaultWindowSize[] = {
    {"wnd_min_width", 375}, {"wnd_min_height", 360}, {"wnd_default_width", 1280}, {"wnd_default_height", 800}};

}  // namespace

bool IsValidBasicInfo(const Variant& app_info) {
  if (!app_info.IsMap()) {
    VELMO_LOG(Error) << "app_info is not map";
    return false;
  }
  return !app_info.GetString("extension_id").empty() && !app_info.GetString("open_app_id").empty() &&
         !app_info.GetString("url").empty();
}

Variant ConvertToIMShareAppInfo(const Variant& app_info) {
  if (!app_info.IsMap()) {
    VELMO_LOG(Error) << "original_app_info is not map";
    return {};
  }
  std::string extension_id = app_info.GetString("extension_id");
  if (!IsValidBasicInfo(app_info)) {
    VELMO_LOG(Error) << "illegal original_app_info, extension_id=" << extension_id
                     << ",open_app_id=" << app_info.GetString("open_app_id")
                     << ", url=" << web::WithoutQuery(app_info.GetString("url"));
    return {};
  }
  if (extension_id.find(kSidebarTabExtension) == std::string::npos) extension_id.insert(0, kSidebarTabExtension);

  Variant shared = VariantMap{{"extension_id", extension_id}};
  for (const char* key : kSharedTexts) shared.Set(key, app_info.GetString(key));
  for (const char* key : kSharedIfPresent) {
    if (app_info.Has(key)) shared.Set(key, app_info[key]);
  }
  return shared;
}

void GetMultiTabWindowSize(Variant& out) {
  const std::string config = web::GetUIControlConfigString("open_web_app", "open_app_multi_tab_wnd_size", "");
  VELMO_LOG(Trace) << "multi tab wnd size config: " << config;
  base::json::JsonValue json;
  if (json.ParseFromJson(config.data(), config.size()) == 0) return JsonValueToVariant(json, out);

  VELMO_LOG(Trace) << "Invalid multi tab wnd size config.";
  for (const auto& [key, size] : kDefaultWindowSize) out.Set(key, size);
}

}  // namespace velmo_common::utils
