#include "windows/clipboard.h"

#include "testing/outside.h"

namespace windows {
namespace {

// Returns the clipboard's text, or null if it holds no text. The pointer also serves as the clipboard handle.
const char16_t* Text() {
  const auto& text = platform_test::CurrentStage().computer.clipboard;
  return text ? text->c_str() : nullptr;
}

}  // namespace

bool IsClipboardFormatAvailable(uint32_t format) {
  return OUTSIDE(windows::IsClipboardFormatAvailable, format == CF_UNICODETEXT && Text(), format);
}

bool OpenClipboard() { return OUTSIDE(windows::OpenClipboard, true); }

void* GetClipboardData(uint32_t format) {
  return OUTSIDE(windows::GetClipboardData, format == CF_UNICODETEXT ? const_cast<char16_t*>(Text()) : nullptr, format);
}

const void* GlobalLock(void* handle) { return OUTSIDE(windows::GlobalLock, handle, handle); }

void GlobalUnlock(void* handle) { OUTSIDE(windows::GlobalUnlock, void(), handle); }

void CloseClipboard() { OUTSIDE(windows::CloseClipboard, void()); }

}  // namespace windows
