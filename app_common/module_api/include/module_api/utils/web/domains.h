#pragma once

#include <string>
#include <vector>

#include "module_api/export.h"

// Decides which URLs belong to the meeting service. Only those pages may receive the user's identity and login tickets.
// Main thread only.
namespace velmo_common::utils::web {

// Returns whether `url` is an http or https URL on one of the service's own hosts. Pass the decoded URL that will
// actually be opened.
VELMO_EXPORT bool IsVelmoUrl(const std::string& url);

// Returns whether `host` is one of the service's own hosts. A port or a path may follow the host. This does not check
// the scheme, so prefer IsVelmoUrl() if you have the whole URL.
VELMO_EXPORT bool IsVelmoDomain(const std::string& host);

// Returns whether the page may receive a login ticket: it passes IsVelmoUrl(), or is an https URL on GetWebHost().
VELMO_EXPORT bool MayGetTicket(const std::string& url);

// ---- Web view defaults ----

// Returns regular expressions for the hosts that the web view trusts.
VELMO_EXPORT const std::vector<std::string>& GetDefaultSkipSecurityCheckHostList();

// Returns the URL prefixes that open other applications, such as "tel:".
VELMO_EXPORT const std::vector<std::string>& GetDefaultThirdAppUrlSchemeList();

// ---- URL rewriting ----

// Prefixes the path `url` with "/sg" if the user's language is Simplified Chinese, or "/hk" if it is Traditional
// Chinese. Otherwise returns it unchanged.
VELMO_EXPORT std::string PreHandleUrl(std::string url);

// Returns the URL to use in the system browser. Currently returns `url` unchanged.
VELMO_EXPORT std::string ReplaceUrlDomain(const std::string& url);

}  // namespace velmo_common::utils::web
