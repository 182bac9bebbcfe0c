#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Reads the query parameters with which an http or https URL specifies how it should be opened. Both functions add
// entries to the map `style`, and return false if the URL has no such parameter. Main thread only.
namespace velmo {

// Reads "wv_navigate_style" and sets two booleans:
//   "is_support_set_open_in_app_state"  The URL overrides the caller's choice of where to open it.
//   "open_in_app_state"                 Use the client's web view rather than the system browser.
VELMO_EXPORT bool ParseNavigateStyleFromUrl(const std::string& url, Variant* style);

// Reads "vel_wv_setting" and sets the booleans "is_need_login_state" and "is_open_by_browser". Returns false if the
// value is 0. Returns true without setting anything if `url` starts with "http" but cannot be parsed.
VELMO_EXPORT bool ParseUIStyleOfWVSetting(const std::string& url, Variant* style);

}  // namespace velmo
