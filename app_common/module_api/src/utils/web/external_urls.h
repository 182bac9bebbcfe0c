#pragma once

#include <string>

namespace velmo_common::utils::web {

// Returns the URL to pass to the system, which would run anything, or an empty string if `url` is not safe. Accepts
// http, https, the prefixes in GetDefaultThirdAppUrlSchemeList(), such as "tel:" and "mailto:", and the system's
// privacy settings. Adds "http://" to a URL that begins with "www.".
std::string ToExternalUrl(const std::string& url);

}  // namespace velmo_common::utils::web
