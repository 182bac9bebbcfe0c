#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Checks which role a user has in a meeting. All checks return false if `meeting_item` or `user` is null. Main thread
// only.
namespace velmo_common::utils {

// These compare unique ids if both the item and the user have one. Otherwise they compare app uid and app id.
VELMO_EXPORT bool IsMeetingHost(const Variant* meeting_item, const Variant* user);
VELMO_EXPORT bool IsMeetingHost(const Variant* meeting_item, const std::string& app_uid, const std::string& app_id,
                                const std::string& unique_id);

VELMO_EXPORT bool IsMeetingCreator(const Variant* meeting_item, const Variant* user);

// Returns whether the local user created the meeting.
VELMO_EXPORT bool IsMeetingCreator(const Variant* meeting_item);

// Returns whether the local user created the current meeting.
VELMO_EXPORT bool IsMeetingCreator();

VELMO_EXPORT bool IsMeetingAppointedHost(const Variant* meeting_item, const std::string& app_uid,
                                         const std::string& app_id);

}  // namespace velmo_common::utils
