#include "module_api/utils/system/clipboard.h"

#include "module_api/utils/foundation/log.h"
#include "windows/clipboard.h"

namespace velmo_common::utils::system {

std::u16string GetTextFromClipBoard() {
  if (!windows::IsClipboardFormatAvailable(windows::CF_UNICODETEXT)) {
    VELMO_LOG(Trace) << "no text available.";
    return {};
  }
  if (!windows::OpenClipboard()) {
    VELMO_LOG(Trace) << "Error: Unable to open clipboard.";
    return {};
  }
  std::u16string text;
  void* handle = windows::GetClipboardData(windows::CF_UNICODETEXT);
  if (!handle) {
    VELMO_LOG(Trace) << "handle is nullptr.";
  } else if (const void* locked = windows::GlobalLock(handle)) {
    text = static_cast<const char16_t*>(locked);
    windows::GlobalUnlock(handle);
  }
  windows::CloseClipboard();
  return text;
}

}  // namespace velmo_common::utils::system
