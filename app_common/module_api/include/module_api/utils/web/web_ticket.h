#pragma once

#include <string>

// The login ticket that a page asks for in its address. Main looper.
namespace velmo {

// "W9", "W10", "W14", or "NULL" for none. Empty when the page doesn't say, and for pages outside the service.
std::string ParseWebTicketTypeFromUrl(const std::string& url);
bool IsWebTicketNull(const std::string& ticket_type);

}  // namespace velmo
