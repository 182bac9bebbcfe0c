#pragma once

#include <string>
#include <vector>

// Which addresses belong to the service: its pages get the user's identity and login tickets. Main looper.
namespace velmo_common::utils::web {

// Whether an http or https address lies on one of the service's own web hosts. Give it what will be opened, decoded.
bool IsVelmoUrl(const std::string& url);
// The same of a parsed address's host; a port or a path may follow it.
bool IsVelmoDomain(const std::string& host);
// Whether this page may get a login ticket: it lies on such a host, or on the one that the client has chosen.
bool MayGetTicket(const std::string& url);

// ---- What the web view starts with ----

const std::vector<std::string>& GetDefaultSkipSecurityCheckHostList();  // regular expressions of hosts that it trusts
const std::vector<std::string>& GetDefaultThirdAppUrlSchemeList();      // "tel:" ...: these open other applications

// ---- Forms of an address ----

// A path behind that of the region that the user's language stands for: "/sg" or "/hk"; else the path itself.
std::string PreHandleUrl(std::string url);
std::string ReplaceUrlDomain(const std::string& url);  // for the system's browser; the domain stays today

}  // namespace velmo_common::utils::web
