/*
 * Reads switches by asking the models anew on each call; no answer is kept here. The typed getters
 * for boolean, integer and string all go through GetUIControlConfigValue() and replace an answer
 * of another type with the caller's default. The in-meeting ability has a separate query and
 * accepts two forms of answer.
 */
#include "module_api/utils/foundation/server_switch.h"

#include "framework/models/in_meeting.h"
#include "framework/models/ui_control_config.h"
#include "module_api/utils/foundation/model_call.h"
#include "velmosdk/environment.h"

namespace velmo_common::utils {

Variant GetUIControlConfigValue(const std::string& group, const std::string& id) {
  Variant value;
  CallModel(models::ui_control_config::kGetSwitch, VariantMap{{"group_id", group}, {"id", id}}, &value);
  return value;
}

bool GetUIControlConfigBool(const std::string& group, const std::string& id, bool def) {
  const Variant value = GetUIControlConfigValue(group, id);
  // No conversion takes place: an integer 1 gives `def`, not true. The integer and string getters
  // are equally strict.
  return value.IsBoolean() ? value.AsBoolean() : def;
}

bool GetAbilityConfigItem(const std::string& id, bool def) { return GetUIControlConfigBool("default", id, def); }

int GetUIControlConfigInt(const std::string& group, const std::string& id, int def) {
  const Variant value = GetUIControlConfigValue(group, id);
  return value.IsInteger() ? value.AsInt32() : def;
}

std::string web::GetUIControlConfigString(const std::string& group, const std::string& id, const std::string& def) {
  const Variant value = GetUIControlConfigValue(group, id);
  return value.IsString() ? value.AsStr() : def;
}

bool feature_flags::IsSwitchOn(const std::string& name) { return velmosdk::utils::feature_flags::IsSwitchOn(name); }

}  // namespace velmo_common::utils

using base::variant::Variant;
using base::variant::VariantMap;

Variant QueryInMeetingAbility(const std::string& key) {
  return velmo_common::utils::ReadModelMap(models::in_meeting::kGetAbilityState, VariantMap{{"key", key}});
}

int GetInMeetingAbilityState(const std::string& key, int def) {
  const Variant ability = QueryInMeetingAbility(key);
  // The field takes precedence once it is present. `def` applies only if the answer has no such
  // field and is not an integer itself.
  if (ability.Has("ability_state")) return ability["ability_state"].AsInt32();
  return ability.IsInteger() ? ability.AsInt32() : def;
}
