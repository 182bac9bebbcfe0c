#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"

// Reads the values of the features that come with paid plans. Main thread only.
namespace velmo_common::utils::professional {

// These return the feature's value in the current meeting, or `def` if it is missing or has another type.
VELMO_EXPORT bool GetMeetingProFeatureAsBool(std::string key, bool def);
VELMO_EXPORT int64_t GetMeetingProFeatureAsInteger(std::string key, int64_t def);

// Returns the feature's configuration as JSON, or an empty string if there is none. With `from_meeting`, ignores
// `group` and returns the current meeting's object, which holds the value under `key`.
VELMO_EXPORT std::string GetProFeatureConfigAsJson(std::string group, std::string key, bool from_meeting);

}  // namespace velmo_common::utils::professional
