#pragma once

#include <string>

// Addresses of the service's web pages. Main looper.
namespace velmo_common::utils::web {

// The host that the client has chosen; while it is set, all addresses move there. Empty: none.
void SetWebHost(const std::string& host);
// The address on that host; itself when none is set, or when the address isn't http or https.
std::string ReviseWebUrl(const std::string& url);

// The host that the server has configured. An empty one is refused.
void SetHost(const std::string& host);
std::string GetSHost();

const std::string& GetWebHost();  // the client's, else the server's

}  // namespace velmo_common::utils::web
