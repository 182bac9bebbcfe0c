#pragma once

#include <string>

#include "module_api/export.h"

// The client's product name and the paths of its logos.
namespace velmo_common::utils::context {

VELMO_EXPORT std::string GetAppName();

// Returns the meeting icon that side-bar tabs show.
VELMO_EXPORT std::string GetPrivateSdkIcon();

VELMO_EXPORT std::string GetLogoVerticalImagePath();
VELMO_EXPORT std::string GetLogoVertical35ImagePath();
VELMO_EXPORT std::string GetLogoVerticalUpdateImagePath();
VELMO_EXPORT std::string GetSplashLogoImagePath();

}  // namespace velmo_common::utils::context
