#pragma once

#include <cstdint>

// The Windows calls for converting text. See windows/error.h for the conventions.

namespace windows {

constexpr uint32_t CP_UTF8 = 65001;  // The only supported code page.

// Returns the number of units written, or the number needed if `out` is null and `size` is 0. A `length` of -1 converts
// up to and including the NUL. Invalid input becomes U+FFFD. If the buffer is too small, writes nothing, sets
// ERROR_INSUFFICIENT_BUFFER and returns 0.
int MultiByteToWideChar(uint32_t code_page, const char* text, int length, char16_t* out, int size);

// Converts `text` to lower case in place, including letters beyond A to Z. Returns `length`.
uint32_t CharLowerBuffW(char16_t* text, uint32_t length);

}  // namespace windows
