/*
 * Checks splitting, joining and replacing text, conversion between UTF-8 and UTF-16, and
 * comparison in the user's language. The comparison takes the language from the client's computer
 * settings, so those tests need a Client.
 */
#include "util/stringhelp.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <stdexcept>

#include "testing/client.h"

namespace util::stringhelp {
namespace {

using Strings = std::vector<std::string>;

TEST(Split, KeepsEmptyPiecesAndIsReversedByJoin) {
  // Empty text gives no pieces at all, not one empty piece, and an empty separator leaves the text
  // whole. Joining the pieces restores the text in either case.
  struct {
    std::string text, separator;
    Strings pieces;
  } cases[] = {
      {"", ",", {}},
      {"one", ",", {"one"}},
      {",a,,b,", ",", {"", "a", "", "b", ""}},
      {"a::b:c", "::", {"a", "b:c"}},
      {"a:::b", "::", {"a", ":b"}},
      {"abc", "", {"abc"}},
  };
  for (const auto& [text, separator, pieces] : cases) {
    EXPECT_EQ(Split(text, separator), pieces) << text;
    EXPECT_EQ(Join(pieces, separator), text);
  }
}

TEST(ReplaceAll, MakesOnePassFromLeftToRight) {
  // Replaced text is not searched again: removing "ab" from "aabb" leaves "ab", and "&" can become
  // "&&" without an endless loop.
  struct {
    std::string text, from, to, result;
  } cases[] = {
      {"aaa", "aa", "b", "ba"}, {"a&b&", "&", "&&", "a&&b&&"}, {"aabb", "ab", "", "ab"}, {"text", "", "x", "text"},
      {"", "a", "b", ""},
  };
  for (const auto& [text, from, to, result] : cases) EXPECT_EQ(ReplaceAll(text, from, to), result) << text;
}

TEST(WideString, RoundTripsThroughUtf8) {
  for (const std::string& text : {std::string(), std::string("a\0b", 3), std::string("Zoë 会议 😀")}) {
    EXPECT_EQ(UnicodeToUtf8(StringToWString(text)), text);
  }
  EXPECT_EQ(StringToWString("😀"), u"\xD83D\xDE00");
}

TEST(WideString, InvalidUtf8ThrowsAndInvalidUtf16IsReplaced) {
  // The cases are a truncated character, a stray byte, an overlong encoding and a lone surrogate.
  for (const char* text : {"\xE4\xBC", "a\xFFz", "\xC0\xAF", "\xED\xA0\xBD"}) {
    EXPECT_THROW(StringToWString(text), std::range_error);
  }
  // The lone surrogate becomes U+FFFD, which is EF BF BD in UTF-8.
  EXPECT_EQ(UnicodeToUtf8(u"a\xD83D"), "a\xEF\xBF\xBD");
}

TEST(CompareLocalizedString, SortsByTheUsersLanguage) {
  platform_test::Client client;
  // An unknown language still does not sort by bytes, which would put "Bert" before "anna".
  struct {
    std::string language;
    Strings sorted;
  } cases[] = {
      {"en-US", {"Ängel", "anna", "Anna", "bert", "Zoe"}},
      {"sv-SE", {"anna", "Anna", "bert", "Zoe", "Ängel"}},
      {"zh-CN", {"安", "李", "张"}},
      {"no language", {"anna", "Bert"}},
  };
  for (const auto& [language, sorted] : cases) {
    client.computer.language = language;
    // Starts in reverse order, so the names are sorted only if the comparison works.
    Strings names(sorted.rbegin(), sorted.rend());
    std::sort(names.begin(), names.end(), CompareLocalizedString);
    EXPECT_EQ(names, sorted) << language;
  }
}

TEST(CompareLocalizedString, BreaksCollationTiesByBytes) {
  // The collator treats all invalid bytes as equal and ignores control characters.
  for (auto [a, b] : {std::pair("x\xFE", "x\xFF"), std::pair("x", "x\x01")}) {
    // std::sort needs a strict order: exactly one of two different strings comes first, and no
    // string comes before itself.
    EXPECT_TRUE(CompareLocalizedString(a, b));
    EXPECT_FALSE(CompareLocalizedString(b, a));
    EXPECT_FALSE(CompareLocalizedString(a, a));
  }
}

}  // namespace
}  // namespace util::stringhelp
