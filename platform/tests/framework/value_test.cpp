/*
 * Checks that variants turn into text with chosen keys left out, at all depths by default.
 */
#include "framework/value.h"

#include <gtest/gtest.h>

namespace framework {
namespace {

TEST(Value, ToStringWithoutOmitsTheGivenKeys) {
  const Variant user =
      Variant::FromJsonStr(R"({"name":"Ann","id":1,"friends":[{"name":"Ben","id":2}],"in":{"name":3}})");
  EXPECT_EQ(VariantToStringWithout(user, {"name", "none"}), R"({"friends":[{"id":2}],"id":1,"in":{}})");
  // With false, only the outermost map loses its "name"; the nested ones keep theirs.
  EXPECT_EQ(VariantToStringWithout(user, {"name"}, false),
            R"({"friends":[{"id":2,"name":"Ben"}],"id":1,"in":{"name":3}})");
  // A plain string is not a map, so it stays whole.
  EXPECT_EQ(VariantToStringWithout("name", {"name"}), "name");
  EXPECT_EQ(VariantToString(nullptr), "nullptr");
}

}  // namespace
}  // namespace framework
