#pragma once

#include <string>

#include "module_api/utils/foundation/variant.h"

// What the server decides for this client: switches by group and id, abilities of the running meeting, feature flags.
// A value of another kind than the one that is read counts as missing and gives the default.
namespace velmo_common::utils {

bool GetUIControlConfigBool(const std::string& group, const std::string& id, bool def);
bool GetAbilityConfigItem(const std::string& id, bool def);  // of the group "default": what the account may do
int GetUIControlConfigInt(const std::string& group, const std::string& id, int def);
namespace web {
std::string GetUIControlConfigString(const std::string& group, const std::string& id, const std::string& def);
}
Variant GetUIControlConfigValue(const std::string& group, const std::string& id);  // null when nothing is configured

// State of an ability in the running meeting; the default when the meeting does not know it.
int GetInMeetingAbilityState(const std::string& key, int def);
// {ability_state: int32, ...}, as the in-meeting model left it.
Variant QueryInMeetingAbility(const std::string& key);

namespace feature_flags {
bool IsSwitchOn(const std::string& name);  // the platform's own flags
}

}  // namespace velmo_common::utils
