#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace base::variant {
class Variant;
}

namespace base::json {

// One JSON value; a JSON library stands behind it. Copied by value; what has been read out of it stands on its own.
class JsonValue {
 public:
  enum class Type { kNull, kBoolean, kInteger, kDouble, kString, kArray, kObject };
  using KeyOrder = std::function<void(const char** names, size_t count)>;

  JsonValue();                    // null
  explicit JsonValue(Type type);  // an empty array or object to fill
  template <class T, std::enable_if_t<std::is_arithmetic_v<T>, int> = 0>
  JsonValue(T value) : JsonValue(FromNumber(value)) {}  // boolean, integer or double
  JsonValue(const char* text);                          // null pointer: ""
  JsonValue(std::string text);

  // 0: parsed. Reads exactly `length` bytes, which need no NUL, and takes only one complete JSON text; otherwise the
  // value becomes null. Callers pass 2 and true; both are ignored.
  int ParseFromJson(const char* text, size_t length, int options = 2, bool flag = true);

  bool IsNull() const;  // also a member that is missing
  bool IsBoolean() const;
  bool IsInteger() const;
  bool IsDouble() const;
  bool IsString() const;
  bool IsArray() const;
  bool IsObject() const;
  size_t Size() const;  // elements or members, else 0

  // Another type gives false, 0, 0.0 or "". AsDouble takes integers too.
  bool AsBoolean() const;
  int64_t AsInteger() const;
  double AsDouble() const;
  std::string AsString() const;

  bool Contain(std::string_view name) const;
  JsonValue operator[](std::string_view name) const;  // missing, or no object: null
  template <class I, std::enable_if_t<std::is_integral_v<I>, int> = 0>
  JsonValue operator[](I index) const {
    return At(static_cast<int64_t>(index));  // outside, or no array: null
  }
  std::vector<std::string> MemberNames() const;  // sorted by bytes

  JsonValue& Set(std::string_view name, JsonValue value);  // a null value becomes an object
  JsonValue& Append(JsonValue value);                      // a null value becomes an array

  // Indented, one member a line, no line end behind the last. Members sorted by bytes; `order` then gets the names of
  // each object and reorders them in place.
  std::string ToStyledString(const KeyOrder& order = nullptr) const;

 private:
  friend class variant::Variant;

  explicit JsonValue(std::shared_ptr<const variant::Variant> value);
  static JsonValue FromVariant(variant::Variant value);
  template <class T>
  static JsonValue FromNumber(T value) {
    if constexpr (std::is_same_v<T, bool>)
      return FromBoolean(value);
    else if constexpr (std::is_floating_point_v<T>)
      return FromDouble(static_cast<double>(value));
    else
      return FromInteger(static_cast<int64_t>(value), std::is_unsigned_v<T>);
  }
  static JsonValue FromBoolean(bool value);
  static JsonValue FromInteger(int64_t value, bool is_unsigned);
  static JsonValue FromDouble(double value);
  const variant::Variant& Value() const;
  variant::Variant& Own();
  JsonValue At(int64_t index) const;
  JsonValue Part(const variant::Variant& part) const;

  std::shared_ptr<const variant::Variant> value_;  // shared until one of the holders changes it
};

}  // namespace base::json
