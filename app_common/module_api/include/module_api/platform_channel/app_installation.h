#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "framework/context.h"
#include "module_api/export.h"

// Queries, installs and launches other apps. Only mobile hosts support this, so on the desktop every query returns
// false, every command returns kNotSupported, and subscribers are never called.
namespace platform_channel {

enum class AppManagerErrCode : int32_t { kNotSupported = 2 };

// The host defines the values.
enum class AppManagerAction : int32_t {};

class VELMO_EXPORT BaseAppInstallationSubscriber {
 public:
  virtual ~BaseAppInstallationSubscriber() = default;
  virtual void OnAppInstallationAdded(const std::string& app) {}
  virtual void OnAppInstallationRemoved(const std::string& app) {}
  virtual void OnAppInstallationChanged(const std::string& app, AppManagerAction action) {}
};

VELMO_EXPORT bool IsAppInstalled(const framework::ViewContext& view_context, const std::string& app);
VELMO_EXPORT bool isNavBarVisible(const framework::ViewContext& view_context);
VELMO_EXPORT AppManagerErrCode LaunchApp(const framework::ViewContext& view_context, const std::string& app);
VELMO_EXPORT AppManagerErrCode InstallApp(const framework::ViewContext& view_context, const std::string& app);
VELMO_EXPORT AppManagerErrCode SubscribeAppInstallation(const framework::ViewContext& view_context,
                                                        std::vector<std::string> apps,
                                                        BaseAppInstallationSubscriber* subscriber);
VELMO_EXPORT void UnsubscribeAppInstallation(const framework::ViewContext& view_context,
                                             BaseAppInstallationSubscriber* subscriber);

}  // namespace platform_channel
