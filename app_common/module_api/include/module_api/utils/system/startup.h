#pragma once

#include <functional>
#include <string>

#include "framework/module.h"
#include "module_api/export.h"
#include "qzui/runtime.h"

// Initializes logging and provides the runtimes that the client needs at start-up.

// Opens the log in `log_folder`, creating the folder if necessary, and enables levels up to Trace. Call it before
// anything logs. `sink` is kept alive until the next call but is never invoked. `unused` is ignored.
VELMO_EXPORT void InitLog(const char* log_folder, std::function<void(std::string, int, const char*)> sink,
                          const char* unused);

// Returns the UI extension runtime, which loads its assets from the installation folder. Never returns null. The
// platform destroys it at shutdown. Thread-safe.
VELMO_EXPORT qzui::ext::QZModuleRuntime* GetAppQZModuleRuntime();

// Returns the application's module runtime, or null if there is none.
VELMO_EXPORT framework::module::IModuleRuntime* GetAppModuleRuntime();

namespace velmo_common::utils {
using ::GetAppModuleRuntime;
}
