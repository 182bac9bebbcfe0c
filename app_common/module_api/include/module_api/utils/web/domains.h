#pragma once

#include <string>
#include <vector>

#include "module_api/export.h"

// Which addresses belong to the service: its pages get the user's identity and login tickets. Main looper.
namespace velmo_common::utils::web {

// Whether an http or https address lies on one of the service's own web hosts. Give it what will be opened, decoded.
VELMO_EXPORT bool IsVelmoUrl(const std::string& url);
// The same of a parsed address's host; a port or a path may follow it.
VELMO_EXPORT bool IsVelmoDomain(const std::string& host);
// Whether this page may get a login ticket: it lies on such a host, or on the one that the client has chosen.
VELMO_EXPORT bool MayGetTicket(const std::string& url);

// ---- What the web view starts with ----

VELMO_EXPORT const std::vector<std::string>&
GetDefaultSkipSecurityCheckHostList();  // regular expressions of hosts that it trusts
VELMO_EXPORT const std::vector<std::string>&
GetDefaultThirdAppUrlSchemeList();  // "tel:" ...: these open other applications

// ---- Forms of an address ----

// A path behind that of the region that the user's language stands for: "/sg" or "/hk"; else the path itself.
VELMO_EXPORT std::string PreHandleUrl(std::string url);
VELMO_EXPORT std::string ReplaceUrlDomain(const std::string& url);  // for the system's browser; the domain stays today

}  // namespace velmo_common::utils::web
