#pragma once

namespace base {

// A position in the source code, for diagnostics. Use BASE_HERE for the current one.
struct Location {
  Location() = default;
  Location(const char* file, int line, const char* function = "") : file(file), line(line), function(function) {}
  const char* file = "";
  int line = 0;
  const char* function = "";
};

}  // namespace base

#define BASE_HERE ::base::Location(__FILE__, __LINE__, __func__)
