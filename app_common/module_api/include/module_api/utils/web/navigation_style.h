#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// What an http or https address says about how it wants to be opened. The functions add to the map `style`, and answer
// false when the address says nothing. Main looper.
namespace velmo {

// "is_support_set_open_in_app_state": the page chooses; "open_in_app_state": the client's web view, else the browser.
VELMO_EXPORT bool ParseNavigateStyleFromUrl(const std::string& url, Variant* style);
// "is_need_login_state": the page needs the user's login; "is_open_by_browser". True, with nothing added, also for a
// text that is no address.
VELMO_EXPORT bool ParseUIStyleOfWVSetting(const std::string& url, Variant* style);

}  // namespace velmo
