#pragma once

#include <string>

#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/web/open_web_page.h"

// Builds the OpenWebPage() arguments for the small windows that show organization and contacts pages.
namespace velmo_common::utils::account {

struct WindowSize {
  int width, height;
};

inline Variant MakeWindowParameters(WindowSize size) {
  return VariantMap{{"is_from_qt", true}, {"default_width", size.width}, {"default_height", size.height}};
}

inline velmo::NavigateParams MakeNavigation(velmo::NavigateParams::OpenMethod method, const std::string& page,
                                            const std::string& parent_page) {
  velmo::NavigateParams options;
  options.open_method = method;
  options.scheme = page;
  options.navigation_scheme = parent_page;
  return options;
}

}  // namespace velmo_common::utils::account
