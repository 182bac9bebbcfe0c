#include "module_api/platform_channel/app_installation.h"

namespace platform_channel {

bool IsAppInstalled(const framework::ViewContext& view_context, const std::string& app) { return false; }
bool isNavBarVisible(const framework::ViewContext& view_context) { return false; }

}  // namespace platform_channel
