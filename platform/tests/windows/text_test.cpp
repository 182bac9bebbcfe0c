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

TEST(WideCharToMultiByte, WritesOnlyTheConvertedBytes) {
  char out[] = "........";
  EXPECT_EQ(WideCharToMultiByte(CP_UTF8, u"né", 2, out, sizeof out), 3);
  EXPECT_STREQ(out, "né.....");
  EXPECT_EQ(WideCharToMultiByte(CP_UTF8, u"né", -1, out, sizeof out), 4);  // includes the NUL
  EXPECT_STREQ(out, "né");
  EXPECT_EQ(WideCharToMultiByte(CP_UTF8, u"a\xD83D", 2, out, sizeof out), 4);
  EXPECT_STREQ(out, "a\xEF\xBF\xBD....");
}

TEST(WideCharToMultiByte, FailsIfTheBufferIsTooSmall) {
  char out[] = "..";
  EXPECT_EQ(WideCharToMultiByte(CP_UTF8, u"会", 1, out, 2), 0);
  EXPECT_STREQ(out, "..");
  EXPECT_EQ(GetLastError(), ERROR_INSUFFICIENT_BUFFER);
}

}  // namespace
}  // namespace windows
