/*
 * Splits, joins, converts and compares strings. ReplaceAll() is built from Split() and Join(), so
 * it relies on Split() keeping empty pieces. Localized comparison uses ICU collators that are
 * cached by language and shared by all threads.
 */
#include "util/stringhelp.h"

#include <unicode/coll.h>
#include <unicode/unistr.h>
#include <unicode/ustring.h>

#include <map>
#include <mutex>
#include <stdexcept>

#include "testing/process_wide.h"
#include "testing/stage.h"

namespace util::stringhelp {
namespace {

struct Collators {
  std::mutex lock;
  std::map<std::string, const icu::Collator*> by_language;
};

// Returns the cached collator for `language`, or null if ICU cannot create one.
const icu::Collator* CollatorOf(const std::string& language) {
  auto& collators = *platform_test::Own<Collators>();
  std::lock_guard guard(collators.lock);
  auto [place, is_new] = collators.by_language.try_emplace(language);
  // A null result is cached too, so a language that failed is not tried again.
  if (is_new) {
    UErrorCode error = U_ZERO_ERROR;
    place->second = icu::Collator::createInstance(icu::Locale::createCanonical(language.c_str()), error);
  }
  return place->second;
}

}  // namespace

// Keeps empty pieces: "a,,b" gives "a", "" and "b", and "a," gives "a" and "". Empty text gives no
// pieces at all.
std::vector<std::string> Split(const std::string& text, const std::string& separator) {
  if (text.empty()) return {};
  // An empty separator would match at every position without moving forward, and the loop below
  // would never end.
  if (separator.empty()) return {text};
  std::vector<std::string> pieces;
  size_t start = 0;
  for (size_t end; (end = text.find(separator, start)) != std::string::npos; start = end + separator.size()) {
    pieces.push_back(text.substr(start, end - start));
  }
  pieces.push_back(text.substr(start));
  return pieces;
}

std::string Join(const std::vector<std::string>& parts, const std::string& separator) {
  std::string text;
  for (const std::string& part : parts) {
    // Recognizes the first part by its address, because a later part may have the same text.
    if (&part != parts.data()) text += separator;
    text += part;
  }
  return text;
}

// Replaces "-" with "+" in "a-b-" by joining "a", "b" and "" to "a+b+". Inserted text is not
// searched again, so `to` may contain `from`.
std::string ReplaceAll(std::string text, const std::string& from, const std::string& to) {
  return from.empty() ? text : Join(Split(text, from), to);
}

// substr() shortens the range if the text is shorter than the prefix, so the comparison is then
// simply false.
bool StartsWith(std::string_view text, std::string_view prefix) { return text.substr(0, prefix.size()) == prefix; }

const std::string& GetEmptyString() { return *platform_test::Own<const std::string>(); }

std::u16string StringToWString(const std::string& text) {
  std::u16string wide(text.size(), u'\0');  // UTF-16 never needs more code units than UTF-8
  int32_t length = 0;
  UErrorCode error = U_ZERO_ERROR;
  // A completely filled buffer has no room for a terminator. ICU reports that as a warning, which
  // U_FAILURE() does not count as a failure.
  u_strFromUTF8(wide.data(), wide.size(), &length, text.data(), text.size(), &error);
  if (U_FAILURE(error)) throw std::range_error("the text is no UTF-8");
  wide.resize(length);
  return wide;
}

std::string UnicodeToUtf8(const std::u16string& text) {
  std::string narrow;
  // The `false` says that the text need not end with a NUL. The string refers to the caller's
  // characters instead of copying them.
  return icu::UnicodeString(false, text.data(), text.size()).toUTF8String(narrow);
}

bool CompareLocalizedString(const std::string& a, const std::string& b) {
  UErrorCode error = U_ZERO_ERROR;
  const icu::Collator* collator = CollatorOf(platform_test::CurrentStage().computer.language);
  UCollationResult order = collator ? collator->compareUTF8(a, b, error) : UCOL_EQUAL;
  // Breaks ties by bytes, so two different strings never count as equal when sorting. Without a
  // collator, bytes alone decide.
  return order == UCOL_EQUAL ? a < b : order == UCOL_LESS;
}

}  // namespace util::stringhelp
