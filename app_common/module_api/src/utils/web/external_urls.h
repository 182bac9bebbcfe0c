#pragma once

#include <string>

namespace velmo_common::utils::web {

// Returns whether `url` is safe to pass to the system, which would run anything. Accepts http, https and the prefixes
// in GetDefaultThirdAppUrlSchemeList(), such as "tel:" and "mailto:".
bool MayOpenExternally(const std::string& url);

}  // namespace velmo_common::utils::web
