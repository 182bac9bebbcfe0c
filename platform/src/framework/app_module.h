#pragma once

#include <memory>
#include <vector>

#include "framework/module.h"

namespace framework::module {

// Returns the built-in application runtime, even if a test has replaced or removed it. Never returns null.
IModuleRuntime* GetOwnAppModuleRuntime();

// Returns the models that are currently registered with the built-in or the active runtime, without duplicates.
std::vector<std::shared_ptr<Model>> GetReachableModels();

}  // namespace framework::module

namespace framework {

// Returns the provider passed to SetAppResourceProvider(), or an empty provider if there is none. Never returns null.
IResourceProvider* GetAppResourceProvider();

}  // namespace framework
