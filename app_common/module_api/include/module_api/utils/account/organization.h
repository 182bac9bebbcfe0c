#pragma once

#include <memory>
#include <string>

#include "base/json.h"
#include "framework/context.h"
#include "module_api/export.h"

// The web pages on which a user creates and manages accounts and organizations. Main thread only.
namespace velmo_common::utils::account {

// These queue the page on the pop-up dispatcher. Nothing opens if `context` is destroyed before the page's turn. A user
// without a phone number is first asked to add one.
VELMO_EXPORT void CreateAccount(std::shared_ptr<const framework::Context> context);
VELMO_EXPORT void CreateOrganization(std::shared_ptr<const framework::Context> context);

VELMO_EXPORT bool IsCreateOrganizationsEnable();
VELMO_EXPORT bool IsCreateOrganizationsGuideTipEnableShow();

// ---- URLs ----

VELMO_EXPORT std::string GetCorpActiveUrl();
VELMO_EXPORT std::string GetDissolveOrganizationWebUrl();

// Each of these URLs has a default. The setters ignore an invalid URL.
VELMO_EXPORT std::string GetMeetingCorpCreateUrl();
VELMO_EXPORT void SetMeetingCorpCreateUrl(const std::string& url);
VELMO_EXPORT std::string GetMeetingCorpCreateWithBindPhoneUrl();
VELMO_EXPORT void SetMeetingCorpCreateWithBindPhoneUrl(const std::string& url);
VELMO_EXPORT std::string GetMeetingCorpCreateWithSelectUrl();
VELMO_EXPORT void SetMeetingCorpCreateWithSelectUrl(const std::string& url);
VELMO_EXPORT std::string GetMeetingCorpCertifyUrl();
VELMO_EXPORT void SetMeetingCorpCertifyUrl(const std::string& url);
VELMO_EXPORT std::string GetMeetingCorpSupplementInfoUrl();
VELMO_EXPORT void SetMeetingCorpSupplementInfoUrl(const std::string& url);

// Calls the setters above with the members of the server's "web_url_info" configuration.
VELMO_EXPORT void SetWebUrls(const base::json::JsonValue& configuration);

}  // namespace velmo_common::utils::account
