#include "base/variant.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>
#include <thread>

namespace base::variant {
namespace {

constexpr double kInfinity = std::numeric_limits<double>::infinity();
constexpr size_t kDepth = 100'000;

Variant Nested(VariantType kind, size_t depth) {
  Variant value = "core";
  for (size_t i = 0; i < depth; ++i) {
    Variant outer(kind);
    kind == VariantType::kMap ? outer.Set("in", std::move(value)) : outer.Add(std::move(value));
    value = std::move(outer);
  }
  return value;
}

TEST(Variant, AccessorsConvertOnlyNumbersAndBooleans) {
  struct {
    Variant value;
    bool boolean;
    int32_t int32;
    uint32_t uint32;
    int64_t int64;
    uint64_t uint64;
    double real;
  } cases[] = {
      {nullptr, false, 0, 0, 0, 0, 0.0},
      {true, true, 1, 1, 1, 1, 1.0},
      {int8_t{-1}, true, -1, UINT32_MAX, -1, UINT64_MAX, -1.0},
      {UINT64_MAX, true, -1, UINT32_MAX, -1, UINT64_MAX, 18446744073709551615.0},
      {INT64_C(0x1'8000'0000), true, INT32_MIN, 0x8000'0000, 0x1'8000'0000, 0x1'8000'0000, 6442450944.0},
      {-2.9, true, -2, 0, -2, 0, -2.9},
      {1e300, true, INT32_MAX, UINT32_MAX, INT64_MAX, UINT64_MAX, 1e300},
      {-kInfinity, true, INT32_MIN, 0, INT64_MIN, 0, -kInfinity},
      {9223372036854775807.0, true, INT32_MAX, UINT32_MAX, INT64_MAX, UINT64_C(1) << 63, 9223372036854775808.0},
      {"7", false, 0, 0, 0, 0, 0.0},
      {Variant(VariantType::kArray), false, 0, 0, 0, 0, 0.0},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.value.ToString());
    EXPECT_EQ(c.value.AsBoolean(), c.boolean);
    EXPECT_EQ(c.value.AsInt32(), c.int32);
    EXPECT_EQ(c.value.AsUint32(), c.uint32);
    EXPECT_EQ(c.value.AsInteger(), c.int64);
    EXPECT_EQ(c.value.AsUint64(), c.uint64);
    EXPECT_EQ(c.value.AsDouble(), c.real);
    EXPECT_EQ(c.value.AsStr(), c.value.IsString() ? "7" : "");
  }
  EXPECT_EQ(Variant(std::nan("")).AsInteger(), 0);
}

TEST(Variant, GettersReturnTheDefaultForOtherTypes) {
  Variant map;
  map["flag"] = true;
  map["zero"] = 0;
  map["real"] = 2.5;
  map["text"] = "a";
  map["null"] = nullptr;

  EXPECT_TRUE(map.GetBoolean("flag"));
  EXPECT_TRUE(map.GetBoolean("zero", true));
  EXPECT_EQ(map.GetInt32("real", 9), 2);
  EXPECT_EQ(map.GetDouble("zero", 9.0), 0.0);
  EXPECT_EQ(map.GetString("text", "b"), "a");
  EXPECT_STREQ(map.GetCStr("text", "b"), "a");
  for (const char* key : {"flag", "text", "null", "missing"}) {
    EXPECT_EQ(map.GetInt32(key, 9), 9) << key;
    EXPECT_EQ(map.GetUint64(key, 9), 9u) << key;
    EXPECT_EQ(map.GetDouble(key, 9.5), 9.5) << key;
  }
  EXPECT_EQ(map.GetString("zero", "b"), "b");
  EXPECT_EQ(Variant("no map").GetInteger("zero", 9), 9);
  EXPECT_TRUE(map.Has("null"));
  EXPECT_FALSE(map.Has("missing"));
}

TEST(Variant, IsEqualOnlyIfTypeAndValueMatch) {
  const int here = 0, there = 0;
  const auto shared = std::make_shared<int>(1);
  std::weak_ptr<int> expired = std::make_shared<int>(1);
  // Each value equals itself and no other value in the list.
  const std::vector<Variant> different = {nullptr,
                                          true,
                                          1,
                                          1.0,
                                          "1",
                                          -1,
                                          UINT64_MAX,
                                          std::string("a\0b", 3),
                                          std::string("a\0c", 3),
                                          Variant(&here),
                                          Variant(&there),
                                          Variant(shared),
                                          Variant(std::weak_ptr<int>(shared)),
                                          Variant(std::make_shared<int>(1)),
                                          Variant(expired),
                                          Variant(VariantType::kSharedAny),
                                          Variant(VariantType::kArray),
                                          Variant(VariantType::kMap),
                                          VariantArray{1, 2},
                                          VariantArray{2, 1},
                                          VariantMap{{"a", 1}, {"b", 2}},
                                          VariantMap{{"a", 1}, {"c", 2}},
                                          VariantMap{{"a", VariantArray{1}}, {"b", 2}}};
  for (size_t i = 0; i < different.size(); ++i) {
    for (size_t j = 0; j < different.size(); ++j) {
      EXPECT_EQ(different[i] == Variant(different[j]), i == j) << i << " " << j;
    }
  }
  EXPECT_EQ(Variant(int32_t{1}), Variant(uint64_t{1}));
  EXPECT_EQ(Variant(VariantMap{{"b", 2u}, {"a", 1}}), Variant(VariantMap{{"a", 1}, {"b", 2}}));
}

TEST(Variant, MemberPointersSurviveInsertionsAndMoves) {
  Variant map;
  Variant* first = &map.Set("first", VariantArray{"element"});
  const Variant* element = &first->AsArray()[0];
  for (int i = 0; i < 1000; ++i) map.Set(std::to_string(i), i);
  EXPECT_EQ(&map["first"], first);
  EXPECT_EQ(&map.Get("first"), first);

  Variant moved = std::move(map);
  EXPECT_TRUE(map.IsNull());
  EXPECT_EQ(&moved["first"], first);
  EXPECT_EQ(&moved["first"][0], element);
  const Variant taken = std::move(moved)["first"];
  EXPECT_EQ(&taken[0], element);
  EXPECT_EQ(&moved.Set("first", 5), first);
  EXPECT_EQ(*first, 5);
}

TEST(Variant, CanBeAssignedItsOwnMember) {
  Variant item;
  item["detail"]["list"].Add("x");
  item = item["detail"];
  EXPECT_EQ(item.ToJsonStr(), R"({"list":["x"]})");
  item = std::move(item["list"][0]);
  EXPECT_EQ(item, "x");

  Variant array = VariantArray{1};
  for (int i = 0; i < 4; ++i) array.Add(array[0]);
  array.Add(array);
  EXPECT_EQ(array.ToJsonStr(), "[1,1,1,1,1,[1,1,1,1,1]]");
  Variant& same = array;
  array = std::move(same);
  EXPECT_EQ(array.Size(), 6u);
}

TEST(Variant, CanBeAssignedFromTheOldValuesDestructor) {
  Variant value;
  value = Variant(std::shared_ptr<void>(nullptr, [&value](void*) { value = "written last"; }));
  value = 7;
  EXPECT_EQ(value, "written last");
}

TEST(Variant, DiscardsWritesToMissingValues) {
  Variant map(VariantType::kMap);
  map.Get("missing") = "lost";
  EXPECT_TRUE(map.Get("missing").IsNull());
  EXPECT_TRUE(map.Empty());

  Variant text = "text";
  text.AsArray().push_back(1);
  text.AsMap()["a"] = 1;
  EXPECT_TRUE(text.AsArray().empty());
  EXPECT_TRUE(text.AsMap().empty());
  EXPECT_EQ(text, "text");

  Variant array = VariantArray{1};
  array[-1] = "lost";
  EXPECT_EQ(array, VariantArray{1});
  EXPECT_EQ(&std::as_const(array)[1], &Variant::Null());
  EXPECT_EQ(&std::as_const(array)[-1], &Variant::Null());
  EXPECT_EQ(&std::as_const(map)["missing"], &Variant::Null());
  EXPECT_EQ(Writable(&Variant::Null()), nullptr);
  std::thread([&] { map.Get("missing") = Nested(VariantType::kArray, 3); }).join();  // freed on thread exit
}

// If a part were returned by reference, the address sanitizer would report that it is read after it was freed.
TEST(Variant, PartsOfTemporariesOutliveThem) {
  const auto record = [] { return Variant::FromJsonStr(R"({"list":["a text that needs an allocation"]})"); };
  const Variant list = VariantArray{"a text that needs an allocation"};

  const Variant& member = record()["list"];
  const Variant& got = record().Get("list");
  const Variant& element = record()["list"][0];
  EXPECT_EQ(member, list);
  EXPECT_EQ(got, list);
  EXPECT_EQ(element, list[0]);
  for (const Variant& text : record()["list"].AsArray()) EXPECT_EQ(text, list[0]);
  for (const auto& [key, value] : record().AsMap()) EXPECT_EQ(value, list);

  // The type of `none ? *none : record()` is `const Variant`.
  const Variant* none = nullptr;
  const Variant& const_member = (none ? *none : record())["list"];
  EXPECT_EQ(const_member, list);
  for (const Variant& text : (none ? *none : record()["list"]).AsArray()) EXPECT_EQ(text, list[0]);
}

TEST(Variant, ArraysGrowInsertAndRemove) {
  Variant array;
  array[2] = "c";
  EXPECT_EQ(array.ToJsonStr(), R"([null,null,"c"])");
  array.Insert(0, "a");
  array.Insert(99, "z");
  EXPECT_TRUE(array.RemoveAt(1));
  EXPECT_FALSE(array.RemoveAt(4));
  EXPECT_EQ(array.ToJsonStr(), R"(["a",null,"c","z"])");
  EXPECT_FALSE(array.HasAt(1));
  EXPECT_TRUE(array.HasAt(3));
  EXPECT_FALSE(array.HasAt(4));
  array.Clear();
  EXPECT_TRUE(array.IsArray());
  EXPECT_TRUE(array.Empty());
}

TEST(Variant, AnyAsRequiresTheStoredType) {
  struct Base {
    virtual ~Base() = default;
  };
  struct Derived : Base {};
  auto object = std::make_shared<Derived>();
  const Variant shared(object), weak{std::weak_ptr<Base>(object)}, copy = weak;
  EXPECT_EQ(shared.AnyAs<Derived>(), object);
  EXPECT_EQ(shared.AnyAs<Base>(), nullptr);
  EXPECT_EQ(copy.AnyAs<Base>(), object);
  EXPECT_EQ(object.use_count(), 2);
  const Variant empty{std::shared_ptr<Base>()};
  EXPECT_TRUE(empty.IsAny());
  EXPECT_EQ(empty.AsAnyShared(), nullptr);
  EXPECT_EQ(shared.AsPtr(), nullptr);
}

TEST(Variant, DeepNestingDoesNotOverflowTheStack) {
  for (const VariantType kind : {VariantType::kArray, VariantType::kMap}) {
    const Variant deep = Nested(kind, kDepth);
    const Variant copy = deep;
    EXPECT_TRUE(copy == deep);
    EXPECT_FALSE(copy == Nested(kind, kDepth - 1));
    EXPECT_GT(deep.ToJsonStr().size(), 2 * kDepth);
    EXPECT_TRUE(Variant::FromJson(deep.ToJson()) == deep);
  }
}

TEST(Variant, WritesSortedCompactJson) {
  Variant map;
  map["b"] = VariantArray{1, -1, UINT64_MAX, 5.0, 0.1, true, nullptr};
  map["a\"\n"] = "\x01 \xE4\xBD\xA0/\\";
  map["\xC3\xA4"] = VariantMap{{"Z", 1}, {"a", 2}, {"", 3}};
  map["bad\xFF"] = "\xC0\x80 \xED\xA0\x80|\xE4\xBD";
  map["c"] = VariantArray{std::nan(""), kInfinity, Variant(&map), Variant(std::make_shared<int>(1))};
  EXPECT_EQ(map.ToJsonStr(),
            "{\"a\\\"\\n\":\"\\u0001 \xE4\xBD\xA0/\\\\\",\"b\":[1,-1,18446744073709551615,5.0,0.1,true,null],"
            "\"bad\uFFFD\":\"\uFFFD\uFFFD \uFFFD\uFFFD\uFFFD|\uFFFD\",\"c\":[null,null,null,null],"
            "\"\xC3\xA4\":{\"\":3,\"Z\":1,\"a\":2}}");
}

TEST(Variant, ToStringDoesNotQuoteATopLevelString) {
  const std::vector<std::pair<Variant, std::string>> texts = {
      {nullptr, "null"}, {true, "true"},         {7, "7"},
      {5.0, "5.0"},      {"text \"", "text \""}, {VariantMap{{"a", 1}}, "{\"a\":1}"}};
  for (const auto& [value, text] : texts) EXPECT_EQ(value.ToString(), text);
  EXPECT_EQ(VariantToStdMap(VariantMap{{"a", 1.0}, {"b", "x"}}),
            (std::map<std::string, std::string>{{"a", "1.0"}, {"b", "x"}}));
}

TEST(Variant, RoundTripsThroughJson) {
  Variant map = VariantMap{{"int", INT64_MIN},
                           {"unsigned", UINT64_MAX},
                           {"real", 0.1 + 0.2},
                           {"whole", 1e22},
                           {"tiny", 5e-324},
                           {"text", std::string("a\0b\u4F60", 6)},
                           {"list", VariantArray{VariantMap{}, false}}};
  EXPECT_EQ(Variant::FromJsonStr(map.ToJsonStr()), map);
  EXPECT_EQ(Variant::FromJson(map.ToJson()), map);
  EXPECT_EQ(Variant::FromJsonStr("3").integer_type(), IntegerType::kInt64);
  EXPECT_EQ(Variant::FromJson(Variant(3u).ToJson()).integer_type(), IntegerType::kInt64);
  EXPECT_TRUE(Variant::FromJson(Variant(&map).ToJson()).IsNull());
}

TEST(Variant, ControlBytesSurviveJsonAtAnyPosition) {
  for (char byte = 0; byte < ' '; ++byte) {
    for (size_t at = 0; at < 80; ++at) {
      std::string text(80, 'x');
      text[at] = byte;
      const Variant value = VariantMap{{text, text}};
      ASSERT_EQ(Variant::FromJsonStr(value.ToJsonStr()), value) << "byte " << int{byte} << " at " << at;
    }
  }
}

TEST(Variant, ReadsNumbersOfAnyLength) {
  const std::vector<std::pair<std::string, Variant>> numbers = {{"-9223372036854775808", INT64_MIN},
                                                                {"-9223372036854775809", -9223372036854775809.0},
                                                                {"18446744073709551616", 18446744073709551616.0},
                                                                {"184467440737095516159", 184467440737095516159.0},
                                                                {"1.8446744073709551615999", 1.8446744073709551615999},
                                                                {"-1.5E+3", -1500.0},
                                                                {"1e-999", 0.0}};
  for (const auto& [text, number] : numbers) EXPECT_EQ(Variant::FromJsonStr(text), number) << text;
}

TEST(Variant, RejectsInvalidJson) {
  const std::string open(500, '['), close(500, ']');
  EXPECT_TRUE(Variant::FromJsonStr(open + close).IsArray());
  EXPECT_TRUE(Variant::FromJsonStr(" {\"a\":1} \n").IsMap());
  const std::vector<std::string> broken = {"",
                                           " ",
                                           "{",
                                           "{\"a\":1}}",
                                           "[1] [2]",
                                           "[1,]",
                                           "{'a':1}",
                                           "nul",
                                           "01",
                                           "1e999",
                                           "1.8e308",
                                           "NaN",
                                           "\"a",
                                           "[1]//",
                                           "\"\xFF\"",
                                           "{\"\xC3\":1}",
                                           "\"\\ud800\"",
                                           "\"\\udc00\"",
                                           "\"\t\"",
                                           std::string("[1]\0", 4),
                                           std::string("\"\0\"", 3),
                                           "[" + open + close + "]",
                                           std::string(1'000'000, '['),
                                           std::string(1'000'000, '{')};
  for (const std::string& text : broken) {
    EXPECT_TRUE(Variant::FromJsonStr(text).IsNull()) << text.substr(0, 20);
    json::JsonValue value = 1;
    EXPECT_NE(value.ParseFromJson(text.data(), text.size()), 0) << text.substr(0, 20);
    EXPECT_TRUE(value.IsNull());
  }
  EXPECT_EQ(Variant::FromJsonStr("[1]garbage", 3), VariantArray{1});
  EXPECT_TRUE(Variant::FromJsonStr(nullptr, 3).IsNull());
}

}  // namespace
}  // namespace base::variant
