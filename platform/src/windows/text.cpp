#include "windows/text.h"

#include <unicode/uchar.h>
#include <unicode/ustring.h>

#include <algorithm>
#include <cstring>
#include <limits>

#include "windows/error.h"
#include "windows/last_error.h"

namespace windows {
namespace {

constexpr UChar32 kReplacement = 0xFFFD;

}  // namespace

int MultiByteToWideChar(uint32_t code_page, const char* text, int length, char16_t* out, int size) {
  if (!text) return 0;
  if (length < 0) length = static_cast<int>(std::strlen(text)) + 1;
  // Returns the full converted length, regardless of `units`. ICU appends a NUL if there is space for one, so it is
  // given exactly the space that the string needs.
  auto convert = [&](char16_t* room, int units) {
    int32_t needed = 0;
    UErrorCode error = U_ZERO_ERROR;
    u_strFromUTF8WithSub(room, units, &needed, text, length, kReplacement, nullptr, &error);
    return needed;
  };
  int needed = convert(nullptr, 0);
  if (size == 0) return needed;
  if (!out || size < needed) {
    SetLastError(ERROR_INSUFFICIENT_BUFFER);
    return 0;
  }
  return convert(out, needed);
}

uint32_t CharLowerBuffW(char16_t* text, uint32_t length) {
  std::transform(text, text + length, text, [](char16_t unit) { return static_cast<char16_t>(u_tolower(unit)); });
  return length;
}

}  // namespace windows
