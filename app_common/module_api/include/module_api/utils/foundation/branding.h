#pragma once

#include <string>

// How the client calls itself, and where its logos lie.
namespace velmo_common::utils::context {

std::string GetAppName();
std::string GetPrivateSdkIcon();  // the meeting icon of side-bar tabs

std::string GetLogoVerticalImagePath();
std::string GetLogoVertical35ImagePath();
std::string GetLogoVerticalUpdateImagePath();
std::string GetSplashLogoImagePath();

}  // namespace velmo_common::utils::context
