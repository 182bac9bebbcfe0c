#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Tells which role a user has in a meeting. Main looper.
namespace velmo_common::utils {

// ---- Roles. Items and users must be given, but for IsMeetingAppointedHost ----

// The unique ids decide, or the accounts where the item or the caller has no unique id.
VELMO_EXPORT bool IsMeetingHost(const Variant* meeting_item, const Variant* user);
VELMO_EXPORT bool IsMeetingHost(const Variant* meeting_item, const std::string& app_uid, const std::string& app_id,
                                const std::string& unique_id);
VELMO_EXPORT bool IsMeetingCreator(const Variant* meeting_item, const Variant* user);
VELMO_EXPORT bool IsMeetingCreator(const Variant* meeting_item);  // the local user
VELMO_EXPORT bool IsMeetingCreator();                             // the local user, of the current meeting
VELMO_EXPORT bool IsMeetingAppointedHost(const Variant* meeting_item, const std::string& app_uid,
                                         const std::string& app_id);

}  // namespace velmo_common::utils
