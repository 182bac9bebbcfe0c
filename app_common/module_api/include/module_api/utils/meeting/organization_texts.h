#pragma once

#include <string>

#include "module_api/export.h"

// Texts that an organization may word itself. Main looper.
namespace velmo {

// The option to admit members of the organization only, on the page that books a meeting.
VELMO_EXPORT std::string GetMembershipInternalUserOnlyTitle();
VELMO_EXPORT std::string GetMembershipInternalUserOnlyText();

// The organization's own text of this name; `def` when it has none.
VELMO_EXPORT std::string GetScheduleMeetingEnterpriseConfig(const std::string& key, const std::string& def);
VELMO_EXPORT bool UseOrganizationConfig();  // the account belongs to an organization that may have such texts

}  // namespace velmo
