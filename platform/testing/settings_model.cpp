/*
 * Keeps settings in the current Stage, so that a value written through the model is returned by
 * later reads. A read starts from the caller's default and replaces it with the stored value,
 * converted to the default's type where the two are compatible. Both directions go through
 * Record(), so they run under the stage's lock.
 */
#include "framework/models/settings.h"
#include "testing/stage.h"
#include "testing/working_models.h"

namespace platform_test {
namespace {

using base::variant::IntegerType;
using base::variant::VariantType;

Variant ToInteger(const Variant& value, IntegerType type) {
  switch (type) {
    case IntegerType::kInt32:
      return value.AsInt32();
    case IntegerType::kUint32:
      return value.AsUint32();
    case IntegerType::kInt64:
      return value.AsInteger();
    case IntegerType::kUint64:
      return value.AsUint64();
  }
  return value;
}

// Converts `stored` to the type of `def`. Returns `def` if the types are incompatible.
Variant ConvertToTypeOf(const Variant& def, const Variant& stored) {
  if (def.IsInteger() && stored.IsNumber()) return ToInteger(stored, def.integer_type());
  if (def.IsDouble() && stored.IsNumber()) return stored.AsDouble();
  // A null default names no wanted type, so the stored value passes unchanged. With a default of 5
  // and a stored string "7", both number tests fail and the types differ, so the caller gets 5.
  return def.IsNull() || def.type() == stored.type() ? stored : def;
}

// Reads and writes Stage::settings, through either pair of functions.
class SettingsModel : public TableModel {
 public:
  SettingsModel() : TableModel(models::kSettings) {}

 protected:
  bool AnswerByItself(int function, const Variant* parameter, Variant* result) override {
    if (!parameter) return false;
    switch (function) {
      case models::settings::kReadSetting:
      case models::settings::kReadSettingB:
        return Read(*parameter, result);
      case models::settings::kWriteSettings:
      case models::settings::kWriteSettingsB:
        return Write(*parameter);
    }
    return false;
  }

 private:
  static bool Read(const Variant& parameter, Variant* result) {
    Variant answer = parameter["def_value"];
    Record([&](Stage& stage) {
      auto found = stage.settings.find(parameter.GetString("key"));
      if (found != stage.settings.end()) answer = ConvertToTypeOf(answer, found->second);
    });
    // Without a stage the lambda does not run, so the caller gets its own default and the read
    // still counts as answered.
    if (result) *result = std::move(answer);
    return true;
  }

  static bool Write(const Variant& values) {
    Record([&](Stage& stage) {
      // Merges into the stored settings: keys that `values` does not mention keep their value.
      for (const auto& [key, value] : values.AsMap()) stage.settings[key] = value;
    });
    return true;
  }
};

}  // namespace

std::shared_ptr<TableModel> MakeSettingsModel() { return std::make_shared<SettingsModel>(); }

}  // namespace platform_test
