#pragma once

#include "module_api/export.h"

// The server tells where its web pages live. Between these two calls every word of it reaches web_urls.h. Main looper.
namespace velmo_common::utils::web {

VELMO_EXPORT void InitWebUrlConfig();
VELMO_EXPORT void UnInitWebUrlConfig();  // the addresses stay as they are

}  // namespace velmo_common::utils::web
