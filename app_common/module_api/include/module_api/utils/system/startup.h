#pragma once

#include <functional>
#include <string>

#include "framework/module.h"
#include "module_api/export.h"
#include "qzui/runtime.h"

// What the client calls when it starts.
namespace velmo_common::utils {

// Before anything else logs: opens the client's log in this folder, which is created when it is missing. All levels are
// written. The sink is only kept, until the next call; the last text is not read.
VELMO_EXPORT void InitLog(const char* log_folder, std::function<void(std::string, int, const char*)> sink,
                          const char* unused);

// The UI-extension runtime, which takes its assets from the install directory. Never null; the platform destroys it at
// shutdown. Any thread.
VELMO_EXPORT qzui::ext::QZModuleRuntime* GetAppQZModuleRuntime();

// The application's module runtime, null when there is none.
VELMO_EXPORT framework::module::IModuleRuntime* GetAppModuleRuntime();

}  // namespace velmo_common::utils
