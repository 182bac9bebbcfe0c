#pragma once

#include <cstdint>

// The Windows registry calls. See windows/error.h for the conventions.
//
// Key paths are separated by backslashes. Paths and value names are case-insensitive. The user's Run key always exists.

namespace windows {

using HKEY = struct HKeyRecord*;

// These constants are renamed, because their Windows names are macros in <windows.h>.
extern const HKEY kHkeyCurrentUser;
extern const HKEY kHkeyLocalMachine;
constexpr uint32_t kKeyRead = 0x20019, kKeyAllAccess = 0xF003F, kRegSz = 1;

// Returns ERROR_FILE_NOT_FOUND if the key is missing.
int32_t RegOpenKeyExW(HKEY root, const char16_t* path, uint32_t access, HKEY* key);

// Opens the key, creating it if necessary.
int32_t RegCreateKeyExW(HKEY root, const char16_t* path, uint32_t access, HKEY* key);

// On input, `bytes` is the size of the buffer; on output, the size of the value. Returns ERROR_MORE_DATA and copies
// nothing if the buffer is too small. The data is returned as it was written, so it may lack a terminating NUL.
int32_t RegQueryValueExW(HKEY key, const char16_t* name, void* data, uint32_t* bytes);

int32_t RegSetValueExW(HKEY key, const char16_t* name, uint32_t type, const void* data, uint32_t bytes);
int32_t RegDeleteValueW(HKEY key, const char16_t* name);
int32_t RegCloseKey(HKEY key);

}  // namespace windows
