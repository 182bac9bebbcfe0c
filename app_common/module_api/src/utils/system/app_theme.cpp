#include "module_api/utils/system/app_theme.h"

#include "framework/models/app_theme.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils {

using velmo::AppTheme::AppThemeType;

AppThemeType GetAppThemeType() {
  return static_cast<AppThemeType>(ReadModelAnswer<int>(models::app_theme::kGetThemeType));
}

std::string GetAppThemeTypeStr() { return ReadModelAnswer<std::string>(models::app_theme::kGetThemeTypeText); }
bool IsAppThemeLight() { return GetAppThemeType() == velmo::AppTheme::kAppThemeTypeLight; }
bool IsAppThemeDark() { return GetAppThemeType() == velmo::AppTheme::kAppThemeTypeDark; }
bool IsMultiThemeEnabled() { return ReadModelAnswer<bool>(models::app_theme::kIsMultiThemeEnabled); }
bool IsThemeFollowSystem() { return ReadModelAnswer<bool>(models::app_theme::kIsFollowingSystem); }

}  // namespace velmo_common::utils
