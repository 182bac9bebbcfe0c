#pragma once

#include <cstdint>

namespace windows {

constexpr int CSIDL_PERSONAL = 0x05, CSIDL_APPDATA = 0x1A;                // documents; roaming application data
int32_t SHGetFolderPathW(int folder, char16_t* path);                     // room for 260 units; no closing separator
bool PathAppendW(char16_t* path, const char16_t* more);                   // room for 260 units; exactly one separator between

// The running program's executable. Too little room: the cut text of `size` - 1 units, but `size` as answer, and
// ERROR_INSUFFICIENT_BUFFER, so a caller grows its buffer until the answer is smaller.
uint32_t GetModuleFileNameW(char16_t* path, uint32_t size);

bool GetDiskFreeSpaceExW(const char16_t* folder, uint64_t* available_to_user, uint64_t* total);

// Profile (INI) files in UTF-8. Reading: the default when file, section or key is missing; answers the length, cut to fit.
// Writing creates file, section and missing folders.
uint32_t GetPrivateProfileStringW(const char16_t* section, const char16_t* key, const char16_t* def, char16_t* out,
                                  uint32_t size, const char16_t* file);
bool WritePrivateProfileStringW(const char16_t* section, const char16_t* key, const char16_t* value, const char16_t* file);

}  // namespace windows
