#pragma once

#include "framework/models/ids.h"

// The user's settings. The two pairs of functions behave alike, and each key always uses the same pair. A read returns
// def_value if nothing is stored. May be called on any thread.
namespace models::settings {

enum Call : int {
  kReadSetting = 1,     // {key: string, def_value: any} -> the stored value in the type of def_value
  kWriteSettings = 2,   // {setting key: value}
  kReadSettingB = 3,    // {key: string, def_value: any} -> the stored value in the type of def_value
  kWriteSettingsB = 4,  // {setting key: value}
};

constexpr Id ModelOf(Call) { return kSettings; }

}  // namespace models::settings
