#pragma once

#include <memory>
#include <string>

#include "base/json.h"
#include "framework/context.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Agreements that users of the international edition accept when they register or log in. The server decides for each
// type whether it opens in the client's own registration page or like any other web page. Main looper.
namespace velmo_common::utils::overseas {

// Opens the agreement at {url: address}; without an address nothing opens.
VELMO_EXPORT void LawfulPCNavigate(std::shared_ptr<const framework::Context> context, framework::PageStack stack,
                                   const std::string& type, Variant* parameters);
// Closes the registration page, whichever agreement it shows.
VELMO_EXPORT void CloseLawfulPCNavigate(std::shared_ptr<const framework::Context> context, framework::PageStack stack,
                                        const std::string& type, const Variant* parameters);

// Whether the agreement at {url: address} belongs in the registration page. If so, the address is made ready for it,
// and the type is remembered in the user's settings.
VELMO_EXPORT bool checkPCIfNeedInnerBrowser(const std::string& type, Variant* parameters);
// {type: 1} for the registration page; null when the server has configured nothing.
VELMO_EXPORT base::json::JsonValue GetPCInnerBrowserConfig();

}  // namespace velmo_common::utils::overseas
