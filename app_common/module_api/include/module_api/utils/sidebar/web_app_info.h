#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Describes the web apps that the client shows in a side-bar tab or in a window of their own.
namespace velmo_common::utils {

// Returns whether `app_info` has the non-empty texts that opening an app requires: "extension_id", "open_app_id" and
// "url".
VELMO_EXPORT bool IsValidBasicInfo(const Variant& app_info);

// Returns the record for sharing the app as a card in a chat message, or null if `app_info` is not valid.
VELMO_EXPORT Variant ConvertToIMShareAppInfo(const Variant& app_info);

// Replaces `out` with the server's sizes of the multi-tab window, without validating them. If the server has none, sets
// "wnd_min_width", "wnd_min_height", "wnd_default_width" and "wnd_default_height" to defaults and keeps the other
// members. Main thread only.
VELMO_EXPORT void GetMultiTabWindowSize(Variant& out);

}  // namespace velmo_common::utils
