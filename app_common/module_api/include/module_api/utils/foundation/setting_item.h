#pragma once

#include <string>
#include <type_traits>

#include "framework/models/settings.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils {

// A user setting, described by its dotted key and its default. Declare it as a constant beside the code that uses it:
//
//   constexpr SettingItem<bool> kShowPip{"meeting.show_pip_enable", false};
//   if (kShowPip.GetThroughIntRead()) ...
//
// T is bool, int32_t, uint32_t, int64_t, uint64_t, double or const char* (read as std::string). Reads return the
// default if nothing is stored.
//
// The settings model has two pairs of read and write functions that behave alike and work for every T. Always use the
// same pair for a given key: either GetThroughIntRead() and Set(), or GetThroughFunction3() and SetThroughFunction4().
// Get() belongs to the second pair if T is bool, and to the first otherwise. A bool that is read with Get() must
// therefore be written with SetThroughFunction4(), not Set().
template <class T>
struct SettingItem {
  static_assert(!std::is_same_v<T, float>, "Settings cannot be read as float. Use double.");

  using Value = std::conditional_t<std::is_same_v<T, const char*>, std::string, T>;

  const char* key;
  T def;

  Value Get() const { return std::is_same_v<T, bool> ? GetThroughFunction3() : GetThroughIntRead(); }
  Value GetThroughIntRead() const { return Read(models::settings::kReadSetting); }
  Value GetThroughFunction3() const { return Read(models::settings::kReadSettingB); }
  void Set(const Value& value) const { Write(models::settings::kWriteSettings, value); }
  void SetThroughFunction4(const Value& value) const { Write(models::settings::kWriteSettingsB, value); }

 private:
  Value Read(models::settings::Call function) const {
    return AskModel<Value>(function, def, VariantMap{{"key", key}, {"def_value", def}});
  }
  void Write(models::settings::Call function, const Value& value) const {
    CallModel(function, VariantMap{{key, value}});
  }
};

}  // namespace velmo_common::utils
