#pragma once

#include <string>

#include "module_api/export.h"

// Links to documents of the enterprise messaging app. Main looper.
namespace velmo_common::utils {

VELMO_EXPORT bool IsTeamdeskDocUrl(const std::string& url);
// Has the document module open such a link. False, and nothing happens, for any other address.
VELMO_EXPORT bool HandleOpenTeamdeskDocUrl(const std::string& url);

}  // namespace velmo_common::utils
