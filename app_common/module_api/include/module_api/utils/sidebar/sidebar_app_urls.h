#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Builds the URL that a side-bar web app loads. The URL may contain the user's token, so never log it. Main thread
// only.
namespace velmo_common::utils::sidebar {

// If `url` is on one of the service's own hosts, adds parameters that identify the account and the client, and for
// https the user's token. All parameters are then sorted by name, and those without a value are dropped. They go after
// the first "?", or at the end if there is none. That may be inside the fragment, where pages that route by fragment
// expect them.
//
// Other URLs are left unchanged. Returns false only if `url` is empty.
VELMO_EXPORT bool AppendQueryParamsForOpenAppUrl(std::string& url);

// These write the record, or the cached record, of the app `params["open_app_id"]` into `result`, with the parameters
// above added to its "url". `result` must already be a map, not null. A non-empty `params["url"]` replaces the app's
// own URL. They return false if an argument is not a map, the app is unknown or native, or there is no URL.
VELMO_EXPORT bool GetOpenAppInfoByOpenAppIdWithUrlParams(const Variant& params, Variant& result, bool outside);
VELMO_EXPORT bool GetWebAppCacheInfoByOpenAppIdWithUrlParams(const Variant& params, Variant& result);

// Like GetOpenAppInfoByOpenAppIdWithUrlParams(), for the app `params["extension_id"]`. Adds "open_app_id" to `params`,
// so pass a non-const object.
VELMO_EXPORT bool GetOpenAppInfoByExtensionIdWithUrlParams(const Variant& params, Variant& result);

}  // namespace velmo_common::utils::sidebar
