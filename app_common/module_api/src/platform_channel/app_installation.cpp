#include "module_api/platform_channel/app_installation.h"

namespace platform_channel {

using framework::ViewContext;

bool IsAppInstalled(const ViewContext&, const std::string&) { return false; }
bool isNavBarVisible(const ViewContext&) { return false; }
AppManagerErrCode LaunchApp(const ViewContext&, const std::string&) { return AppManagerErrCode::kNotSupported; }
AppManagerErrCode InstallApp(const ViewContext&, const std::string&) { return AppManagerErrCode::kNotSupported; }

AppManagerErrCode SubscribeAppInstallation(const ViewContext&, std::vector<std::string>,
                                           BaseAppInstallationSubscriber*) {
  return AppManagerErrCode::kNotSupported;
}

void UnsubscribeAppInstallation(const ViewContext&, BaseAppInstallationSubscriber*) {}

}  // namespace platform_channel
