#pragma once

#include <string>

#include "module_api/export.h"

// Recognizes and opens links to documents in Teamly, which the names here call "Teamdesk". Main thread only.
namespace velmo_common::utils {

VELMO_EXPORT bool IsTeamdeskDocUrl(const std::string& url);

// Asks the document module to open `url`. Returns false and does nothing if it is not a document link.
VELMO_EXPORT bool HandleOpenTeamdeskDocUrl(const std::string& url);

}  // namespace velmo_common::utils
