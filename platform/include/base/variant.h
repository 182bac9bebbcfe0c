#pragma once

#include <cstddef>
#include <cstdint>
#include <map>
#include <memory>
#include <memory_resource>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>

#include "base/json.h"

namespace base::variant {

class Variant;
using VariantArray = std::pmr::vector<Variant>;
using VariantMap = std::pmr::unordered_map<std::string, Variant>;         // its order means nothing

enum class VariantType {            // only the 5 is fixed
  kNull, kBoolean, kInteger, kDouble, kString, kPointer = 5, kArray, kMap, kWeakAny, kSharedAny
};
enum class IntegerType { kInt32, kUint32, kInt64, kUint64 };

// The universal value. Copies are deep (pointers and "any" values are shared). A value that was moved from is null.
// Not final and without virtual functions: a typed view may derive from it when it adds no data.
class Variant {
 public:
  Variant() noexcept;                                                     // null
  Variant(std::nullptr_t) noexcept;                                       // null
  explicit Variant(VariantType kind);       // false, 0 (int32), 0.0, "", null pointer, empty array, map or "any"
  // bool: boolean. Integers keep width and sign (8 and 16 bits become 32). Enumerations: int32. float, double: double.
  // A bare VariantType is refused: write Variant(VariantType::kArray).
  template <class T, std::enable_if_t<std::is_arithmetic_v<T> || (std::is_enum_v<T> && !std::is_same_v<T, VariantType>), int> = 0>
  Variant(T value);
  Variant(const char* text);                                              // null pointer: ""
  Variant(std::string text);
  Variant(VariantArray elements);
  Variant(VariantMap members);
  Variant(const std::unordered_map<std::string, Variant>& members);
  explicit Variant(const void* pointer);                                  // the address only; its owner keeps the object alive
  template <class T> explicit Variant(std::weak_ptr<T> any);              // weak "any"
  template <class T> explicit Variant(std::shared_ptr<T> any);            // shared "any"; an empty one is "any" too, not null
  Variant(const Variant&);
  Variant(Variant&&) noexcept;
  Variant& operator=(const Variant&);       // also from a part of itself: item = item["detail"]
  Variant& operator=(Variant&&) noexcept;
  ~Variant();

  VariantType type() const;
  IntegerType integer_type() const;                                       // of an integer; kInt32 for other kinds
  bool IsNull() const;
  bool IsBoolean() const;
  bool IsInteger() const;                                                 // any width and sign; never a boolean or a double
  bool IsDouble() const;
  bool IsNumber() const;                                                  // integer or double
  bool IsString() const;
  bool IsPointer() const;
  bool IsAny() const;                                                     // weak or shared
  bool IsArray() const;
  bool IsMap() const;
  bool Empty() const;                                                     // null, "", or an array or map without elements
  size_t Size() const;                                                    // elements of an array or map, else 0

  // The value itself, converted: see the table.
  bool AsBoolean() const;
  int32_t AsInt32() const;
  uint32_t AsUint32() const;
  int64_t AsInteger() const;
  uint64_t AsUint64() const;
  double AsDouble() const;
  std::string AsStr() const;
  const char* AsCStr() const;                                             // never null; good until the value changes
  const VariantArray& AsArray() const;
  VariantArray& AsArray();                  // the elements themselves: sort, insert and erase in place
  const VariantMap& AsMap() const;
  VariantMap& AsMap();
  void* AsPtr() const;
  std::shared_ptr<void> AsAnyShared() const;                              // locks a weak one; empty when it is gone
  template <class T> std::shared_ptr<T> AnyAs() const;                    // the same, empty unless stored as exactly T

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
  bool Has(std::string_view key) const;                                   // also true for a member that is null
  const Variant& Get(std::string_view key) const;                         // missing: the shared null
  // To change or to move out. Missing: a null of this thread that is not stored; each call makes it null again.
  Variant& Get(std::string_view key);
  const Variant& operator[](std::string_view key) const;                  // as Get
  Variant& operator[](std::string_view key);                              // missing: created as null
  Variant& Set(std::string_view key, Variant value);                      // adds or replaces; answers the member
  bool Remove(std::string_view key);

  // Arrays. Add, Insert and operator[] turn a value that is no array into an empty array first.
  template <class I, std::enable_if_t<std::is_integral_v<I>, int> = 0> const Variant& operator[](I index) const;  // outside: the shared null
  template <class I, std::enable_if_t<std::is_integral_v<I>, int> = 0> Variant& operator[](I index);  // grows; the places between are null
  bool HasAt(size_t index) const;                                         // there and not null
  Variant& Add(Variant value);                                            // at the end
  Variant& Insert(size_t index, Variant value);                           // behind the end: at the end
  bool RemoveAt(size_t index);
  void Clear();                                                           // empties an array or map, its kind stays

  // Texts: see "Text and JSON".
  std::string ToString() const;
  std::string ToJsonStr() const;
  json::JsonValue ToJson() const;
  static Variant FromJson(const json::JsonValue& value);
  static Variant FromJsonStr(const std::string& text);                    // null when the text is no JSON
  static Variant FromJsonStr(const char* text, size_t length);

  static const Variant& Null();             // the one shared null; framework::GetEmptyVariant() answers this object
};

bool operator==(const Variant& a, const Variant& b);
bool operator!=(const Variant& a, const Variant& b);

// Every member's ToString text by its key; empty when `map` is no map. framework::VariantToStdMap is this function.
std::map<std::string, std::string> VariantToStdMap(const Variant& map);

// The one way to write an answer into a parameter or event payload that arrives as `const Variant*`. It is the sender's
// own object, so the sender reads the answer after the call; a sender that wants one passes an object that it may change.
// Null for null and for the shared null.
Variant* Writable(const Variant* value);

}  // namespace base::variant
