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

// A JSON value, with parsing and formatting. Has value semantics: copies, and members or elements read from it, are
// independent of the original.
class JsonValue {
 public:
  enum class Type { kArray, kObject };
  using KeyOrder = std::function<void(const char** names, size_t count)>;

  JsonValue();                    // Creates null.
  explicit JsonValue(Type type);  // Creates an empty array or object.
  template <class T, std::enable_if_t<std::is_arithmetic_v<T>, int> = 0>
  JsonValue(T value) : JsonValue(FromNumber(value)) {}  // Creates a boolean, integer or double.
  JsonValue(const char* text);                          // A null pointer becomes "".
  JsonValue(std::string text);

  // Parses exactly `length` bytes, which need not be NUL-terminated, and returns 0 on success. If they are not one
  // complete JSON document, the value becomes null. `options` and `flag` are ignored.
  int ParseFromJson(const char* text, size_t length, int options = 2, bool flag = true);

  bool IsNull() const;  // Also true for a missing member.
  bool IsBoolean() const;
  bool IsInteger() const;
  bool IsString() const;
  bool IsArray() const;
  bool IsObject() const;

  // Returns the number of elements or members, or 0 for other types.
  size_t Size() const;

  // These return false, 0, 0.0 or "" if the value has another type. AsDouble() also accepts integers.
  bool AsBoolean() const;
  int64_t AsInteger() const;
  double AsDouble() const;
  std::string AsString() const;

  bool Contain(std::string_view name) const;

  // These return null if the member or element is missing, or if the value is not an object or array.
  JsonValue operator[](std::string_view name) const;
  template <class I, std::enable_if_t<std::is_integral_v<I>, int> = 0>
  JsonValue operator[](I index) const {
    return At(static_cast<int64_t>(index));
  }

  // Returns the names in byte order.
  std::vector<std::string> MemberNames() const;

  // Set() turns a value that is not an object into an empty object first. Append() does the same for arrays.
  JsonValue& Set(std::string_view name, JsonValue value);
  JsonValue& Append(JsonValue value);

  // Returns indented JSON with one member per line and no final line break. Members are sorted in byte order. If
  // `order` is set, it then receives the member names of each object and may reorder them in place.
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

  std::shared_ptr<const variant::Variant> value_;  // Copy-on-write.
};

}  // namespace base::json
