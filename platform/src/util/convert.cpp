/*
 * Lowercases ASCII letters and masks the middle of UTF-8 text.
 */
#include "util/convert.h"

#include <unicode/utf8.h>

namespace util::convert {

std::string ToLower(std::string text) {
  for (char& letter : text) {
    // Bytes of multibyte UTF-8 characters lie outside this range and stay intact.
    if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
  }
  return text;
}

std::string ConvertSensitiveMask(const std::string& text) {
  if (text.empty()) return text;
  size_t length = text.size();
  size_t first_end = 0, last_start = length;
  // Steps over whole code points, so no character is cut in half: "hello" becomes "h***o".
  U8_FWD_1(text.data(), first_end, length);
  U8_BACK_1(reinterpret_cast<const uint8_t*>(text.data()), 0, last_start);
  return text.substr(0, first_end) + "***" + text.substr(last_start);
}

}  // namespace util::convert
