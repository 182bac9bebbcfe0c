#pragma once

#include <string>

#include "framework/module.h"
#include "module_api/export.h"

// The switch and the ignore lists of view tracking. See ptracker_api.h. Main thread only.
namespace ptracker {

// Fills the ignore lists. Until then, nothing is ignored.
VELMO_EXPORT void InitPTrackerConfig();

// Returns whether the user's settings enable view tracking. It is off by default.
VELMO_EXPORT bool IsEnablePTracker();

// Despite its name, returns true if the call may be tracked, and false if it is on an ignore list.
VELMO_EXPORT bool CheckPTrackerIgnored(int view_model_type, int action, framework::module::IModuleRuntime* runtime);

// Returns an empty string if `runtime` is null or has no name.
VELMO_EXPORT std::string GetPTrackerModuleName(framework::module::IModuleRuntime* runtime);

}  // namespace ptracker
