#include "module_api/utils/system/module_manifest.h"

#include <cstring>

#include "base/json.h"
#include "module_api/utils/foundation/log.h"

namespace velmo {

using framework::module::ModuleManifest;

std::shared_ptr<ModuleManifest> ParseModuleParams(const char* params) {
  auto manifest = std::make_shared<ModuleManifest>();
  if (!params) {
    VELMO_LOG(Notice) << "params is null";
    return manifest;
  }
  base::json::JsonValue json;
  if (json.ParseFromJson(params, std::strlen(params)) != 0) {
    VELMO_LOG(Error) << "parse module config:" << params;
    return nullptr;
  }
  manifest->version = json["version"].AsString();
  manifest->name = json["name"].AsString();
  manifest->language = json["language"].AsString();
  manifest->asset_dir = json["asset_dir"].AsString();
  manifest->is_default = json["is_default"].AsBoolean();
  return manifest;
}

std::shared_ptr<ModuleManifest> GetModuleConfigByName(const char* module_name) {
  auto manifest = std::make_shared<ModuleManifest>();
  auto* provider = framework::module::GetModuleManifestProvider();
  if (provider && module_name) provider->GetManifest(module_name, *manifest);
  return manifest;
}

}  // namespace velmo
