#pragma once

#include <algorithm>
#include <string>

namespace util::file {

// Converts a Windows-style path for this system by replacing backslashes with slashes.
inline std::string WithSlashes(std::string path) {
  std::replace(path.begin(), path.end(), '\\', '/');
  return path;
}

}  // namespace util::file
