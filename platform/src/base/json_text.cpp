#include "base/json_text.h"

#include <unicode/unistr.h>
#include <unicode/utf8.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <utility>
#include <vector>

// The library's own 32-bit sizes overflow on texts of hundreds of megabytes.
#define RAPIDJSON_NO_SIZETYPEDEFINE
namespace rapidjson {
using SizeType = std::size_t;
}
#include <rapidjson/memorystream.h>
#include <rapidjson/prettywriter.h>
#include <rapidjson/reader.h>
#include <rapidjson/stringbuffer.h>

namespace base::json {
namespace {
using variant::Variant;
using variant::VariantArray;
using variant::VariantMap;
using variant::VariantType;

constexpr size_t kMaxDepth = 500;

bool IsUtf8(const char* text, size_t length) {
  size_t at = 0;
  for (uint64_t word; at + sizeof(word) <= length; at += sizeof(word)) {
    std::memcpy(&word, text + at, sizeof(word));
    if (word & 0x8080808080808080) break;
  }
  while (at < length) {
    UChar32 character;
    U8_NEXT(text, at, length, character);
    if (character < 0) return false;
  }
  return true;
}

// Builds the value while the library reads the text; a false answer ends the reading.
class Builder {
 public:
  explicit Builder(Variant& root) : root_(root) {}

  bool Null() { return Put(Variant()); }
  bool Bool(bool value) { return Put(value); }
  bool Int(int value) { return Put(int64_t{value}); }
  bool Uint(unsigned value) { return Put(int64_t{value}); }
  bool Int64(int64_t value) { return Put(value); }
  bool Uint64(uint64_t value) { return value > INT64_MAX ? Put(value) : Put(static_cast<int64_t>(value)); }
  bool Double(double value) { return Put(value); }
  bool RawNumber(const char*, size_t, bool) { return false; }
  bool String(const char* text, size_t length, bool) { return IsUtf8(text, length) && Put(std::string(text, length)); }
  bool Key(const char* text, size_t length, bool) {
    key_.assign(text, length);
    return IsUtf8(text, length);
  }
  bool StartArray() { return Open(VariantType::kArray); }
  bool EndArray(size_t) { return Close(); }
  bool StartObject() { return Open(VariantType::kMap); }
  bool EndObject(size_t) { return Close(); }

 private:
  bool Put(Variant value) {
    Place() = std::move(value);
    return true;
  }

  bool Open(VariantType kind) {
    if (open_.size() == kMaxDepth) return false;
    Variant& place = Place();
    place = Variant(kind);
    open_.push_back(&place);
    return true;
  }

  bool Close() {
    open_.pop_back();
    return true;
  }

  Variant& Place() {
    if (open_.empty()) return root_;
    if (open_.back()->IsArray()) return open_.back()->AsArray().emplace_back();
    return open_.back()->AsMap()[std::move(key_)];
  }

  Variant& root_;
  std::vector<Variant*> open_;  // only the innermost one grows, so the addresses hold
  std::string key_;
};

// What is still to be written, the next one last.
struct Step {
  const std::string* name;  // null without one
  const Variant* value;
  bool end;  // only the closing bracket of `value` is left
};
using Steps = std::vector<Step>;

void PushMembers(const VariantMap& members, const JsonValue::KeyOrder& order, Steps& steps) {
  const size_t first = steps.size();
  for (const auto& [name, value] : members) steps.push_back({&name, &value, false});
  std::sort(steps.begin() + first, steps.end(), [](const Step& a, const Step& b) { return *a.name > *b.name; });
  if (!order) return;

  std::vector<const char*> names;
  for (size_t i = steps.size(); i-- > first;) names.push_back(steps[i].name->c_str());
  order(names.data(), names.size());
  std::unordered_map<const char*, size_t> places;
  for (size_t i = 0; i < names.size(); ++i) places.emplace(names[i], i);
  std::sort(steps.begin() + first, steps.end(),
            [&](const Step& a, const Step& b) { return places[a.name->c_str()] > places[b.name->c_str()]; });
}

template <class Writer>
void WriteText(Writer& writer, const std::string& text) {
  if (IsUtf8(text.data(), text.size())) {
    writer.String(text.data(), text.size());
  } else {
    const std::string mended = ToUtf8(text);
    writer.String(mended.data(), mended.size());
  }
}

template <class Writer>
void WriteSingle(Writer& writer, const Variant& value) {
  switch (value.type()) {
    case VariantType::kBoolean:
      writer.Bool(value.AsBoolean());
      break;
    case VariantType::kInteger:
      value.integer_type() == variant::IntegerType::kUint64 ? writer.Uint64(value.AsUint64())
                                                            : writer.Int64(value.AsInteger());
      break;
    case VariantType::kDouble:
      std::isfinite(value.AsDouble()) ? writer.Double(value.AsDouble()) : writer.Null();
      break;
    case VariantType::kString:
      WriteText(writer, value.AsStr());
      break;
    default:
      writer.Null();
  }
}

template <class Writer>
std::string WriteAll(const Variant& root, const JsonValue::KeyOrder& order) {
  rapidjson::StringBuffer buffer;
  Writer writer(buffer);
  Steps steps{{nullptr, &root, false}};
  while (!steps.empty()) {
    const auto [name, value, end] = steps.back();
    steps.pop_back();
    if (end) {
      value->IsMap() ? writer.EndObject() : writer.EndArray();
      continue;
    }
    if (name) WriteText(writer, *name);
    if (value->IsMap()) {
      writer.StartObject();
      steps.push_back({nullptr, value, true});
      PushMembers(value->AsMap(), order, steps);
    } else if (value->IsArray()) {
      writer.StartArray();
      steps.push_back({nullptr, value, true});
      const VariantArray& elements = value->AsArray();
      for (auto element = elements.rbegin(); element != elements.rend(); ++element) {
        steps.push_back({nullptr, &*element, false});
      }
    } else {
      WriteSingle(writer, *value);
    }
  }
  return {buffer.GetString(), buffer.GetSize()};
}

}  // namespace

bool Read(std::string_view text, Variant& value) {
  rapidjson::MemoryStream stream(text.data(), text.size());
  Builder builder(value);
  rapidjson::Reader reader;
  // A NUL byte ends the library's reading too, so the whole length must have been read.
  if (reader.Parse<rapidjson::kParseFullPrecisionFlag>(stream, builder) && stream.Tell() == text.size()) return true;
  value = nullptr;
  return false;
}

std::string Write(const Variant& value) { return WriteAll<rapidjson::Writer<rapidjson::StringBuffer>>(value, nullptr); }

std::string WriteStyled(const Variant& value, const JsonValue::KeyOrder& order) {
  return WriteAll<rapidjson::PrettyWriter<rapidjson::StringBuffer>>(value, order);
}

std::string ToUtf8(const std::string& text) {
  if (IsUtf8(text.data(), text.size())) return text;
  std::string mended;
  icu::UnicodeString::fromUTF8(text).toUTF8String(mended);
  return mended;
}

}  // namespace base::json
