#pragma once

#include <string>

#include "module_api/utils/web/derived_urls.h"
#include "util/crypto.h"

// Opens the service's pages in the browser with the user already logged in.
namespace velmo_common::utils::web {

// Returns a URL that logs the user in and redirects to `url`, or `url` itself if there is no login ticket for it.
inline std::string WithLogin(const std::string& url) {
  return Generate2ExternalBrowserUrlByToken(GetUserCenterMiddleLoginUrl(), util::crypto::RawUrlEncode(url));
}

}  // namespace velmo_common::utils::web
