/*
 * Supplies the application's name and the places of its logo images. Name and icon come from
 * compiled strings by id, the logos from fixed resource paths.
 */
#include "module_api/utils/foundation/branding.h"

#include "module_api/framework/resource.h"

namespace velmo_common::utils::context {

using namespace framework::literals;
using framework::StringProvider;

namespace {

constexpr int kAppName = 0xDD7E21D7_id;
constexpr int kPrivateSdkIcon = 0xA43DFD4D_id;

}  // namespace

// Reads the compiled strings directly, because they are available before Resource::InitInstance().
std::string GetAppName() { return StringProvider::GetString(kAppName); }
std::string GetPrivateSdkIcon() { return StringProvider::GetString(kPrivateSdkIcon); }

// The path is relative to the application's resources. Each doubled backslash is a single one in
// the string, so the files lie under app\logo.
std::string GetLogoVerticalImagePath() { return "res:app\\logo\\logo_vertical.png"; }
std::string GetLogoVertical35ImagePath() { return "res:app\\logo\\logo_vertical_35.png"; }
std::string GetLogoVerticalUpdateImagePath() { return "res:app\\logo\\logo_vertical_update.png"; }
std::string GetSplashLogoImagePath() { return "res:app\\logo\\splash_logo.png"; }

}  // namespace velmo_common::utils::context
