#pragma once

#include <string>

#include "framework/context.h"
#include "module_api/export.h"

// Apps beside the client. The desktop has no way to ask for them: always false.
namespace platform_channel {

VELMO_EXPORT bool IsAppInstalled(const framework::ViewContext& view_context, const std::string& app);
VELMO_EXPORT bool isNavBarVisible(const framework::ViewContext& view_context);

}  // namespace platform_channel
