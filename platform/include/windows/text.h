#pragma once

#include <cstdint>

namespace windows {

constexpr uint32_t CP_UTF8 = 65001;  // the only code page
int lstrlenW(const char16_t* text);  // 0 for null
// Answers the units (bytes) written; with `out` null and `size` 0 those needed. `length` -1: up to and with the NUL.
// Too little room: 0 and ERROR_INSUFFICIENT_BUFFER, nothing written. What is no proper text becomes U+FFFD.
int MultiByteToWideChar(uint32_t code_page, const char* text, int length, char16_t* out, int size);
int WideCharToMultiByte(uint32_t code_page, const char16_t* text, int length, char* out, int size);

}  // namespace windows
