#pragma once

#include "module_api/export.h"

// Keeps the URLs in web_urls.h up to date with the server's configuration. Main thread only.
namespace velmo_common::utils::web {

// Starts applying configuration updates. Does nothing if already started.
VELMO_EXPORT void InitWebUrlConfig();

// Stops applying updates. The URLs keep their current values.
VELMO_EXPORT void UnInitWebUrlConfig();

}  // namespace velmo_common::utils::web
