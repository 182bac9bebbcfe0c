#include "windows/text.h"

#include <gtest/gtest.h>

#include <string>

#include "windows/error.h"

namespace windows {
namespace {

TEST(MultiByteToWideChar, ReplacesInvalidSequences) {
  struct {
    std::string text;
    std::u16string wide;
  } cases[] = {
      {"Zoë 😀", u"Zoë 😀"},
      {"会\xE8\xAE", u"会\xFFFD"},  // truncated inside the second character
      {"a\xFFz", u"a\xFFFDz"},
      {"\xED\xA0\xBD", u"\xFFFD\xFFFD\xFFFD"},
  };
  for (const auto& [text, wide] : cases) {
    int length = static_cast<int>(text.size());
    std::u16string out(MultiByteToWideChar(CP_UTF8, text.data(), length, nullptr, 0), u'?');
    EXPECT_EQ(MultiByteToWideChar(CP_UTF8, text.data(), length, out.data(), static_cast<int>(out.size())),
              static_cast<int>(wide.size()));
    EXPECT_EQ(out, wide);
  }
}

TEST(MultiByteToWideChar, WritesOnlyTheConvertedUnits) {
  char16_t out[] = u"....";
  EXPECT_EQ(MultiByteToWideChar(CP_UTF8, "né", 3, out, 4), 2);
  EXPECT_EQ(out, std::u16string(u"né.."));
  EXPECT_EQ(MultiByteToWideChar(CP_UTF8, "né", -1, out, 4), 3);  // includes the NUL
  EXPECT_EQ(out, std::u16string(u"né"));
}

TEST(MultiByteToWideChar, FailsIfTheBufferIsTooSmall) {
  char16_t out[] = u".";
  EXPECT_EQ(MultiByteToWideChar(CP_UTF8, "né", 3, out, 1), 0);
  EXPECT_EQ(out, std::u16string(u"."));
  EXPECT_EQ(GetLastError(), ERROR_INSUFFICIENT_BUFFER);
}

TEST(CharLowerBuffW, ConvertsTheLettersOfEveryAlphabet) {
  std::u16string text = u"AZ[ ÉŽ× ΑΘΏ ЁИЯ 中😀 ÉZ";
  EXPECT_EQ(CharLowerBuffW(text.data(), 20), 20u);
  EXPECT_EQ(text, u"az[ éž× αθώ ёия 中😀 ÉZ");
}

}  // namespace
}  // namespace windows
