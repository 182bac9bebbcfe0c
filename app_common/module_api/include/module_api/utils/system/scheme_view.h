#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Gives access to the views of open pages. `scheme` is a page URL, such as pages::kHome. Main thread only.
namespace velmo_common::utils {

// Sets `out` to the page's view. Returns false and leaves `out` unchanged if the page has none.
VELMO_EXPORT bool GetSchemeView(const std::string& scheme, Variant& out);

// Captures an image of the page's view into `*out`. Returns false on failure.
VELMO_EXPORT bool CaptureSchemeViewImage(const std::string& scheme, Variant* out);

}  // namespace velmo_common::utils
