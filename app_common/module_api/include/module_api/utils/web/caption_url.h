#pragma once

#include <string>

#include "module_api/export.h"

// The URL of the page that shows all captions of a meeting. Main thread only.
namespace velmo_common::utils::caption {

VELMO_EXPORT std::string GetWholeCaptionUrl();

// Logs an error and keeps the current URL if `url` is not a valid http or https URL.
VELMO_EXPORT void SetWholeCaptionUrl(const std::string& url);

}  // namespace velmo_common::utils::caption
