/*
 * Checks lower-casing and masking of UTF-8 text.
 */
#include "util/convert.h"

#include <gtest/gtest.h>

namespace util::convert {
namespace {

TEST(ToLower, ChangesOnlyAsciiLetters) { EXPECT_EQ(ToLower("AZaz09[@ÄÉ"), "azaz09[@ÄÉ"); }

TEST(ConvertSensitiveMask, DoesNotSplitUtf8Characters) {
  // The first and last characters stay around "***", so "a" shows its only character twice. A
  // truncated character is kept as one unit.
  struct {
    std::string text, masked;
  } cases[] = {
      {"", ""},
      {"a", "a***a"},
      {"D:/cache/x", "D***x"},
      {"会议室", "会***室"},
      {"\xBC long \xE4\xBC", "\xBC***\xE4\xBC"},
  };
  for (const auto& [text, masked] : cases) EXPECT_EQ(ConvertSensitiveMask(text), masked) << text;
}

}  // namespace
}  // namespace util::convert
