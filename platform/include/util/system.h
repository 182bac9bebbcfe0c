#pragma once

#include <functional>
#include <string>

namespace util::system {

// Opens an address with the system's program for it. The address goes over as one argument, never through a shell. It
// runs what it is given: callers let only web addresses and their own schemes through. `done` may be empty, and may be
// called before this returns.
void Open(const std::string& address, std::function<void(bool opened)> done);
void OpenDirectory(const std::string& folder,
                   const std::string& file);  // file manager, `file` (full path) selected; same care
// Ends the process with this code. Under test it only notes the code and returns, so nothing may stand behind the call.
void Terminate(unsigned exit_code);

}  // namespace util::system
