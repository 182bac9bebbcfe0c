#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace base::json {

// One JSON value; a JSON library stands behind it. Copied by value.
class JsonValue {
 public:
  enum class Type { kNull, kBoolean, kInteger, kDouble, kString, kArray, kObject };
  using KeyOrder = std::function<void(const char** names, size_t count)>;

  JsonValue();                                                            // null
  explicit JsonValue(Type type);                                          // an empty array or object to fill
  template <class T, std::enable_if_t<std::is_arithmetic_v<T>, int> = 0> JsonValue(T value);  // boolean, integer or double
  JsonValue(const char* text);                                            // null pointer: ""
  JsonValue(std::string text);

  // 0: parsed. Reads exactly `length` bytes, which need no NUL, and takes only one complete JSON text; otherwise the value
  // becomes null. Callers pass 2 and true; both are ignored.
  int ParseFromJson(const char* text, size_t length, int options = 2, bool flag = true);

  bool IsNull() const;                                                    // also a member that is missing
  bool IsBoolean() const;
  bool IsInteger() const;
  bool IsDouble() const;
  bool IsString() const;
  bool IsArray() const;
  bool IsObject() const;
  size_t Size() const;                                                    // elements or members, else 0

  // Another type gives false, 0, 0.0 or "". AsDouble takes integers too.
  bool AsBoolean() const;
  int64_t AsInteger() const;
  double AsDouble() const;
  std::string AsString() const;

  bool Contain(std::string_view name) const;
  JsonValue operator[](std::string_view name) const;                      // missing, or no object: null
  template <class I, std::enable_if_t<std::is_integral_v<I>, int> = 0> JsonValue operator[](I index) const;  // outside, or no array: null
  std::vector<std::string> MemberNames() const;                           // sorted by bytes

  JsonValue& Set(std::string_view name, JsonValue value);                 // a null value becomes an object
  JsonValue& Append(JsonValue value);                                     // a null value becomes an array

  // Indented, one member a line, no line end behind the last. Members sorted by bytes; `order` then gets the names of each
  // object and reorders them in place.
  std::string ToStyledString(const KeyOrder& order = nullptr) const;
};

}  // namespace base::json
