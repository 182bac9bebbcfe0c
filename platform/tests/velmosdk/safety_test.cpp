#include <gtest/gtest.h>

#include "velmosdk/environment.h"

namespace velmosdk::utils::safety {
namespace {

TEST(Safety, NeverRevealsAWholeString) {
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
  EXPECT_EQ(value["people"][0]["name"], "Alice");
}

}  // namespace
}  // namespace velmosdk::utils::safety
