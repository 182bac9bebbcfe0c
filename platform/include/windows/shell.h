#pragma once

#include <cstdint>

// Paths are read with / and \ alike and written with /. Lengths count UTF-16 units without the closing NUL, which ends
// every text written here, a cut one too.
namespace windows {

constexpr int CSIDL_PERSONAL = 0x05, CSIDL_APPDATA = 0x1A;  // documents; roaming application data
// The folder exists. Room for 260 units; no closing separator. Not 0, with an empty path, when there is no such folder.
int32_t SHGetFolderPathW(int folder, char16_t* path);
// Room for 260 units; exactly one separator between. False, and `path` as it was, when it is empty or the result too
// long.
bool PathAppendW(char16_t* path, const char16_t* more);

// The running program's executable. Too little room: the cut text of `size` - 1 units, but `size` as answer, and
// ERROR_INSUFFICIENT_BUFFER, so a caller grows its buffer until the answer is smaller.
uint32_t GetModuleFileNameW(char16_t* path, uint32_t size);

// False, with nothing written, for a missing folder.
bool GetDiskFreeSpaceExW(const char16_t* folder, uint64_t* available_to_user, uint64_t* total);

// Profile (INI) files in UTF-8. Sections and keys are compared without case; quotes around a value don't belong to it.
// Reading: the default when file, section or key is missing; answers the length, cut to fit.
// Writing creates file, section and missing folders. False, and the file as it was, when it can't be written or the
// value has a line break.
uint32_t GetPrivateProfileStringW(const char16_t* section, const char16_t* key, const char16_t* def, char16_t* out,
                                  uint32_t size, const char16_t* file);
bool WritePrivateProfileStringW(const char16_t* section, const char16_t* key, const char16_t* value,
                                const char16_t* file);

}  // namespace windows
