/*
 * Converts UTF-8 to UTF-16 in two calls: the first only measures the result, the second fills it.
 * The explicit length means that no terminating null is added.
 */
#include "module_api/utils/text/wide_text.h"

#include "windows/text.h"

namespace velmo_common::utils::system {

std::u16string Utf8ToUnicode(const std::string& text) {
  if (text.empty()) return {};
  const int size = static_cast<int>(text.size());
  std::u16string wide(windows::MultiByteToWideChar(windows::CP_UTF8, text.data(), size, /*out=*/nullptr, /*size=*/0),
                      u'\0');
  windows::MultiByteToWideChar(windows::CP_UTF8, text.data(), size, wide.data(), static_cast<int>(wide.size()));
  return wide;
}

}  // namespace velmo_common::utils::system
