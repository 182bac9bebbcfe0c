#include "module_api/utils/text/json_text.h"

#include <algorithm>

namespace {

using base::variant::Variant;

// Every line is indented by its depth, so deep JSON from another user could grow to a thousand times its size.
constexpr int kMaxIndentedDepth = 10;

bool IsDeeperThan(const Variant& value, int depth) {
  if (depth == 0) return value.Size() > 0;
  const auto element_is_deeper = [depth](const Variant& element) { return IsDeeperThan(element, depth - 1); };
  const auto member_is_deeper = [depth](const auto& member) { return IsDeeperThan(member.second, depth - 1); };
  return std::any_of(value.AsArray().begin(), value.AsArray().end(), element_is_deeper) ||
         std::any_of(value.AsMap().begin(), value.AsMap().end(), member_is_deeper);
}

}  // namespace

std::string VariantToStyledJsonString(const Variant& value) {
  return IsDeeperThan(value, kMaxIndentedDepth) ? value.ToJsonStr() : value.ToJson().ToStyledString();
}
