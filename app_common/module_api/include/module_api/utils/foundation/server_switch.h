#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Reads the settings that the server controls: switches, abilities of the current meeting and feature flags. A reader
// returns its default if the value is missing or has another type. Main thread only.
namespace velmo_common::utils {

VELMO_EXPORT bool GetUIControlConfigBool(const std::string& group, const std::string& id, bool def);
VELMO_EXPORT int GetUIControlConfigInt(const std::string& group, const std::string& id, int def);
namespace web {
VELMO_EXPORT std::string GetUIControlConfigString(const std::string& group, const std::string& id,
                                                  const std::string& def);
}

// Returns null if nothing is configured.
VELMO_EXPORT Variant GetUIControlConfigValue(const std::string& group, const std::string& id);

// Reads a switch of the group "default". That group lists what the account may do.
VELMO_EXPORT bool GetAbilityConfigItem(const std::string& id, bool def);

namespace feature_flags {
// Reads one of the platform's feature flags.
VELMO_EXPORT bool IsSwitchOn(const std::string& name);
}  // namespace feature_flags

}  // namespace velmo_common::utils

// Returns the state of an ability in the current meeting, or `def` if the ability is unknown.
VELMO_EXPORT int GetInMeetingAbilityState(const std::string& key, int def);

// Returns the in-meeting model's answer for an ability: {ability_state: int32}, the state itself as an int32, or an
// empty map. To read the state, use GetInMeetingAbilityState().
VELMO_EXPORT base::variant::Variant QueryInMeetingAbility(const std::string& key);
