#pragma once

#include <cstdint>

namespace windows {

// What the functions of this folder answer as int32_t: 0 for success, else why it failed. Those that answer bool give
// true for success. Any thread may call them.
constexpr uint32_t ERROR_SUCCESS = 0, ERROR_FILE_NOT_FOUND = 2, ERROR_INVALID_HANDLE = 6, ERROR_BAD_LENGTH = 24,
                   ERROR_INVALID_PARAMETER = 87, ERROR_INSUFFICIENT_BUFFER = 122, ERROR_MORE_DATA = 234;
uint32_t GetLastError();  // of this thread; set by the functions that answer no code of their own

}  // namespace windows
