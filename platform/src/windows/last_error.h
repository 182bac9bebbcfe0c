#pragma once

#include <cstdint>

namespace windows {

// Sets the value that GetLastError() returns on this thread.
void SetLastError(uint32_t error);

}  // namespace windows
