#pragma once

#include <string>

#include "module_api/export.h"

// UI strings that an organization can customize. Main thread only.
namespace velmo {

// These return the title and text of the scheduling option that admits only members of the organization.
VELMO_EXPORT std::string GetMembershipInternalUserOnlyTitle();
VELMO_EXPORT std::string GetMembershipInternalUserOnlyText();

// Returns the organization's string for `key`, or `def` if it has none.
VELMO_EXPORT std::string GetScheduleMeetingEnterpriseConfig(const std::string& key, const std::string& def);

// Returns whether the account belongs to a type of organization that can customize strings.
VELMO_EXPORT bool UseOrganizationConfig();

}  // namespace velmo
