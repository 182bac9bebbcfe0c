#pragma once

#include <cstdint>

namespace windows {

constexpr uint32_t CF_UNICODETEXT = 13;
bool IsClipboardFormatAvailable(uint32_t format);  // needs no open clipboard
bool OpenClipboard();                              // false while another program holds it
void* GetClipboardData(uint32_t format);           // a handle, or null; good until CloseClipboard
const void* GlobalLock(void* handle);              // char16_t text with its NUL, or null
void GlobalUnlock(void* handle);
void CloseClipboard();

}  // namespace windows
