#pragma once

#include <string>

#include "build_settings.h"

namespace velmo_common::utils::web {

// Returns the URL of `path` on the built-in web host, ignoring any configured host. `path` must begin with "/".
inline std::string OnMainHost(const std::string& path) {
  return std::string("https://") + build_settings::kWebHost + path;
}

}  // namespace velmo_common::utils::web
