#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Queries spotlight mode, in which one participant's video is shown to everybody. A user list is an array of user
// records. Main thread only.
namespace velmo_common::utils {

VELMO_EXPORT bool IsSpotlightVideoMode();

// Returns an empty string if nobody is in the spotlight.
VELMO_EXPORT std::string GetSpotlightVideoUserId();

// Returns null if nobody is in the spotlight. The record is valid until the members model next changes its records.
VELMO_EXPORT const Variant& GetSpotlightVideoUserInfo();

VELMO_EXPORT bool IsSpotlightVideoUser(const std::string& user_id);
VELMO_EXPORT bool IsSpotlightVideoUser(const Variant& user);

// Returns whether the local user is in the spotlight.
VELMO_EXPORT bool IsSelfSpotlightVideoMode();

// Removes all entries except those of the user in the spotlight.
VELMO_EXPORT void FilterNonSpotlightVideoUser(Variant& users);

// Returns false for an empty id, even while the local user's id is unknown.
VELMO_EXPORT bool IsSelfUserID(const std::string& user_id);

VELMO_EXPORT bool ContainsUser(const Variant& users, const std::string& user_id);

}  // namespace velmo_common::utils
