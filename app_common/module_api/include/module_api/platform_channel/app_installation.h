#pragma once

#include <string>

#include "framework/context.h"

// Apps beside the client. The desktop has no way to ask for them: always false.
namespace platform_channel {

bool IsAppInstalled(const framework::ViewContext& view_context, const std::string& app);
bool isNavBarVisible(const framework::ViewContext& view_context);

}  // namespace platform_channel
