#include "base/variant.h"
#include "util/convert.h"
#include "velmosdk/environment.h"

namespace velmosdk::utils::safety {
namespace {

using base::variant::Variant;

// The mask keeps the first and last characters, so it would reveal all of a shorter string.
constexpr size_t kLeastMaskedCharacters = 3;

size_t CountCharacters(const std::string& text) {
  size_t count = 0;
  for (unsigned char byte : text) count += (byte & 0xC0) != 0x80;  // skips UTF-8 continuation bytes
  return count;
}

Variant Masked(const Variant& value) {
  if (value.IsString()) return ToSafeString(value.AsStr());
  Variant masked = value;
  if (value.IsArray()) {
    for (auto& element : masked.AsArray()) element = Masked(element);
  }
  if (value.IsMap()) {
    for (auto& [key, member] : masked.AsMap()) member = Masked(member);
  }
  return masked;
}

}  // namespace

std::string ToSafeString(const std::string& text) {
  if (text.empty()) return "";
  return CountCharacters(text) < kLeastMaskedCharacters ? "***" : util::convert::ConvertSensitiveMask(text);
}

std::string VariantToSafeString(const Variant* value) { return value ? Masked(*value).ToString() : ""; }

}  // namespace velmosdk::utils::safety
