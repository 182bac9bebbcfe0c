/*
 * Implements a value that holds null, a boolean, a number, a string, a pointer, an array, a map or
 * a type-erased object. `kind_` tells which storage is live: strings sit in `text_`, other content
 * in `plain_`, where arrays, maps and object references are heap blocks that the value owns.
 * Lookups that miss return a default, a shared empty object or a per-thread scratch object.
 * Operations that add elements or members first convert the value to an array or map, discarding
 * content of another kind. Copying, destroying and comparing nested containers goes through work
 * lists in Inner.
 */
#include "base/variant.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <new>
#include <utility>

#include "base/json_text.h"

namespace base::variant {
namespace {

// The bucket count that a small map jumps to when it is full. Most records then never need another rehash.
constexpr size_t kRecordBuckets = 127;

// Allocates map members with plain operator new. The standard resource uses aligned allocation, which is much slower.
class Heap : public std::pmr::memory_resource {
  void* do_allocate(size_t bytes, size_t) override { return ::operator new(bytes); }
  void do_deallocate(void* block, size_t, size_t) override { ::operator delete(block); }
  bool do_is_equal(const memory_resource& other) const noexcept override { return this == &other; }
};

std::pmr::memory_resource* MemberMemory() {
  static Heap* const heap = new Heap;  // never destroyed
  return heap;
}

// Returns a per-thread scratch object that replaces a missing value. It is cleared on every call. The pointer outlives
// `owner`, so destructors that run later still get a valid object.
template <class T>
T& Scratch() {
  static thread_local T* value = nullptr;
  struct Owner {
    // Nulls `value` before deleting, so a call made during or after the deletion allocates a new
    // object instead of touching the old one.
    ~Owner() { delete std::exchange(value, nullptr); }
  };
  if (!value) {
    value = new T;
    static thread_local Owner owner;
  }
  *value = T();
  // Missing values of the same T share this object within a thread, so a reference from an earlier
  // call sees the clearing done by a later one.
  return *value;
}

template <class T>
const T& SharedEmpty() {
  static const T* const empty = new T;  // never destroyed
  return *empty;
}

// Returns null if `key` is missing. Searches the bucket (hash % bucket count) directly, to avoid constructing the
// std::string that find() requires.
VariantMap::value_type* FindMember(VariantMap& members, std::string_view key) {
  // An empty map may have zero buckets, which would make the modulo below divide by zero.
  if (members.empty()) return nullptr;
  // Relies on the map hashing its keys like std::hash<std::string>, which the standard makes equal
  // to the string_view hash. With another hasher, keys that are present would be missed.
  const size_t bucket = std::hash<std::string_view>()(key) % members.bucket_count();
  for (auto member = members.begin(bucket); member != members.end(bucket); ++member) {
    if (member->first == key) return &*member;
  }
  return nullptr;
}

// Truncates toward zero and clamps to the range of T. For int32_t, 3.9 gives 3 and 1e10 gives
// 2147483647; for uint32_t, -1.5 gives 0.
template <class T>
T SaturatedCast(double value) {
  // NaN fails both comparisons below and would reach the final cast, which is undefined for it.
  if (std::isnan(value)) return 0;
  if (value <= static_cast<double>(std::numeric_limits<T>::min())) return std::numeric_limits<T>::min();
  // The largest int64_t, 2^63 - 1, has no exact double, so the bound is built as 2^digits, here
  // 2^63. Every double below it fits after truncation.
  if (value >= std::ldexp(1.0, std::numeric_limits<T>::digits)) return std::numeric_limits<T>::max();
  return static_cast<T>(value);
}

bool IsContainer(const Variant& value) { return value.IsArray() || value.IsMap(); }

// A nested container that this thread has yet to copy. Deferring these copies avoids recursion.
struct PendingCopy {
  Variant* target;
  const Variant* source;
};
// Null while no container copy runs on this thread, otherwise the work list of the outermost
// Copy().
thread_local std::vector<PendingCopy>* inner_copies = nullptr;

// Moves the non-empty containers directly inside `container` to the end of `taken`.
void TakeInner(Variant& container, std::vector<Variant>& taken) {
  const auto take = [&taken](Variant& value) {
    if (IsContainer(value) && !value.Empty()) taken.push_back(std::move(value));
  };
  if (container.IsArray()) {
    for (Variant& element : container.AsArray()) take(element);
  } else {
    for (auto& member : container.AsMap()) take(member.second);
  }
}

}  // namespace

struct Variant::Any {
  // Set for weak and shared references alike, so that SameSingle() can compare either kind through
  // it.
  std::weak_ptr<void> object;
  std::shared_ptr<void> owner;  // null for a weak reference
  const std::type_info* type;
};

// Copies, destroys and compares nested containers without recursion, so that deep nesting cannot overflow the stack.
struct Variant::Inner {
  // The outermost call on a thread drains the list. Copies of nested containers that arrive
  // through CopyOwned() meanwhile are only queued. An exception would leave `inner_copies`
  // pointing to a dead vector, so noexcept ends the process instead.
  static void Copy(Variant& target, const Variant& source) noexcept {
    if (inner_copies) {
      inner_copies->push_back({&target, &source});
      return;
    }
    std::vector<PendingCopy> pending;
    inner_copies = &pending;
    CopyOne(target, source);
    while (!pending.empty()) {
      // Taken by value and popped first, because CopyOne() can push onto this vector and
      // reallocate it.
      const PendingCopy next = pending.back();
      pending.pop_back();
      CopyOne(*next.target, *next.source);
    }
    inner_copies = nullptr;
  }

  static void CopyOne(Variant& target, const Variant& source) {
    if (source.IsArray()) {
      target.plain_.array = new VariantArray(*source.plain_.array);
    } else {
      // The resource is passed explicitly, because copying a pmr map otherwise picks the default
      // resource, not the one of the source.
      target.plain_.map = new VariantMap(*source.plain_.map, MemberMemory());
    }
    target.kind_ = source.kind_;
  }

  // Empties each container of its non-empty children before freeing it, so that destructors do not
  // nest. For [[[1]]], the middle array moves to `inner` and the outer one is freed; then the
  // middle one gives up [1] and dies at the end of its loop turn.
  static void Destroy(Variant& value) noexcept {
    std::vector<Variant> inner;
    TakeInner(value, inner);
    if (value.IsArray()) {
      delete value.plain_.array;
    } else {
      delete value.plain_.map;
    }
    while (!inner.empty()) {
      Variant next = std::move(inner.back());
      inner.pop_back();
      TakeInner(next, inner);
    }
  }

  static bool Same(const Variant& a, const Variant& b) {
    std::vector<std::pair<const Variant*, const Variant*>> containers;
    const auto same = [&containers](const Variant& x, const Variant& y) {
      // Kinds must match exactly: the integer 1 differs from the double 1.0, and a weak reference
      // differs from a shared one to the same object.
      if (x.kind_ != y.kind_) return false;
      if (!IsContainer(x)) return SameSingle(x, y);
      containers.emplace_back(&x, &y);
      // Equal sizes are a precondition for the loop below: std::equal gets no end for `y`, and the
      // map loop looks only for keys of `x`.
      return x.Size() == y.Size();
    };
    if (!same(a, b)) return false;
    while (!containers.empty()) {
      const auto [x, y] = containers.back();
      containers.pop_back();
      if (x->IsArray() && !std::equal(x->AsArray().begin(), x->AsArray().end(), y->AsArray().begin(), same))
        return false;
      // For an array, AsMap() returns the shared empty map, so this loop does nothing.
      for (const auto& [key, value] : x->AsMap()) {
        const auto other = y->AsMap().find(key);
        if (other == y->AsMap().end() || !same(value, other->second)) return false;
      }
    }
    return true;
  }

  static bool SameSingle(const Variant& a, const Variant& b) {
    switch (a.kind_) {
      case VariantType::kNull:
        return true;
      case VariantType::kDouble:
        return a.plain_.real == b.plain_.real;
      case VariantType::kString:
        return a.text_ == b.text_;
      case VariantType::kPointer:
        return a.plain_.pointer == b.plain_.pointer;
      case VariantType::kWeakAny:
      case VariantType::kSharedAny:
        // True if both share one control block. Unlike comparing locked pointers, this still tells
        // objects apart after they have expired.
        return !a.plain_.any->object.owner_before(b.plain_.any->object) &&
               !b.plain_.any->object.owner_before(a.plain_.any->object);
      default:  // if the top bit is set, the values are equal only if both or neither are uint64
        return a.plain_.integer == b.plain_.integer &&
               (a.plain_.integer >= 0 || (a.width_ == IntegerType::kUint64) == (b.width_ == IntegerType::kUint64));
    }
  }
};

Variant::Variant(VariantType kind) : kind_(kind), plain_{0} {
  switch (kind) {
    case VariantType::kDouble:
      plain_.real = 0.0;
      break;
    case VariantType::kString:
      new (&text_) std::string;
      break;
    case VariantType::kPointer:
      plain_.pointer = nullptr;
      break;
    case VariantType::kArray:
      plain_.array = new VariantArray;
      break;
    case VariantType::kMap:
      plain_.map = new VariantMap(MemberMemory());
      break;
    case VariantType::kWeakAny:
    case VariantType::kSharedAny:
      // `type` is set even for an empty reference, because AnyOf() dereferences it unchecked.
      plain_.any = new Any{{}, {}, &typeid(void)};
      break;
    default:
      break;
  }
}

Variant::Variant(const char* text) : kind_(VariantType::kString), text_(text ? text : "") {}

Variant::Variant(std::string text) : kind_(VariantType::kString), text_(std::move(text)) {}

Variant::Variant(VariantArray elements) : kind_(VariantType::kArray), plain_{0} {
  plain_.array = new VariantArray(std::move(elements));
}

Variant::Variant(VariantMap members) : kind_(VariantType::kMap), plain_{0} {
  // Moving keeps the memory resource of the argument, which must therefore outlive this value.
  plain_.map = new VariantMap(std::move(members));
}

Variant::Variant(const void* pointer) : kind_(VariantType::kPointer), plain_{0} { plain_.pointer = pointer; }

Variant::Variant(std::weak_ptr<void> any, const std::type_info& type) : kind_(VariantType::kWeakAny), plain_{0} {
  plain_.any = new Any{std::move(any), {}, &type};
}

Variant::Variant(std::shared_ptr<void> any, const std::type_info& type) : kind_(VariantType::kSharedAny), plain_{0} {
  plain_.any = new Any{any, any, &type};
}

bool Variant::Empty() const { return IsNull() || (IsString() && text_.empty()) || (IsContainer(*this) && Size() == 0); }

size_t Variant::Size() const {
  if (IsArray()) return plain_.array->size();
  return IsMap() ? plain_.map->size() : 0;
}

bool Variant::AsBoolean() const { return IsDouble() ? plain_.real != 0.0 : Whole() != 0; }
int32_t Variant::AsInt32() const {
  // Integers wrap where doubles saturate: the integer 4294967296 gives 0, but the double
  // 4294967296.0 gives 2147483647.
  return IsDouble() ? SaturatedCast<int32_t>(plain_.real) : static_cast<int32_t>(Whole());
}
uint32_t Variant::AsUint32() const {
  return IsDouble() ? SaturatedCast<uint32_t>(plain_.real) : static_cast<uint32_t>(Whole());
}
int64_t Variant::AsInteger() const { return IsDouble() ? SaturatedCast<int64_t>(plain_.real) : Whole(); }
uint64_t Variant::AsUint64() const {
  return IsDouble() ? SaturatedCast<uint64_t>(plain_.real) : static_cast<uint64_t>(Whole());
}

double Variant::AsDouble() const {
  if (IsDouble()) return plain_.real;
  // A uint64 of 2^63 or more is stored as a negative `integer`, so it must be cast back before it
  // becomes a double.
  return width_ == IntegerType::kUint64 ? static_cast<double>(static_cast<uint64_t>(Whole()))
                                        : static_cast<double>(Whole());
}

int64_t Variant::Whole() const { return IsInteger() || IsBoolean() ? plain_.integer : 0; }

std::string Variant::AsStr() const { return IsString() ? text_ : std::string(); }

const VariantArray& Variant::AsArray() const& { return IsArray() ? *plain_.array : SharedEmpty<VariantArray>(); }
// Does not convert the value. Unless it is an array, writes go to the scratch object and are lost,
// whereas Add() and At() turn the value into an array.
VariantArray& Variant::AsArray() & { return IsArray() ? *plain_.array : Scratch<VariantArray>(); }
const VariantMap& Variant::AsMap() const& { return IsMap() ? *plain_.map : SharedEmpty<VariantMap>(); }
VariantMap& Variant::AsMap() & { return IsMap() ? *plain_.map : Scratch<VariantMap>(); }

void* Variant::AsPtr() const { return IsPointer() ? const_cast<void*>(plain_.pointer) : nullptr; }

std::shared_ptr<void> Variant::AsAnyShared() const {
  if (!IsAny()) return nullptr;
  return plain_.any->owner ? plain_.any->owner : plain_.any->object.lock();
}

std::shared_ptr<void> Variant::AnyOf(const std::type_info& type) const {
  return IsAny() && *plain_.any->type == type ? AsAnyShared() : nullptr;
}

bool Variant::GetBoolean(std::string_view key, bool def) const {
  const Variant& member = Get(key);
  return member.IsBoolean() ? member.AsBoolean() : def;
}

int32_t Variant::GetInt32(std::string_view key, int32_t def) const {
  const Variant& member = Get(key);
  return member.IsNumber() ? member.AsInt32() : def;
}

uint32_t Variant::GetUint32(std::string_view key, uint32_t def) const {
  const Variant& member = Get(key);
  return member.IsNumber() ? member.AsUint32() : def;
}

int64_t Variant::GetInteger(std::string_view key, int64_t def) const {
  const Variant& member = Get(key);
  return member.IsNumber() ? member.AsInteger() : def;
}

uint64_t Variant::GetUint64(std::string_view key, uint64_t def) const {
  const Variant& member = Get(key);
  return member.IsNumber() ? member.AsUint64() : def;
}

double Variant::GetDouble(std::string_view key, double def) const {
  const Variant& member = Get(key);
  return member.IsNumber() ? member.AsDouble() : def;
}

std::string Variant::GetString(std::string_view key, const std::string& def) const {
  const Variant& member = Get(key);
  return member.IsString() ? member.text_ : def;
}

const char* Variant::GetCStr(std::string_view key, const char* def) const {
  const Variant& member = Get(key);
  // Points into the member, so the result is valid only until that member is changed or destroyed.
  return member.IsString() ? member.text_.c_str() : def;
}

bool Variant::Has(std::string_view key) const { return IsMap() && FindMember(*plain_.map, key); }

const Variant& Variant::Get(std::string_view key) const& {
  const auto* member = IsMap() ? FindMember(*plain_.map, key) : nullptr;
  return member ? member->second : Null();
}

Variant& Variant::Get(std::string_view key) & {
  auto* member = IsMap() ? FindMember(*plain_.map, key) : nullptr;
  // Unlike operator[], this does not insert a missing key, and whatever is written to the result
  // never reaches the map.
  return member ? member->second : Scratch<Variant>();
}

Variant& Variant::operator[](std::string_view key) & {
  std::string name(key);  // copied first, because `key` may point into this value
  Become(VariantType::kMap);
  VariantMap& members = *plain_.map;
  // At a load factor of 1, the next new key would force a rehash anyway. A map with 13 members in
  // 13 buckets therefore goes straight to at least 127. References to members survive this,
  // iterators do not.
  if (members.size() == members.bucket_count() && members.size() < kRecordBuckets) members.rehash(kRecordBuckets);
  return members[std::move(name)];
}

// `value` is a separate object, so it stays intact even if it was copied from inside this value
// and operator[] discards the old content.
Variant& Variant::Set(std::string_view key, Variant value) { return (*this)[key] = std::move(value); }

bool Variant::Remove(std::string_view key) { return IsMap() && plain_.map->erase(std::string(key)) > 0; }

const Variant& Variant::At(int64_t index) const {
  // AsArray() is empty for other kinds, so `plain_.array` is read only if this is an array.
  return index >= 0 && static_cast<size_t>(index) < AsArray().size() ? (*plain_.array)[index] : Null();
}

Variant& Variant::At(int64_t index) {
  if (index < 0) return Scratch<Variant>();
  Become(VariantType::kArray);
  // Fills any gap with nulls: At(3) on an empty array creates four elements. Growing may
  // invalidate references to existing elements.
  if (static_cast<size_t>(index) >= plain_.array->size()) plain_.array->resize(index + 1);
  return (*plain_.array)[index];
}

bool Variant::HasAt(size_t index) const { return index < AsArray().size() && !(*plain_.array)[index].IsNull(); }

Variant& Variant::Add(Variant value) { return Insert(SIZE_MAX, std::move(value)); }

Variant& Variant::Insert(size_t index, Variant value) {
  Become(VariantType::kArray);
  VariantArray& elements = *plain_.array;
  // An index past the end appends without leaving a gap: inserting at 5 into two elements places
  // the value at 2. Add() relies on this by passing SIZE_MAX.
  return *elements.insert(index < elements.size() ? elements.begin() + index : elements.end(), std::move(value));
}

bool Variant::RemoveAt(size_t index) {
  if (!IsArray() || index >= plain_.array->size()) return false;
  plain_.array->erase(plain_.array->begin() + index);
  return true;
}

void Variant::Clear() {
  if (IsArray()) plain_.array->clear();
  if (IsMap()) plain_.map->clear();
}

std::string Variant::ToString() const { return IsString() ? json::ToUtf8(text_) : ToJsonStr(); }

std::string Variant::ToJsonStr() const { return json::Write(*this); }

json::JsonValue Variant::ToJson() const { return json::JsonValue::FromVariant(*this); }

Variant Variant::FromJson(const json::JsonValue& value) { return value.Value(); }

Variant Variant::FromJsonStr(const std::string& text) { return FromJsonStr(text.data(), text.size()); }

Variant Variant::FromJsonStr(const char* text, size_t length) {
  Variant value;
  if (text) json::Read({text, length}, value);
  return value;
}

const Variant& Variant::Null() { return SharedEmpty<Variant>(); }

void Variant::Become(VariantType kind) {
  // Keeps the content if the kind already matches, otherwise replaces it with an empty value of
  // the new kind.
  if (kind_ != kind) *this = Variant(kind);
}

// This value must own nothing beforehand, since its storage is overwritten without being freed.
// `other` must be a container, a string or an object reference.
void Variant::CopyOwned(const Variant& other) {
  // Inner sets `kind_` itself, possibly only later, when the outermost copy reaches this value.
  if (IsContainer(other)) return Inner::Copy(*this, other);
  if (other.IsString()) {
    new (&text_) std::string(other.text_);
  } else {
    plain_.any = new Any(*other.plain_.any);
  }
  kind_ = other.kind_;
}

// If this is inlined, the compiler warns about `text_` for values that are not strings.
[[gnu::noinline]] void Variant::TakeText(Variant& other) noexcept {
  new (&text_) std::string(std::move(other.text_));
  other.text_.~basic_string();
}

// Must be called only for kinds that own storage, as any other kind would end up deleting
// `plain_.any`. `kind_` stays unchanged, so the value must not be read until it gets new content.
void Variant::DestroyOwned() noexcept {
  if (IsContainer(*this)) return Inner::Destroy(*this);
  if (IsString()) {
    text_.~basic_string();
  } else {
    delete plain_.any;
  }
}

bool operator==(const Variant& a, const Variant& b) { return Variant::Inner::Same(a, b); }
bool operator!=(const Variant& a, const Variant& b) { return !(a == b); }

std::map<std::string, std::string> VariantToStdMap(const Variant& map) {
  std::map<std::string, std::string> texts;
  for (const auto& [key, value] : map.AsMap()) texts.emplace(key, value.ToString());
  return texts;
}

// Const lookups return the Null() object itself for a missing value, so its address distinguishes
// that from a stored null. Writing through the result requires that the underlying value was not
// created const.
Variant* Writable(const Variant* value) { return value == &Variant::Null() ? nullptr : const_cast<Variant*>(value); }

}  // namespace base::variant
