#pragma once

#include <cstdint>

// Error codes and conventions for the headers in windows/.
//
// The functions mirror the Windows functions of the same name, with char16_t for wchar_t and without the parameters
// that are always null or 0. Those that return int32_t return 0 on success and otherwise an error code. Those that
// return bool return true on success. All may be called on any thread. Several structures lack fields, so convert them
// instead of casting.

namespace windows {

constexpr uint32_t ERROR_SUCCESS = 0, ERROR_FILE_NOT_FOUND = 2, ERROR_INVALID_HANDLE = 6, ERROR_BAD_LENGTH = 24,
                   ERROR_INVALID_PARAMETER = 87, ERROR_INSUFFICIENT_BUFFER = 122, ERROR_MORE_DATA = 234;

// Returns this thread's last error. Only K32QueryWorkingSet(), GetModuleFileNameW(), DisplayConfigGetDeviceInfo() and
// MultiByteToWideChar() are sure to set it when they fail.
uint32_t GetLastError();

}  // namespace windows
