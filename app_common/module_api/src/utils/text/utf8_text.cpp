/*
 * Measures and shortens UTF-8 text without splitting a character. Limits are byte counts, and
 * GetStringCutPosition() rounds them up to the next character boundary for the functions that
 * shorten text.
 */
#include "module_api/utils/text/utf8_text.h"

#include <algorithm>

namespace {

bool StartsCharacter(char byte) { return (byte & 0xC0) != 0x80; }

// Returns the length of the sequence that starts with `lead`. A continuation byte counts as one character.
size_t CharacterSize(char lead) {
  // Counts the leading one bits: 0xE4 is 11100100 and gives 3, while an ASCII byte gives 0 and is
  // raised to 1, so that callers always advance.
  size_t size = 0;
  while (size < 8 && (lead & (0x80 >> size))) ++size;
  return std::max<size_t>(size, 1);
}

}  // namespace

unsigned int GetUtf8Length(const std::string& text) {
  const auto end = std::find(text.begin(), text.end(), '\0');
  return static_cast<unsigned int>(std::count_if(text.begin(), end, StartsCharacter));
}

unsigned int GetChineseStringCount(const std::string& text) {
  const unsigned int characters = GetUtf8Length(text);
  // A three-byte character has two extra bytes and so counts as 2. "a中" has 2 characters in 4
  // bytes: 2 + 2 / 2 = 3.
  return characters + (static_cast<unsigned int>(text.size()) - characters) / 2;
}

unsigned int GetStringCutPosition(const std::string& text, unsigned int limit) {
  size_t position = 0;
  while (position < limit && position < text.size()) position += CharacterSize(text[position]);
  // A sequence that is cut off at the end of the text would otherwise give a position beyond it.
  return static_cast<unsigned int>(std::min(position, text.size()));
}

unsigned int GetStringCharCount(const std::string& text, unsigned int n) { return GetStringCutPosition(text, 2 * n); }

std::string EllipsizeString(const std::string& text, unsigned int limit, const char* ellipsis) {
  const unsigned int cut = GetStringCutPosition(text, limit);
  return cut < text.size() ? text.substr(0, cut) + (ellipsis ? ellipsis : "") : text;
}

std::string EllipsizeStringMiddle(const std::string& text, unsigned int limit, const char* ellipsis) {
  if (GetStringCutPosition(text, limit) >= text.size()) return text;
  // Here the size exceeds `limit`, so the subtraction below cannot wrap. "abcdefghij" with limit 4
  // keeps "ab" and "ij".
  const auto size = static_cast<unsigned int>(text.size());
  const std::string start = text.substr(0, GetStringCutPosition(text, limit / 2));
  return start + (ellipsis ? ellipsis : "") + text.substr(GetStringCutPosition(text, size - limit / 2));
}
