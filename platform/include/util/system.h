#pragma once

#include <functional>
#include <string>

namespace util::system {

// Opens a URL with the system's default program. The URL is passed as a single argument, never through a shell, but it
// is not validated: callers must allow only web URLs and their own schemes. `done` may be empty, and may be called
// before this function returns.
void Open(const std::string& address, std::function<void(bool opened)> done);

// Shows `folder` in the file manager and selects `file`, a full path. As with Open(), callers must validate both.
void OpenDirectory(const std::string& folder, const std::string& file);

// Ends the process without a shutdown, so callers must sync their ZKV stores first. In tests it only records the call
// and returns, so it must be the caller's last action.
void Terminate(unsigned exit_code);

}  // namespace util::system
