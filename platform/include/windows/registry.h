#pragma once

#include <cstdint>

namespace windows {

// Key paths, with \ between their steps, and value names are compared without case. The user's Run key is always there.
using HKEY = struct HKeyRecord*;

// The constants have names of their own, because the Windows names are macros in <windows.h>.
extern const HKEY kHkeyCurrentUser;
extern const HKEY kHkeyLocalMachine;
constexpr uint32_t kKeyRead = 0x20019, kKeyAllAccess = 0xF003F, kRegSz = 1;

int32_t RegOpenKeyExW(HKEY root, const char16_t* path, uint32_t access,
                      HKEY* key);  // ERROR_FILE_NOT_FOUND when missing
int32_t RegCreateKeyExW(HKEY root, const char16_t* path, uint32_t access, HKEY* key);  // opens it when it is there
// `bytes`: in the room, out the stored length. Too little room: ERROR_MORE_DATA, nothing copied. The data comes back as
// it was written, with or without a closing NUL.
int32_t RegQueryValueExW(HKEY key, const char16_t* name, void* data, uint32_t* bytes);
int32_t RegSetValueExW(HKEY key, const char16_t* name, uint32_t type, const void* data, uint32_t bytes);
int32_t RegDeleteValueW(HKEY key, const char16_t* name);
int32_t RegCloseKey(HKEY key);

}  // namespace windows
