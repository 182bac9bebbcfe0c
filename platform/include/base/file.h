#pragma once

#include <string>

namespace base::file {

// Reads a whole resource file into `bytes`. Returns a negative value and clears `bytes` if the file is missing or
// unreadable. `mode` is ignored; callers pass 2.
int ParseAppResFile(const std::string& path, int mode, std::string* bytes);

}  // namespace base::file
