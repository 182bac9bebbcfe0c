#include "base/json_text.h"

#include <endian.h>
#include <unicode/unistr.h>
#include <unicode/utf8.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstring>
#include <system_error>
#include <utility>
#include <vector>

// Do not define RAPIDJSON_SSE2: its writer leaves the bytes 0x1A to 0x1F unescaped.

// RapidJSON's default 32-bit sizes overflow on inputs of hundreds of megabytes.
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

// Builds a Variant from the parser's events. A handler returns false to abort parsing.
class Builder : public rapidjson::BaseReaderHandler<rapidjson::UTF8<>, Builder> {
 public:
  explicit Builder(Variant& root) : root_(root) {}

  bool Null() { return Put(Variant()); }
  bool Bool(bool value) { return Put(value); }

  // Converts numbers here, because RapidJSON misreads some numbers of 20 or more digits.
  bool RawNumber(const char* text, size_t length, bool) {
    const std::string_view number(text, length);
    if (PutNumber<int64_t>(number) || PutNumber<uint64_t>(number) || PutNumber<double>(number)) return true;

    // The number is out of range for a double. A negative exponent means underflow; overflow is an error.
    const bool is_tiny = number.find('-', 1) != number.npos;
    return is_tiny && Put(0.0);
  }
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
  // Stores `text` as a T. Returns false unless all of `text` is a valid T.
  template <class T>
  bool PutNumber(std::string_view text) {
    T value{};
    const char* end = text.data() + text.size();
    const auto read = std::from_chars(text.data(), end, value);
    return read.ec == std::errc() && read.ptr == end && Put(value);
  }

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
  std::vector<Variant*> open_;  // open containers; the pointers stay valid because only the last one grows
  std::string key_;
};

// Adds a fast path for strings that need no escaping. RapidJSON would write them byte by byte.
class CompactWriter : public rapidjson::Writer<rapidjson::StringBuffer> {
 public:
  using Writer::Writer;

  void Plain(const std::string& text) {
    Prefix(rapidjson::kStringType);
    char* place = os_->Push(text.size() + 2);
    *place++ = '"';
    std::memcpy(place, text.data(), text.size());
    place[text.size()] = '"';
    EndValue(true);
  }
};

class StyledWriter : public rapidjson::PrettyWriter<rapidjson::StringBuffer> {
 public:
  using PrettyWriter::PrettyWriter;

  void Plain(const std::string& text) { String(text.data(), text.size()); }
};

// Returns true if `text` is ASCII and needs no escaping. Bytes above 127 are negative here, so they fail the test.
bool IsPlain(const std::string& text) {
  return std::all_of(text.begin(), text.end(), [](signed char c) { return c >= ' ' && c != '"' && c != '\\'; });
}

struct Member {
  Member() = default;
  explicit Member(const VariantMap::value_type& member)
      : first_bytes(BytesAt(member.first, 0)), next_bytes(BytesAt(member.first, 8)), member(&member) {}

  static uint64_t BytesAt(const std::string& name, size_t offset) {
    uint64_t bytes = 0;
    if (name.size() >= offset + sizeof(bytes)) {
      std::memcpy(&bytes, name.data() + offset, sizeof(bytes));
      return be64toh(bytes);
    }
    size_t shift = 64;
    for (size_t i = offset; i < name.size(); ++i) bytes |= uint64_t{static_cast<uint8_t>(name[i])} << (shift -= 8);
    return bytes;
  }

  const std::string& name() const { return member->first; }

  bool operator>(const Member& other) const {
    if (first_bytes != other.first_bytes) return first_bytes > other.first_bytes;
    return next_bytes != other.next_bytes ? next_bytes > other.next_bytes : name() > other.name();
  }

  // The first 16 bytes of the name as big-endian numbers. Comparing them orders most names without a string compare.
  uint64_t first_bytes, next_bytes;

  const VariantMap::value_type* member;
};

// Serializes a Variant without recursion, so that deep nesting cannot overflow the stack.
template <class Writer>
class Printer {
 public:
  explicit Printer(JsonValue::KeyOrder order = nullptr) : order_(std::move(order)) {}

  std::string Print(const Variant& root) {
    Put(root);
    while (!open_.empty()) open_.back().container->IsMap() ? PutMember() : PutElement();
    return {buffer_.GetString(), buffer_.GetSize()};
  }

 private:
  struct Open {
    const Variant* container;
    size_t next;  // for an array, the index of the next element; for a map, where its members begin in members_
  };

  void Put(const Variant& value) {
    if (value.IsMap()) {
      writer_.StartObject();
      open_.push_back({&value, members_.size()});
      AddMembers(value.AsMap());
    } else if (value.IsArray()) {
      writer_.StartArray();
      open_.push_back({&value, 0});
    } else {
      PutSingle(value);
    }
  }

  void PutMember() {
    if (members_.size() == open_.back().next) {
      writer_.EndObject();
      open_.pop_back();
      return;
    }
    const auto& [name, value] = *members_.back().member;
    members_.pop_back();
    PutText(name);
    Put(value);
  }

  void PutElement() {
    Open& array = open_.back();
    if (array.next < array.container->Size()) return Put(array.container->AsArray()[array.next++]);
    writer_.EndArray();
    open_.pop_back();
  }

  void PutSingle(const Variant& value) {
    if (value.IsString()) {
      PutText(value.AsStr());
    } else if (value.IsBoolean()) {
      writer_.Bool(value.AsBoolean());
    } else if (value.IsInteger() && value.integer_type() == variant::IntegerType::kUint64) {
      writer_.Uint64(value.AsUint64());
    } else if (value.IsInteger()) {
      writer_.Int64(value.AsInteger());
    } else if (value.IsDouble() && std::isfinite(value.AsDouble())) {
      writer_.Double(value.AsDouble());
    } else {
      writer_.Null();
    }
  }

  void PutText(const std::string& text) {
    if (IsPlain(text)) return writer_.Plain(text);
    const std::string valid = ToUtf8(text);
    writer_.String(valid.data(), valid.size());
  }

  void AddMembers(const VariantMap& members) {
    const size_t begin = members_.size();
    members_.resize(begin + members.size());
    std::transform(members.begin(), members.end(), members_.begin() + begin,
                   [](const auto& member) { return Member(member); });
    std::sort(members_.begin() + begin, members_.end(), std::greater<>());
    if (order_) Reorder(begin);
  }

  void Reorder(size_t begin) {
    std::vector<const char*> names;
    for (size_t i = members_.size(); i-- > begin;) names.push_back(members_[i].name().c_str());
    order_(names.data(), names.size());
    std::unordered_map<const char*, size_t> places;
    for (size_t i = 0; i < names.size(); ++i) places.emplace(names[i], i);
    std::sort(members_.begin() + begin, members_.end(), [&places](const Member& a, const Member& b) {
      return places[a.name().c_str()] > places[b.name().c_str()];
    });
  }

  const JsonValue::KeyOrder order_;
  rapidjson::StringBuffer buffer_;
  Writer writer_{buffer_};
  std::vector<Open> open_;
  std::vector<Member> members_;  // the unwritten members of all open maps; the next one is at the back
};

}  // namespace

bool Read(std::string_view text, Variant& value) {
  rapidjson::MemoryStream stream(text.data(), text.size());
  Builder builder(value);
  rapidjson::Reader reader;
  // The parser also stops at a NUL byte, so check that it consumed the whole input.
  if (reader.Parse<rapidjson::kParseNumbersAsStringsFlag>(stream, builder) && stream.Tell() == text.size()) return true;
  value = nullptr;
  return false;
}

std::string Write(const Variant& value) { return Printer<CompactWriter>().Print(value); }

std::string WriteStyled(const Variant& value, const JsonValue::KeyOrder& order) {
  return Printer<StyledWriter>(order).Print(value);
}

std::string ToUtf8(const std::string& text) {
  if (IsUtf8(text.data(), text.size())) return text;
  std::string valid;
  icu::UnicodeString::fromUTF8(text).toUTF8String(valid);
  return valid;
}

}  // namespace base::json
