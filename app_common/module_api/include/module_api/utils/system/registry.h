#pragma once

#include <string>

#include "module_api/export.h"
#include "windows/registry.h"

// What the client keeps in the Windows registry. Failures are only logged.
namespace velmo_common::utils::system {

// The text of a value in UTF-8; empty when it can't be read.
VELMO_EXPORT std::string GetRegValueByKey(windows::HKEY root, const char16_t* key_path, const char16_t* value_name);

// Whether the client starts with Windows.
VELMO_EXPORT void GetAutoStartupValue(bool& enabled);
VELMO_EXPORT void SetAutoStartupValue(bool enable);

// Gives the user the time of installation that is noted for the whole machine.
VELMO_EXPORT void ResetInstallMark();

}  // namespace velmo_common::utils::system
