/*
 * Checks that StringFormatter lets the last value for a name win, leaves unknown or unclosed
 * placeholders alone, and does not expand an inserted "{b}" again.
 */
#include "framework/string_formatter.h"

#include <gtest/gtest.h>

namespace framework {
namespace {

TEST(StringFormatter, ReplacesPlaceholdersInOnePass) {
  struct {
    std::string text, filled;
  } cases[] = {
      {"{a} and {b}, {a}", "{b} and 7, {b}"}, {"{none} {a", "{none} {a"}, {"{{a}} } {}", "{{b}} } {}"}, {"", ""}};
  for (const auto& c : cases) {
    EXPECT_EQ(StringFormatter(c.text).Arg("a", "old").Arg("a", "{b}").Arg("b", 7).Str(), c.filled);
  }
}

}  // namespace
}  // namespace framework
