#include "base/json.h"

#include <algorithm>
#include <utility>

#include "base/json_text.h"
#include "base/walk.h"

namespace base::json {
using variant::IntegerType;
using variant::Variant;
using variant::VariantType;
namespace {

// Returns `value` as an int64, or as a uint64 if it is too large. JSON values use only these two integer types.
Variant WholeNumber(int64_t value, bool is_unsigned) {
  return is_unsigned && value < 0 ? Variant(static_cast<uint64_t>(value)) : Variant(value);
}

}  // namespace

JsonValue::JsonValue() = default;

JsonValue::JsonValue(Type type) { Own() = Variant(type == Type::kArray ? VariantType::kArray : VariantType::kMap); }

JsonValue::JsonValue(const char* text) : JsonValue(std::make_shared<Variant>(text)) {}
JsonValue::JsonValue(std::string text) : JsonValue(std::make_shared<Variant>(std::move(text))) {}
JsonValue::JsonValue(std::shared_ptr<const Variant> value) : value_(std::move(value)) {}

JsonValue JsonValue::FromVariant(Variant value) {
  variant::Walk(value, [](Variant& part) {
    if (part.IsInteger()) part = WholeNumber(part.AsInteger(), part.integer_type() == IntegerType::kUint64);
    if (part.IsPointer() || part.IsAny()) part = nullptr;
  });
  return JsonValue(std::make_shared<Variant>(std::move(value)));
}

JsonValue JsonValue::FromBoolean(bool value) { return JsonValue(std::make_shared<Variant>(value)); }
JsonValue JsonValue::FromDouble(double value) { return JsonValue(std::make_shared<Variant>(value)); }
JsonValue JsonValue::FromInteger(int64_t value, bool is_unsigned) {
  return JsonValue(std::make_shared<Variant>(WholeNumber(value, is_unsigned)));
}

int JsonValue::ParseFromJson(const char* text, size_t length, int, bool) {
  constexpr int kNoJson = -1;
  auto value = std::make_shared<Variant>();
  const bool parsed = text && Read({text, length}, *value);
  value_ = std::move(value);
  return parsed ? 0 : kNoJson;
}

bool JsonValue::IsNull() const { return Value().IsNull(); }
bool JsonValue::IsBoolean() const { return Value().IsBoolean(); }
bool JsonValue::IsInteger() const { return Value().IsInteger(); }
bool JsonValue::IsString() const { return Value().IsString(); }
bool JsonValue::IsArray() const { return Value().IsArray(); }
bool JsonValue::IsObject() const { return Value().IsMap(); }
size_t JsonValue::Size() const { return Value().Size(); }

bool JsonValue::AsBoolean() const { return IsBoolean() && Value().AsBoolean(); }
int64_t JsonValue::AsInteger() const { return IsInteger() ? Value().AsInteger() : 0; }
double JsonValue::AsDouble() const { return Value().IsNumber() ? Value().AsDouble() : 0.0; }
std::string JsonValue::AsString() const { return Value().AsStr(); }

bool JsonValue::Contain(std::string_view name) const { return Value().Has(name); }

JsonValue JsonValue::operator[](std::string_view name) const { return Part(Value().Get(name)); }
JsonValue JsonValue::At(int64_t index) const { return Part(Value()[index]); }

// Wraps a member or element of this value without copying it. The result keeps the whole document alive.
JsonValue JsonValue::Part(const Variant& part) const {
  return part.IsNull() ? JsonValue() : JsonValue(std::shared_ptr<const Variant>(value_, &part));
}

std::vector<std::string> JsonValue::MemberNames() const {
  std::vector<std::string> names;
  for (const auto& member : Value().AsMap()) names.push_back(member.first);
  std::sort(names.begin(), names.end());
  return names;
}

JsonValue& JsonValue::Set(std::string_view name, JsonValue value) {
  Own().Set(name, std::move(value.Own()));
  return *this;
}

JsonValue& JsonValue::Append(JsonValue value) {
  Own().Add(std::move(value.Own()));
  return *this;
}

std::string JsonValue::ToStyledString(const KeyOrder& order) const { return WriteStyled(Value(), order); }

const Variant& JsonValue::Value() const { return value_ ? *value_ : Variant::Null(); }

// Returns the value for modification, copying it first if it is shared.
Variant& JsonValue::Own() {
  // use_count() alone does not synchronize with threads that have just released the value, but releasing `extra` does.
  // A fence would work too, but the thread sanitizer does not support fences.
  if (const auto extra = value_; extra.use_count() != 2) value_ = std::make_shared<Variant>(Value());
  return const_cast<Variant&>(*value_);
}

}  // namespace base::json
