#pragma once

#include <string>

#include "module_api/export.h"
#include "windows/registry.h"

// Reads and writes the client's values in the Windows registry. Failures are not reported to the caller.
namespace velmo_common::utils::system {

// Returns a string value as UTF-8, or an empty string if it cannot be read.
VELMO_EXPORT std::string GetRegValueByKey(windows::HKEY root, const char16_t* key_path, const char16_t* value_name);

// These get and set whether the client starts with Windows.
VELMO_EXPORT void GetAutoStartupValue(bool& enabled);
VELMO_EXPORT void SetAutoStartupValue(bool enable);

// Copies the installation time from the machine's registry key to the current user's.
VELMO_EXPORT void ResetInstallMark();

}  // namespace velmo_common::utils::system
