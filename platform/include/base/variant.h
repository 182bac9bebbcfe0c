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
// Its order means nothing. Copy or move whole ones, never swap them: each may have a memory of its own.
using VariantMap = std::pmr::unordered_map<std::string, Variant>;

enum class VariantType {  // only the 5 is fixed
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

// The universal value: every record, argument, event payload and result is one.
//
//   Variant user;                                          // null; the first Set makes it a map
//   user.Set("nickname", "Ann");
//   user["devices"].Add("camera");
//   user.GetString("nickname");                            // "Ann"
//   user.GetInt32("role", -1);                             // missing: -1
//   for (const Variant& device : user["devices"].AsArray()) ...
//
// Copies are deep (pointers and "any" values are shared). A value that was moved from is null.
// Not final and without virtual functions: a typed view may derive from it when it adds no data.
//
// Reading. The As… readers convert the value itself. The Get…(key, def) readers take only the cells in [brackets]; for
// every other stored kind, for null and for a missing key they answer `def`. So GetBoolean("k", true) of a member 0 is
// true.
//
//   stored    AsBoolean   AsInt32 … AsUint64                                      AsDouble      AsStr, AsCStr
//   boolean   [itself]    1 or 0                                                  1.0 or 0.0    ""
//   integer   not 0       [itself], cut to the reader's width like static_cast    [converted]   ""
//   double    not 0       [cut toward 0]; beyond the range its nearest end; NaN 0 [itself]      ""
//   string    false       0                                                       0.0           [itself]
//   others    false       0                                                       0.0           ""
//
// AsArray, AsMap, AsPtr and AsAnyShared answer what is stored as just that, else an empty one. The empty one that a
// non-const AsArray or AsMap answers is not stored: what is added to it is lost. Add, Set and operator[] do store.
//
// Addresses. A member's address holds until that member is removed or its map destroyed; adding others doesn't move it,
// and Set on a present key writes into the same place. An element's address holds until its array grows, shrinks or is
// sorted. Moving a value moves nothing inside it. Assigning over a value ends everything inside it.
class Variant {
 public:
  Variant() noexcept : plain_{0} {}                // null
  Variant(std::nullptr_t) noexcept : plain_{0} {}  // null
  explicit Variant(VariantType kind);              // false, 0 (int32), 0.0, "", null pointer, empty array, map or "any"
  // bool: boolean. Integers keep width and sign (8 and 16 bits become 32). Enumerations: int32. float, double: double.
  // A bare VariantType is refused: write Variant(VariantType::kArray).
  template <class T, std::enable_if_t<std::is_arithmetic_v<T> || (std::is_enum_v<T> && !std::is_same_v<T, VariantType>),
                                      int> = 0>
  Variant(T value);
  Variant(const char* text);  // null pointer: ""
  Variant(std::string text);
  Variant(VariantArray elements);
  Variant(VariantMap members);
  Variant(const std::unordered_map<std::string, Variant>& members);
  explicit Variant(const void* pointer);  // the address only; its owner keeps the object alive
  template <class T>
  explicit Variant(std::weak_ptr<T> any) : Variant(std::weak_ptr<void>(any), typeid(T)) {}
  template <class T>
  explicit Variant(std::shared_ptr<T> any)  // an empty one is "any" too, not null
      : Variant(std::shared_ptr<void>(std::move(any)), typeid(T)) {}
  Variant(const Variant&);
  Variant(Variant&&) noexcept;
  Variant& operator=(const Variant&);  // also from a part of itself: item = item["detail"]
  Variant& operator=(Variant&&) noexcept;
  ~Variant();

  VariantType type() const { return kind_; }
  IntegerType integer_type() const { return width_; }  // of an integer; kInt32 for other kinds
  bool IsNull() const { return kind_ == VariantType::kNull; }
  bool IsBoolean() const { return kind_ == VariantType::kBoolean; }
  bool IsInteger() const { return kind_ == VariantType::kInteger; }  // any width and sign; never a boolean or a double
  bool IsDouble() const { return kind_ == VariantType::kDouble; }
  bool IsNumber() const { return IsInteger() || IsDouble(); }
  bool IsString() const { return kind_ == VariantType::kString; }
  bool IsPointer() const { return kind_ == VariantType::kPointer; }
  bool IsAny() const { return kind_ == VariantType::kWeakAny || kind_ == VariantType::kSharedAny; }
  bool IsArray() const { return kind_ == VariantType::kArray; }
  bool IsMap() const { return kind_ == VariantType::kMap; }
  bool Empty() const;   // null, "", or an array or map without elements
  size_t Size() const;  // elements of an array or map, else 0

  // The value itself, converted: see the table.
  bool AsBoolean() const;
  int32_t AsInt32() const;
  uint32_t AsUint32() const;
  int64_t AsInteger() const;
  uint64_t AsUint64() const;
  double AsDouble() const;
  std::string AsStr() const;
  const char* AsCStr() const;  // never null; good until the value changes
  const VariantArray& AsArray() const;
  VariantArray& AsArray();  // the elements themselves: sort, insert and erase in place
  const VariantMap& AsMap() const;
  VariantMap& AsMap();
  void* AsPtr() const;
  std::shared_ptr<void> AsAnyShared() const;  // locks a weak one; empty when it is gone
  template <class T>
  std::shared_ptr<T> AnyAs() const {  // the same, empty unless stored as exactly T
    return std::static_pointer_cast<T>(AnyOf(typeid(T)));
  }

  // A member of a map, or the default: see the table. Work on every kind; what is no map has no members.
  bool GetBoolean(std::string_view key, bool def = false) const;
  int32_t GetInt32(std::string_view key, int32_t def = 0) const;
  uint32_t GetUint32(std::string_view key, uint32_t def = 0) const;
  int64_t GetInteger(std::string_view key, int64_t def = 0) const;
  uint64_t GetUint64(std::string_view key, uint64_t def = 0) const;
  double GetDouble(std::string_view key, double def = 0.0) const;
  std::string GetString(std::string_view key, const std::string& def = std::string()) const;
  const char* GetCStr(std::string_view key, const char* def = "") const;  // good until the member changes

  // Maps. Set and operator[] turn a value that is no map into an empty map first.
  bool Has(std::string_view key) const;            // also true for a member that is null
  const Variant& Get(std::string_view key) const;  // missing: the shared null
  // To change or to move out. Missing: a null of this thread that is not stored; each call makes it null again.
  Variant& Get(std::string_view key);
  const Variant& operator[](std::string_view key) const { return Get(key); }
  Variant& operator[](std::string_view key);          // missing: created as null
  Variant& Set(std::string_view key, Variant value);  // adds or replaces; answers the member
  bool Remove(std::string_view key);

  // Arrays. Add, Insert and operator[] turn a value that is no array into an empty array first.
  template <class I, std::enable_if_t<std::is_integral_v<I>, int> = 0>
  const Variant& operator[](I index) const {
    return At(static_cast<int64_t>(index));  // outside: the shared null
  }
  template <class I, std::enable_if_t<std::is_integral_v<I>, int> = 0>
  Variant& operator[](I index) {
    return At(static_cast<int64_t>(index));  // grows; the places between are null. Below 0: a null that is not stored
  }
  bool HasAt(size_t index) const;                // there and not null
  Variant& Add(Variant value);                   // at the end
  Variant& Insert(size_t index, Variant value);  // behind the end: at the end
  bool RemoveAt(size_t index);
  void Clear();  // empties an array or map, its kind stays

  // Texts. ToJsonStr is compact and sorts members by the bytes of their names, so equal values give equal texts. A
  // double keeps a point ("5.0") and reads back as a double. Pointers, "any" values and numbers that are not finite are
  // written as null, bytes that are not UTF-8 as U+FFFD. ToString is the same, but a string alone stands without
  // quotes.
  std::string ToString() const;
  std::string ToJsonStr() const;
  json::JsonValue ToJson() const;
  // Whole numbers become int64 (uint64 above its range), others double. Null when the text is no JSON: it must be one
  // complete JSON text in UTF-8, nested no deeper than 500 levels, because such texts come from other users.
  static Variant FromJson(const json::JsonValue& value);
  static Variant FromJsonStr(const std::string& text);
  static Variant FromJsonStr(const char* text, size_t length);

  static const Variant& Null();  // the one shared null; framework::GetEmptyVariant() answers this object

 private:
  friend bool operator==(const Variant& a, const Variant& b);

  struct Any;
  struct Inner;
  union Plain {
    int64_t integer;  // of every width; of a boolean 1 or 0
    double real;
    const void* pointer;
    VariantArray* array;  // these three are owned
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

// Kind and value must agree: boolean true is not integer 1, integer 1 is not 1.0, text "1" is neither. Integers of any
// width and sign compare by value, maps whatever their order, pointers by address, "any" values by the object that they
// share; a weak one never equals a shared one.
bool operator==(const Variant& a, const Variant& b);
bool operator!=(const Variant& a, const Variant& b);

// Every member's ToString text by its key; empty when `map` is no map. framework::VariantToStdMap is this function.
std::map<std::string, std::string> VariantToStdMap(const Variant& map);

// The one way to write an answer into a parameter or event payload that arrives as `const Variant*`. It is the sender's
// own object, so the sender reads the answer after the call; a sender that wants one passes an object that it may
// change. Null for null and for the shared null.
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
  Variant taken(std::move(other));  // first, because `other` may be a part of this value
  Variant ended(std::move(*this));  // goes last, because what it holds may come back here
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
