#pragma once

#include <map>
#include <string>

#include "module_api/export.h"

namespace velmo_common::utils::system {

// The screens that are attached: the name of each monitor by that of the adapter's output, such as "\\.\DISPLAY1".
VELMO_EXPORT std::map<std::string, std::string> GetScreensInfo();

}  // namespace velmo_common::utils::system
