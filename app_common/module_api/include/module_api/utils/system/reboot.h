#pragma once

#include "module_api/export.h"

// Restarts the client.
namespace velmo_common::utils::system {

// Saves all preferences and terminates the process, with the exit code that requests a restart.
VELMO_EXPORT void Reboot();

}  // namespace velmo_common::utils::system
