#pragma once

#include <string>

#include "windows/registry.h"

// What the client keeps in the Windows registry. Failures are only logged.
namespace velmo_common::utils::system {

// The text of a value in UTF-8; empty when it can't be read.
std::string GetRegValueByKey(windows::HKEY root, const char16_t* key_path, const char16_t* value_name);

// Whether the client starts with Windows.
void GetAutoStartupValue(bool& enabled);
void SetAutoStartupValue(bool enable);

// Gives the user the time of installation that is noted for the whole machine.
void ResetInstallMark();

}  // namespace velmo_common::utils::system
