#pragma once

#include "framework/models/ids.h"

// The user's settings. Two pairs of functions work alike; each key keeps to one pair. Any thread; def_value itself
// comes back when nothing is stored.
namespace models::settings {

enum Call : int {
  kReadSetting = 1,     // {key: string, def_value: any} -> the stored value in the kind of def_value
  kWriteSettings = 2,   // {setting key: value}
  kReadSettingB = 3,    // {key: string, def_value: any} -> the stored value in the kind of def_value
  kWriteSettingsB = 4,  // {setting key: value}
};

constexpr Id ModelOf(Call) { return kSettings; }

}  // namespace models::settings
