#pragma once

#include <memory>
#include <string>

#include "base/json.h"
#include "framework/context.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Opens the agreements that users of the international edition accept when they register or log in. For each type of
// agreement, the server decides whether it opens in the client's registration page or as an ordinary web page. Main
// thread only.
namespace velmo_common::utils::overseas {

// Opens the agreement at the "url" in `parameters`. Opens nothing if there is no URL.
VELMO_EXPORT void LawfulPCNavigate(std::shared_ptr<const framework::Context> context, framework::PageStack stack,
                                   const std::string& type, Variant* parameters);

// Closes the registration page, regardless of which agreement it shows.
VELMO_EXPORT void CloseLawfulPCNavigate(std::shared_ptr<const framework::Context> context, framework::PageStack stack,
                                        const std::string& type, const Variant* parameters);

// Returns whether the agreement at the "url" in `parameters` should open in the registration page. If so, also adds
// "browser_type=1" to that URL, reports an analytics event and saves `type` in the user's settings.
VELMO_EXPORT bool checkPCIfNeedInnerBrowser(const std::string& type, Variant* parameters);

// Returns the server's map from agreement type to location, where 1 means the registration page. Returns null if
// nothing is configured.
VELMO_EXPORT base::json::JsonValue GetPCInnerBrowserConfig();

}  // namespace velmo_common::utils::overseas
