#pragma once

#include <memory>
#include <string>

#include "base/json.h"
#include "framework/context.h"
#include "module_api/export.h"

// The contacts tab: its server switches, and the web pages for inviting and managing members. Main thread only.
namespace velmo_common::utils::company_contacts {

// Returns whether the server switch named `tab_switch` is on, which is the default. For users outside a corporation,
// IsPersonalContactsEnable() must be true as well.
VELMO_EXPORT bool IsContactsTabVisible(const std::string& tab_switch);

// These only read server switches.
VELMO_EXPORT bool IsPersonalContactsEnable();
VELMO_EXPORT bool IsPersonalContactsInviteLimit();
VELMO_EXPORT bool IsPersonalShowInviteFrame();
VELMO_EXPORT bool EnableManagerCorpUserInside();
VELMO_EXPORT bool ShowContactsNotificationGuide();

// Opens the invitation window above `parent_page`. Corporation users and personal users get different pages.
VELMO_EXPORT void CompanyContactInviteMember(std::shared_ptr<const framework::Context> context,
                                             std::string parent_page);

// Opens `url` above the home page. The user applies there for an account in the organization.
VELMO_EXPORT void CompanyContactOrgApplyAccount(std::shared_ptr<const framework::Context> context,
                                                const std::string& url);

// ---- URLs ----

// Each of these URLs has a default. The setters ignore an invalid URL.
VELMO_EXPORT std::string GetCorpManageUrl();
VELMO_EXPORT void SetCorpManageUrl(const std::string& url);
VELMO_EXPORT std::string GetCorpManageInsideUrl();
VELMO_EXPORT void SetCorpManageInsideUrl(const std::string& url);
VELMO_EXPORT std::string GetCorpInviteUrl();
VELMO_EXPORT void SetCorpInviteUrl(const std::string& url);
VELMO_EXPORT std::string GetPersonalInviteUrl();
VELMO_EXPORT void SetPersonalInviteUrl(const std::string& url);

// Calls the setters above with the members of the server's "web_url_info" configuration.
VELMO_EXPORT void SetWebUrls(const base::json::JsonValue& configuration);

}  // namespace velmo_common::utils::company_contacts
