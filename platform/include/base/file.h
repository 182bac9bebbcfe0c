#pragma once

#include <string>

namespace base::file {

// The file's bytes. Below 0: missing or unreadable, `bytes` empty. Callers pass mode 2, which is ignored.
int ParseAppResFile(const std::string& path, int mode, std::string* bytes);

}  // namespace base::file
