#pragma once

#include <cstdint>

// The Windows calls for reading text from the clipboard. See windows/error.h for the conventions.

namespace windows {

constexpr uint32_t CF_UNICODETEXT = 13;

// Does not require the clipboard to be open.
bool IsClipboardFormatAvailable(uint32_t format);

// Returns false while another program has the clipboard open.
bool OpenClipboard();

// Returns a handle that is valid until CloseClipboard(), or null.
void* GetClipboardData(uint32_t format);

// Returns the NUL-terminated char16_t string behind `handle`, or null.
const void* GlobalLock(void* handle);

void GlobalUnlock(void* handle);
void CloseClipboard();

}  // namespace windows
