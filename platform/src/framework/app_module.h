#pragma once

#include <memory>
#include <vector>

#include "framework/module.h"

namespace framework::module {

// The application's own runtime, also while a test plays a client without one. Never null.
IModuleRuntime* GetOwnAppModuleRuntime();

// All models that anybody can reach now, each once.
std::vector<std::shared_ptr<Model>> GetReachableModels();

}  // namespace framework::module

namespace framework {

// What SetAppResourceProvider has set, or one with empty tables. Never null.
IResourceProvider* GetAppResourceProvider();

}  // namespace framework
