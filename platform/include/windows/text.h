#pragma once

#include <cstdint>

// The Windows calls for converting between UTF-8 and UTF-16. See windows/error.h for the conventions.

namespace windows {

constexpr uint32_t CP_UTF8 = 65001;  // The only supported code page.
int lstrlenW(const char16_t* text);  // Returns 0 for null.

// These return the number of units or bytes written, or the number needed if `out` is null and `size` is 0. A `length`
// of -1 converts up to and including the NUL. Invalid input becomes U+FFFD. If the buffer is too small, they write
// nothing, set ERROR_INSUFFICIENT_BUFFER and return 0.
int MultiByteToWideChar(uint32_t code_page, const char* text, int length, char16_t* out, int size);
int WideCharToMultiByte(uint32_t code_page, const char16_t* text, int length, char* out, int size);

}  // namespace windows
