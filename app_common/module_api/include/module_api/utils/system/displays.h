#pragma once

#include <map>
#include <string>

#include "module_api/export.h"

// Lists the displays that are attached to the computer.
namespace velmo_common::utils::system {

// Returns a map from each adapter output, such as "\\.\DISPLAY1", to the name of the monitor that is attached to it.
VELMO_EXPORT std::map<std::string, std::string> GetScreensInfo();

}  // namespace velmo_common::utils::system
