/*
 * Checks small text helpers: padding and parsing numbers, trimming decimals, cutting UTF-8 text at
 * character boundaries, and formatting times. Most cases are edge values, such as malformed
 * digits, incomplete characters and the smallest integers.
 */
#include <gtest/gtest.h>

#include <limits>

#include "module_api/utils/text/number_text.h"
#include "module_api/utils/text/time_text.h"
#include "module_api/utils/text/utf8_text.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

TEST(NumberText, PadsAndParsesIntegers) {
  EXPECT_EQ(NumberToString(7, 2), "07");
  EXPECT_EQ(NumberToString(123, 2), "123");
  // Zeros are put before the finished text, sign included, so -5 at width 3 becomes 0-5.
  EXPECT_EQ(NumberToString(-5, 3), "0-5");
  EXPECT_EQ(NumberToString(-5, 0), "-5");
  EXPECT_EQ(NumberToString(7, std::numeric_limits<int>::min()), "7");
  EXPECT_EQ(ToPaddedString(true, 2), "01");
  // This parser is lenient: it skips leading spaces, stops at the first character that does not
  // fit, and returns 0 if it found no digits.
  const std::pair<const char*, int> kNumbers[] = {{"", 0}, {"ab", 0}, {" 12ab", 12}, {"-3.9", -3}};
  for (const auto& [text, number] : kNumbers) EXPECT_EQ(StringToInt32(text), number) << text;
}

TEST(NumberText, StrictParsingRejectsMalformedInput) {
  // Here the whole text must have a numeric form, otherwise the value is 0. A lone "-" and ".5"
  // pass that check yet still read as 0, and "-1" wraps to the largest 64-bit value.
  const std::tuple<const char*, bool, uint64_t> kNumbers[] = {
      {"", false, 0},    {"abc", false, 0},  {"1-2", false, 0},         {"1.2.3", false, 0},
      {" 42", false, 0}, {"12ab", false, 0}, {"42", true, 42},          {"12.7", true, 12},
      {"-", true, 0},    {".5", true, 0},    {"-1", true, ~uint64_t{0}}};
  for (const auto& [text, is_number, value] : kNumbers) {
    EXPECT_EQ(IsDecimalNumberString(text), is_number) << text;
    EXPECT_EQ(StringToUint64(text), value) << text;
    EXPECT_EQ(StringToInt(text), static_cast<unsigned>(value)) << text;
  }
  // StringToInt keeps the low 32 bits, and 4294967296 is 2 to the power of 32, so nothing remains.
  EXPECT_EQ(StringToInt("4294967296"), 0u);
  EXPECT_EQ(StringToUint64("4294967296"), 4294967296u);
}

TEST(NumberText, FormatsFractionsAndRemovesTrailingZeros) {
  const std::pair<const char*, const char*> kNumbers[] = {{"12.50", "12.5"}, {"12.00", "12"}, {"0.00", "0"},
                                                          {"1.05", "1.05"},  {"100", "100"},  {"", ""}};
  for (const auto& [number, shorter] : kNumbers) EXPECT_EQ(RemoveInvalidDecimals(number), shorter);
  EXPECT_EQ(FloatToFixedString(1.5f, 2), "1.50");
  // Zero digits does not mean rounding to an integer: 1.5 keeps its fraction.
  EXPECT_EQ(FloatToFixedString(1.5f, 0), "1.5");
}

TEST(Utf8Text, TruncatesAtCharacterBoundaries) {
  const std::string text = "会议室";  // Nine bytes.
  // The limit is in bytes and moves up to the end of the character it falls in: 1 becomes 3 and 4
  // becomes 6. Beyond the text it stops at 9.
  const std::pair<unsigned, unsigned> kCuts[] = {{0, 0}, {1, 3}, {3, 3}, {4, 6}, {9, 9}, {100, 9}};
  for (const auto& [limit, position] : kCuts) EXPECT_EQ(GetStringCutPosition(text, limit), position) << limit;
  EXPECT_EQ(GetStringCharCount(text, 2), 6u);
  EXPECT_EQ(GetStringCutPosition("a\xE4", 2), 2u);  // The last character is incomplete.

  EXPECT_EQ(EllipsizeString("abcdef", 6, "..."), "abcdef");
  // The limit applies to the kept text, and the ellipsis comes on top of it.
  EXPECT_EQ(EllipsizeString("abcdef", 5, "..."), "abcde...");
  EXPECT_EQ(EllipsizeString(text, 1, nullptr), "会");
  EXPECT_EQ(EllipsizeStringMiddle("abcdefghij", 6, "..."), "abc...hij");
  // Half the limit goes to each end: 6 bytes leave 3 in front and 3 behind, which is one character
  // on either side.
  EXPECT_EQ(EllipsizeStringMiddle(text, 6, "…"), "会…室");
}

TEST(Utf8Text, CountsCharacters) {
  // The explicit length of 6 keeps the zero byte and the b in the string. The count still ends at
  // the zero byte.
  EXPECT_EQ(GetUtf8Length(std::string("a会\0b", 6)), 2u);
  // A Chinese character counts as two: 1 + 2 + 2.
  EXPECT_EQ(GetChineseStringCount("a会议"), 5u);
}

TEST(TimeText, FormatsTimesAndOffsets) {
  platform_test::Client client;
  // The result depends on the local zone, so it is fixed here. The moment is 00:05:05 in UTC,
  // eight hours earlier, and the 999 milliseconds are dropped, not rounded up.
  client.computer.time_zone = "Asia/Shanghai";
  EXPECT_EQ(::TimeStringFromMsec(1741478705999), "2025-03-09 08:05:05");
  const std::pair<int64_t, const char*> kOffsets[] = {
      {28800, "+08:00"}, {-19800, "-05:30"}, {0, "+00:00"}, {59, "+00:00"}};
  for (const auto& [offset, text] : kOffsets) EXPECT_EQ(::TimeStringFromTimeZoneOffset(offset), text);
  // This value has no positive counterpart in 64 bits, so the magnitude cannot be taken by plain
  // negation. The 1808 seconds left after the full hours give 30 minutes.
  EXPECT_EQ(::TimeStringFromTimeZoneOffset(INT64_MIN), "-2562047788015215:30");
}

}  // namespace
}  // namespace velmo_common::utils
