#pragma once

#include <cstddef>
#include <cstdint>
#include <map>
#include <memory>
#include <memory_resource>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <unordered_map>
#include <utility>
#include <vector>

#include "base/json.h"

namespace base::variant {

class Variant;
using VariantArray = std::pmr::vector<Variant>;

// Unordered. Copy or move whole maps, but never swap them, because they may use different memory resources.
using VariantMap = std::pmr::unordered_map<std::string, Variant>;

// Only the value of kPointer is fixed by the client.
enum class VariantType {
  kNull,
  kBoolean,
  kInteger,
  kDouble,
  kString,
  kPointer = 5,
  kArray,
  kMap,
  kWeakAny,
  kSharedAny
};

enum class IntegerType { kInt32, kUint32, kInt64, kUint64 };

// A dynamically typed value. Records, arguments, event payloads and results are all Variants.
//
//   Variant user;                // Null. The first Set() makes it a map.
//   user.Set("nickname", "Ann");
//   user["devices"].Add("camera");
//   user.GetString("nickname");  // "Ann"
//   user.GetInt32("role", -1);   // -1, because the key is missing.
//   for (const Variant& device : user["devices"].AsArray()) ...
//
// Copies are deep, except that pointers and "any" values (type-erased smart pointers) still refer to the same object. A
// moved-from value is null. There are no virtual functions; a typed view may derive from Variant if it adds no data.
//
// The As...() functions convert the value as the table shows. The Get...(key, def) functions perform only the
// conversions in [brackets]. They return `def` for any other stored type, for null and for a missing key. For example,
// GetBoolean("k", true) returns true if the member is the integer 0.
//
//   stored    AsBoolean   AsInt32 ... AsUint64                     AsDouble      AsStr
//   boolean   [itself]    1 or 0                                   1.0 or 0.0    ""
//   integer   != 0        [as by static_cast]                      [converted]   ""
//   double    != 0        [truncated and clamped; NaN becomes 0]   [itself]      ""
//   string    false       0                                        0.0           [itself]
//   others    false       0                                        0.0           ""
//
// AsArray(), AsMap(), AsPtr() and AsAnyShared() do not convert; for another type they return an empty value. The empty
// container that a non-const AsArray() or AsMap() returns is not part of the Variant, so anything added to it is lost.
// Use Add(), Set() or operator[] instead.
//
// A reference to a map member stays valid until that member is removed or the map is destroyed. Adding other members
// does not move it, and Set() on an existing key assigns in place. A reference to an array element stays valid until
// the array is resized or sorted. Moving a Variant keeps references to its members and elements valid; assigning to it
// invalidates them.
class Variant {
 public:
  Variant() noexcept : plain_{0} {}
  Variant(std::nullptr_t) noexcept : plain_{0} {}

  // Creates the empty value of a type: false, int32 0, 0.0, "", a null pointer, or an empty array, map or "any".
  explicit Variant(VariantType kind);

  // Stores a bool, integer, floating-point number or enumerator. Integers keep their signedness and width, with a
  // minimum of 32 bits. Enumerators become int32. VariantType is excluded here; write Variant(VariantType::kArray).
  template <class T, std::enable_if_t<std::is_arithmetic_v<T> || (std::is_enum_v<T> && !std::is_same_v<T, VariantType>),
                                      int> = 0>
  Variant(T value);

  Variant(const char* text);  // A null pointer becomes "".
  Variant(std::string text);
  Variant(VariantArray elements);
  Variant(VariantMap members);

  // Stores only the address. The owner must keep the object alive.
  explicit Variant(const void* pointer);

  // These store an "any" value. An empty smart pointer also gives an "any" value, not null.
  template <class T>
  explicit Variant(std::weak_ptr<T> any) : Variant(std::weak_ptr<void>(any), typeid(T)) {}
  template <class T>
  explicit Variant(std::shared_ptr<T> any) : Variant(std::shared_ptr<void>(std::move(any)), typeid(T)) {}

  Variant(const Variant&);
  Variant(Variant&&) noexcept;
  Variant& operator=(const Variant&);  // `other` may be part of this value: item = item["detail"].
  Variant& operator=(Variant&&) noexcept;
  ~Variant();

  VariantType type() const { return kind_; }
  IntegerType integer_type() const { return width_; }  // kInt32 if the value is not an integer.
  bool IsNull() const { return kind_ == VariantType::kNull; }
  bool IsBoolean() const { return kind_ == VariantType::kBoolean; }
  bool IsInteger() const { return kind_ == VariantType::kInteger; }  // Of any width or signedness.
  bool IsDouble() const { return kind_ == VariantType::kDouble; }
  bool IsNumber() const { return IsInteger() || IsDouble(); }
  bool IsString() const { return kind_ == VariantType::kString; }
  bool IsPointer() const { return kind_ == VariantType::kPointer; }
  bool IsAny() const { return kind_ == VariantType::kWeakAny || kind_ == VariantType::kSharedAny; }
  bool IsArray() const { return kind_ == VariantType::kArray; }
  bool IsMap() const { return kind_ == VariantType::kMap; }

  // Returns true for null, "", and an empty array or map.
  bool Empty() const;

  // Returns the number of elements or members, or 0 for other types.
  size_t Size() const;

  // These convert the value as described in the class comment.
  bool AsBoolean() const;
  int32_t AsInt32() const;
  uint32_t AsUint32() const;
  int64_t AsInteger() const;
  uint64_t AsUint64() const;
  double AsDouble() const;
  std::string AsStr() const;
  const VariantArray& AsArray() const&;
  VariantArray& AsArray() &;  // Allows sorting, inserting and erasing in place.
  const VariantMap& AsMap() const&;
  VariantMap& AsMap() &;
  void* AsPtr() const;

  // Returns the object of an "any" value, locking a weak one. Returns null if it has been destroyed.
  std::shared_ptr<void> AsAnyShared() const;

  // Like AsAnyShared(), but returns null unless the object was stored as exactly T.
  template <class T>
  std::shared_ptr<T> AnyAs() const {
    return std::static_pointer_cast<T>(AnyOf(typeid(T)));
  }

  // These return a map member, or `def` as described in the class comment. A value that is not a map has no members.
  bool GetBoolean(std::string_view key, bool def = false) const;
  int32_t GetInt32(std::string_view key, int32_t def = 0) const;
  uint32_t GetUint32(std::string_view key, uint32_t def = 0) const;
  int64_t GetInteger(std::string_view key, int64_t def = 0) const;
  uint64_t GetUint64(std::string_view key, uint64_t def = 0) const;
  double GetDouble(std::string_view key, double def = 0.0) const;
  std::string GetString(std::string_view key, const std::string& def = std::string()) const;
  const char* GetCStr(std::string_view key, const char* def = "") const;  // Valid until the member changes.

  // ---- Maps ----

  // Also returns true for a member that is null.
  bool Has(std::string_view key) const;

  // Returns Null() if the key is missing.
  const Variant& Get(std::string_view key) const&;

  // Returns a member to modify or move from. If the key is missing, returns a thread-local null that is not part of the
  // map and is reset by every such call.
  Variant& Get(std::string_view key) &;

  const Variant& operator[](std::string_view key) const& { return Get(key); }

  // Adds a null member if the key is missing. Turns a value that is not a map into an empty map first.
  Variant& operator[](std::string_view key) &;

  // Adds or replaces a member and returns it. Turns a value that is not a map into an empty map first.
  Variant& Set(std::string_view key, Variant value);

  bool Remove(std::string_view key);

  // ---- Arrays ----

  // Returns Null() if the index is out of range.
  template <class I, std::enable_if_t<std::is_integral_v<I>, int> = 0>
  const Variant& operator[](I index) const& {
    return At(static_cast<int64_t>(index));
  }

  // Grows the array with nulls if necessary. Turns a value that is not an array into an empty array first. For a
  // negative index, returns a null that is not part of the array.
  template <class I, std::enable_if_t<std::is_integral_v<I>, int> = 0>
  Variant& operator[](I index) & {
    return At(static_cast<int64_t>(index));
  }

  // Returns whether the element exists and is not null.
  bool HasAt(size_t index) const;

  // These turn a value that is not an array into an empty array first. Insert() appends if `index` is past the end.
  Variant& Add(Variant value);
  Variant& Insert(size_t index, Variant value);

  bool RemoveAt(size_t index);

  // Empties an array or map and keeps its type.
  void Clear();

  // Like ToJsonStr(), but returns a string value without quotes.
  std::string ToString() const;

  // Returns compact JSON with members in byte order, so equal values give equal strings. A double keeps its decimal
  // point ("5.0") and is read back as a double. Pointers, "any" values and non-finite numbers are written as null, and
  // invalid UTF-8 as U+FFFD.
  std::string ToJsonStr() const;

  json::JsonValue ToJson() const;

  // These convert from JSON. Integers become int64, or uint64 if they are too large; other numbers become double.
  // FromJsonStr() returns null unless the input is one complete UTF-8 JSON document. Nesting is limited to 500 levels,
  // because the input may come from other users.
  static Variant FromJson(const json::JsonValue& value);
  static Variant FromJsonStr(const std::string& text);
  static Variant FromJsonStr(const char* text, size_t length);

  // Returns the shared null value, the same object as framework::GetEmptyVariant().
  static const Variant& Null();

  // ---- Temporaries ----

  // On a temporary, AsArray(), AsMap(), Get() and operator[] return by value, so the result may outlive the temporary:
  //
  //   for (const Variant& device : ReadUser()["devices"].AsArray()) ...
  VariantArray AsArray() && { return std::move(AsArray()); }
  VariantArray AsArray() const&& { return AsArray(); }
  VariantMap AsMap() && { return std::move(AsMap()); }
  VariantMap AsMap() const&& { return AsMap(); }
  Variant Get(std::string_view key) && { return std::move(Get(key)); }
  Variant Get(std::string_view key) const&& { return Get(key); }
  Variant operator[](std::string_view key) && { return std::move(Get(key)); }
  Variant operator[](std::string_view key) const&& { return Get(key); }
  template <class I, std::enable_if_t<std::is_integral_v<I>, int> = 0>
  Variant operator[](I index) && {
    return HasAt(static_cast<size_t>(index)) ? std::move(At(static_cast<int64_t>(index))) : Variant();
  }
  template <class I, std::enable_if_t<std::is_integral_v<I>, int> = 0>
  Variant operator[](I index) const&& {
    return At(static_cast<int64_t>(index));
  }

 private:
  friend bool operator==(const Variant& a, const Variant& b);

  struct Any;
  struct Inner;
  union Plain {
    int64_t integer;  // Integers of any width, and booleans as 1 or 0.
    double real;
    const void* pointer;
    VariantArray* array;  // Owned, like the next two.
    VariantMap* map;
    Any* any;
  };

  Variant(std::weak_ptr<void> any, const std::type_info& type);
  Variant(std::shared_ptr<void> any, const std::type_info& type);
  std::shared_ptr<void> AnyOf(const std::type_info& type) const;
  int64_t Whole() const;
  const Variant& At(int64_t index) const;
  Variant& At(int64_t index);
  void Become(VariantType kind);
  bool Owns() const { return kind_ >= VariantType::kString && kind_ != VariantType::kPointer; }
  void CopyOwned(const Variant& other);
  void TakeFrom(Variant& other) noexcept;
  void TakeText(Variant& other) noexcept;
  void DestroyOwned() noexcept;

  VariantType kind_ = VariantType::kNull;
  IntegerType width_ = IntegerType::kInt32;
  union {
    Plain plain_;
    std::string text_;
  };
};

// Values are equal if their types and contents match, so true, 1, 1.0 and "1" all differ. Integers compare by value
// whatever their width and signedness, and maps regardless of order. Pointers compare by address. "Any" values are
// equal if they share ownership, but a weak one never equals a shared one.
bool operator==(const Variant& a, const Variant& b);
bool operator!=(const Variant& a, const Variant& b);

// Returns the ToString() of each member by key, or an empty map if `map` is not a map.
std::map<std::string, std::string> VariantToStdMap(const Variant& map);

// Returns a writable pointer to a parameter or event payload that arrived as `const Variant*`. This is how a receiver
// replies in place: the sender reads the reply from its own object after the call, and must pass a non-const object for
// that. Returns null if `value` is null or points to Variant::Null().
Variant* Writable(const Variant* value);

template <class T,
          std::enable_if_t<std::is_arithmetic_v<T> || (std::is_enum_v<T> && !std::is_same_v<T, VariantType>), int>>
Variant::Variant(T value) : plain_{0} {
  if constexpr (std::is_floating_point_v<T>) {
    kind_ = VariantType::kDouble;
    plain_.real = static_cast<double>(value);
  } else if constexpr (std::is_same_v<T, bool>) {
    kind_ = VariantType::kBoolean;
    plain_.integer = value;
  } else if constexpr (std::is_enum_v<T>) {
    kind_ = VariantType::kInteger;
    plain_.integer = static_cast<int32_t>(value);
  } else {
    constexpr bool kWide = sizeof(T) > sizeof(int32_t);
    kind_ = VariantType::kInteger;
    width_ = std::is_signed_v<T> ? (kWide ? IntegerType::kInt64 : IntegerType::kInt32)
                                 : (kWide ? IntegerType::kUint64 : IntegerType::kUint32);
    plain_.integer = static_cast<int64_t>(value);
  }
}

inline Variant::Variant(const Variant& other) : plain_{0} {
  if (other.Owns()) {
    CopyOwned(other);
  } else {
    plain_ = other.plain_;
    kind_ = other.kind_;
    width_ = other.width_;
  }
}

inline Variant::Variant(Variant&& other) noexcept : plain_{0} { TakeFrom(other); }

inline Variant& Variant::operator=(const Variant& other) { return *this = Variant(other); }

inline Variant& Variant::operator=(Variant&& other) noexcept {
  Variant taken(std::move(other));  // Taken first, because `other` may be part of this value.
  Variant ended(std::move(*this));  // Destroyed last, because its contents may access this value.
  TakeFrom(taken);
  return *this;
}

inline Variant::~Variant() {
  if (Owns()) DestroyOwned();
}

inline void Variant::TakeFrom(Variant& other) noexcept {
  if (other.IsString()) {
    TakeText(other);
  } else {
    plain_ = other.plain_;
  }
  kind_ = std::exchange(other.kind_, VariantType::kNull);
  width_ = std::exchange(other.width_, IntegerType::kInt32);
}

}  // namespace base::variant
