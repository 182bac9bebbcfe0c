#pragma once

#include "module_api/export.h"

namespace velmo_common::utils::system {

// Ends the client at once, with the exit code that has it started again.
VELMO_EXPORT void Reboot();

}  // namespace velmo_common::utils::system
