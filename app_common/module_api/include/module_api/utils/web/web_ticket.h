#pragma once

#include <string>

#include "module_api/export.h"

// Reads which type of login ticket a page requests in its URL. Main thread only.
namespace velmo {

// Returns "W9", "W10", "W14", or "NULL" if the page wants no ticket. Returns an empty string if the URL specifies no
// valid type, does not use https, or is not on one of the service's hosts.
VELMO_EXPORT std::string ParseWebTicketTypeFromUrl(const std::string& url);

VELMO_EXPORT bool IsWebTicketNull(const std::string& ticket_type);

}  // namespace velmo
