#pragma once

#include <string>

#include "module_api/export.h"

// The login ticket that a page asks for in its address. Main looper.
namespace velmo {

// "W9", "W10", "W14", or "NULL" for none. Empty when the page doesn't say, and for pages outside the service.
VELMO_EXPORT std::string ParseWebTicketTypeFromUrl(const std::string& url);
VELMO_EXPORT bool IsWebTicketNull(const std::string& ticket_type);

}  // namespace velmo
