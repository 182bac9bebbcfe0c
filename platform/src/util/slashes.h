#pragma once

#include <algorithm>
#include <string>

namespace util::file {

// A path of the client as this machine reads it.
inline std::string WithSlashes(std::string path) {
  std::replace(path.begin(), path.end(), '\\', '/');
  return path;
}

}  // namespace util::file
