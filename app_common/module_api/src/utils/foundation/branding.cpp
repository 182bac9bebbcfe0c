#include "module_api/utils/foundation/branding.h"

#include "module_api/utils/foundation/localized_text.h"

namespace velmo_common::utils::context {
namespace {

constexpr int kAppName = 0xDD7E21D7_id;
constexpr int kPrivateSdkIcon = 0xA43DFD4D_id;

}  // namespace

std::string GetAppName() { return GetLocalizedString(kAppName); }
std::string GetPrivateSdkIcon() { return GetLocalizedString(kPrivateSdkIcon); }

std::string GetLogoVerticalImagePath() { return "res:app\\logo\\logo_vertical.png"; }
std::string GetLogoVertical35ImagePath() { return "res:app\\logo\\logo_vertical_35.png"; }
std::string GetLogoVerticalUpdateImagePath() { return "res:app\\logo\\logo_vertical_update.png"; }
std::string GetSplashLogoImagePath() { return "res:app\\logo\\splash_logo.png"; }

}  // namespace velmo_common::utils::context
