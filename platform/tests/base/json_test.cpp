/*
 * Covers reading, copying and printing of JSON values. Lookups that miss give null instead of
 * failing, copies do not follow later changes to their source, and printed members are sorted
 * unless the caller orders them.
 */
#include "base/json.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstring>

namespace base::json {
namespace {

JsonValue Parse(const std::string& text) {
  JsonValue value;
  // A result of 0 means success. A failure is reported with its text, and the test continues with
  // whatever was parsed.
  EXPECT_EQ(value.ParseFromJson(text.data(), text.size()), 0) << text;
  return value;
}

TEST(JsonValue, ReadsMembersAndElements) {
  const JsonValue root = Parse(R"({"host":"a.b","list":[1,2.5,true,null],"in":{"z":1,"B":2}})");
  EXPECT_EQ(root["host"].AsString(), "a.b");
  EXPECT_EQ(root["list"].Size(), 4u);
  EXPECT_EQ(root["list"][0].AsInteger(), 1);
  EXPECT_EQ(root["list"][0].AsDouble(), 1.0);
  // A fraction is not rounded or cut to 2: AsInteger() gives 0 for 2.5, although AsDouble()
  // accepts the integer 1.
  EXPECT_EQ(root["list"][1].AsInteger(), 0);
  EXPECT_EQ(root["list"][1].AsDouble(), 2.5);
  EXPECT_TRUE(root["list"][2].AsBoolean());
  EXPECT_FALSE(root["list"][0].AsBoolean());
  EXPECT_EQ(root["in"].MemberNames(), (std::vector<std::string>{"B", "z"}));
  // Index 4 is just past the four elements, and the last case indexes a string.
  for (const JsonValue& missing :
       {root["none"], root["none"]["deeper"], root["list"][4], root["list"][-1], root["host"][0]}) {
    EXPECT_TRUE(missing.IsNull());
  }
  EXPECT_FALSE(root.Contain("none"));
  EXPECT_TRUE(root.Contain("in"));
}

TEST(JsonValue, MembersAndCopiesAreIndependent) {
  JsonValue root = Parse(R"({"in":{"a":1}})");
  JsonValue part = root["in"], copy = root, missing = root["none"];
  part.Set("a", 2);
  // Puts `copy` into itself. The member must be a snapshot, so the inner "in" still holds the
  // original object and no cycle arises.
  copy.Set("b", JsonValue(JsonValue::Type::kArray)).Set("in", copy);
  // The null value turns into the array ["x"] and then ["x", ["x"]], so element 0 of element 1 is
  // "x".
  missing.Append("x").Append(missing);
  root = JsonValue();
  EXPECT_TRUE(root.IsNull());
  EXPECT_EQ(part["a"].AsInteger(), 2);
  EXPECT_EQ(copy["in"]["in"]["a"].AsInteger(), 1);
  EXPECT_EQ(missing[1][0].AsString(), "x");
  EXPECT_TRUE(JsonValue()["none"].IsNull());
}

TEST(JsonValue, StyledStringUsesTheCallersKeyOrder) {
  const JsonValue root = Parse(R"({"b":[1,{}],"ty":2.0,"a":{"y":null,"d":[]}})");
  EXPECT_EQ(root.ToStyledString(), R"({
    "a": {
        "d": [],
        "y": null
    },
    "b": [
        1,
        {}
    ],
    "ty": 2.0
})");
  const auto ty_first = [](const char** names, size_t count) {
    // Moves "ty" to the front and keeps the order of the other names, so "a" still precedes "b".
    std::stable_partition(names, names + count, [](const char* name) { return std::strcmp(name, "ty") == 0; });
  };
  const std::string text = root.ToStyledString(ty_first);
  EXPECT_LT(text.find("ty"), text.find("\"a\""));
  EXPECT_LT(text.find("\"a\""), text.find("\"b\""));
  EXPECT_EQ(JsonValue().ToStyledString(), "null");
}

}  // namespace
}  // namespace base::json
