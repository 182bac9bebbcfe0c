#pragma once

#include <memory>

#include "framework/module.h"
#include "module_api/export.h"

// Creates the manifests that describe the client's modules.
namespace velmo {

// Parses the JSON that a module is started with: {name, version, language, asset_dir, is_default}. Returns null if
// `params` is not valid JSON, and a default manifest if it is null.
VELMO_EXPORT std::shared_ptr<framework::module::ModuleManifest> ParseModuleParams(const char* params);

// Returns a copy of the module's manifest, or a default manifest if the module is unknown. Never returns null.
VELMO_EXPORT std::shared_ptr<framework::module::ModuleManifest> GetModuleConfigByName(const char* module_name);

}  // namespace velmo
