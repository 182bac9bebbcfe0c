#pragma once

#include <cstdint>

namespace windows {

void SetLastError(uint32_t error);  // what GetLastError answers on this thread

}  // namespace windows
