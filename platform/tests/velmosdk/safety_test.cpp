/*
 * Checks that masking hides strings but leaves keys and numbers readable, also in nested values.
 */
#include <gtest/gtest.h>

#include "velmosdk/environment.h"

namespace velmosdk::utils::safety {
namespace {

TEST(Safety, NeverRevealsAWholeString) {
  // Very short and multi-byte strings are included because a mask that keeps a first or last
  // character could show them whole.
  for (const std::string text : {"a", "ab", "secret", "é", "日本"}) {
    EXPECT_EQ(ToSafeString(text).find(text), std::string::npos) << text;
  }
  EXPECT_EQ(ToSafeString(""), "");
  EXPECT_EQ(VariantToSafeString(nullptr), "");

  base::variant::Variant value;
  value["id"] = 42;
  value["people"][0]["name"] = "Alice";
  std::string shown = VariantToSafeString(&value);
  for (const char* part : {"id", "42", "people", "name"}) EXPECT_NE(shown.find(part), std::string::npos) << part;
  EXPECT_EQ(shown.find("Alice"), std::string::npos);
  // Masking must not alter the caller's value.
  EXPECT_EQ(value["people"][0]["name"], "Alice");
}

// At this depth, copying the value at each level takes minutes, and recursion overflows the stack.
TEST(Safety, MasksDeeplyNestedValues) {
  constexpr size_t kDepth = 50000;
  base::variant::Variant value;
  base::variant::Variant* innermost = &value;
  // Each step turns the innermost empty value into an array with one item. The text is therefore
  // 50000 opening brackets, the masked name and 50000 closing ones.
  for (size_t i = 0; i < kDepth; ++i) innermost = &(*innermost)[0];
  *innermost = "Alice";
  EXPECT_EQ(VariantToSafeString(&value),
            std::string(kDepth, '[') + '"' + ToSafeString("Alice") + '"' + std::string(kDepth, ']'));
}

}  // namespace
}  // namespace velmosdk::utils::safety
