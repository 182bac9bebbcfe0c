#pragma once

#include <string>
#include <type_traits>

#include "framework/models/settings.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils {

// One user setting: its dotted key and its default. Areas declare theirs as constants beside the code that uses them:
//
//   constexpr SettingItem<bool> kShowPip{"meeting.show_pip_enable", false};
//   if (kShowPip.GetThroughIntRead()) ...
//
// T is bool, int, uint64_t or const char* (a text, answered as std::string). The settings model has two pairs of functions,
// and a setting keeps to one: GetThroughIntRead with Set, or for booleans and texts of the second pair Get with
// SetThroughFunction4. Numbers are read with Get. Reading answers the default when nothing is stored.
template <class T> struct SettingItem {
  using Value = std::conditional_t<std::is_same_v<T, const char*>, std::string, T>;

  const char* key;
  T def;

  Value Get() const { return Read(std::is_same_v<T, bool> ? models::settings::kReadSettingB : models::settings::kReadSetting); }
  Value GetThroughIntRead() const { return Read(models::settings::kReadSetting); }
  void Set(const Value& value) const { CallModel(models::settings::kWriteSettings, VariantMap{{key, value}}); }
  void SetThroughFunction4(const Value& value) const { CallModel(models::settings::kWriteSettingsB, VariantMap{{key, value}}); }

 private:
  Value Read(models::settings::Call function) const {
    return AskModel<Value>(function, def, VariantMap{{"key", key}, {"def_value", def}});
  }
};

}  // namespace velmo_common::utils
