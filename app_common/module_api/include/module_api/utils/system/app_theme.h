#pragma once

#include <string>

#include "module_api/export.h"
#include "velmosdk/client_types.h"

// The client's colour theme. Without the theme model, these return 0, an empty string or false, so the theme is neither
// light nor dark. Main thread only.
namespace velmo_common::utils {

VELMO_EXPORT velmo::AppTheme::AppThemeType GetAppThemeType();
VELMO_EXPORT std::string GetAppThemeTypeStr();
VELMO_EXPORT bool IsAppThemeLight();
VELMO_EXPORT bool IsAppThemeDark();
VELMO_EXPORT bool IsMultiThemeEnabled();
VELMO_EXPORT bool IsThemeFollowSystem();

}  // namespace velmo_common::utils
