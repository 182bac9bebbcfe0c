#pragma once

#include <cstdint>

// The Windows calls for folders, paths and INI files. See windows/error.h for the conventions.
//
// Input paths may use slashes or backslashes; the Linux implementation returns slashes. Lengths count UTF-16 units
// without the terminating NUL. Output strings are always NUL-terminated, even if they are truncated.

namespace windows {

// The Documents folder and the roaming application data folder.
constexpr int CSIDL_PERSONAL = 0x05, CSIDL_APPDATA = 0x1A;

// Gets the path of an existing folder, without a trailing separator. `path` must hold 260 units. Returns an error and
// an empty path if there is no such folder.
int32_t SHGetFolderPathW(int folder, char16_t* path);

// Appends `more` with exactly one separator. `path` must hold 260 units. Returns false and leaves `path` unchanged if
// it is empty or the result would be too long.
bool PathAppendW(char16_t* path, const char16_t* more);

// Gets the path of the running executable and returns its length. If the buffer is too small, writes the first `size` -
// 1 units, sets ERROR_INSUFFICIENT_BUFFER and returns `size`. Grow the buffer until the result is less than `size`.
uint32_t GetModuleFileNameW(char16_t* path, uint32_t size);

// Returns false and writes nothing if the folder is missing.
bool GetDiskFreeSpaceExW(const char16_t* folder, uint64_t* available_to_user, uint64_t* total);

// Reads a value from a UTF-8 INI file, or `def` if the file, section or key is missing. Sections and keys are
// case-insensitive, and quotes around the value are removed. Truncates the value to fit and returns the length written.
uint32_t GetPrivateProfileStringW(const char16_t* section, const char16_t* key, const char16_t* def, char16_t* out,
                                  uint32_t size, const char16_t* file);

// Writes a value to an INI file, creating the section, the file and its folders as needed. Returns false and leaves the
// file unchanged if it can't be written or the value contains a line break.
bool WritePrivateProfileStringW(const char16_t* section, const char16_t* key, const char16_t* value,
                                const char16_t* file);

}  // namespace windows
