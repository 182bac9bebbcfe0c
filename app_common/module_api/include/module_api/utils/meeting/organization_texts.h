#pragma once

#include <string>

// Texts that an organization may word itself. Main looper.
namespace velmo {

// The option to admit members of the organization only, on the page that books a meeting.
std::string GetMembershipInternalUserOnlyTitle();
std::string GetMembershipInternalUserOnlyText();

// The organization's own text of this name; `def` when it has none.
std::string GetScheduleMeetingEnterpriseConfig(const std::string& key, const std::string& def);
bool UseOrganizationConfig();  // the account belongs to an organization that may have such texts

}  // namespace velmo
