#include <vector>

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

// Masks every string in `root`. Does not recurse, so that deep nesting cannot overflow the stack.
Variant Masked(Variant root) {
  std::vector<Variant*> pending = {&root};
  while (!pending.empty()) {
    Variant& value = *pending.back();
    pending.pop_back();
    if (value.IsString()) value = ToSafeString(value.AsStr());
    for (Variant& element : value.AsArray()) pending.push_back(&element);
    for (auto& [key, member] : value.AsMap()) pending.push_back(&member);
  }
  return root;
}

}  // namespace

std::string ToSafeString(const std::string& text) {
  if (text.empty()) return "";
  return CountCharacters(text) < kLeastMaskedCharacters ? "***" : util::convert::ConvertSensitiveMask(text);
}

std::string VariantToSafeString(const Variant* value) { return value ? Masked(*value).ToString() : ""; }

}  // namespace velmosdk::utils::safety
