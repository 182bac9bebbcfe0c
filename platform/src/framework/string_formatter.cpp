/*
 * Fills {name} placeholders in a text with the values collected by Arg(), where a later value for
 * the same name replaces the earlier one.
 */
#include "framework/string_formatter.h"

#include <string_view>
#include <utility>

namespace framework {

StringFormatter::StringFormatter(std::string text) : text_(std::move(text)) {}

StringFormatter& StringFormatter::Arg(const std::string& name, const Variant& value) {
  values_[name] = value.ToString();
  return *this;
}

std::string StringFormatter::Str() const {
  std::string filled;
  std::string_view rest = text_;
  for (size_t end; (end = rest.find('}')) != rest.npos; rest.remove_prefix(end + 1)) {
    // Uses the nearest "{" before the "}", so "{a {b}" with b = 1 gives "{a 1". Unknown names stay
    // as written, and inserted values are not scanned again.
    const size_t begin = rest.substr(0, end).rfind('{');
    const auto value = begin == rest.npos ? values_.end() : values_.find(rest.substr(begin + 1, end - begin - 1));
    if (value == values_.end()) {
      filled += rest.substr(0, end + 1);
    } else {
      filled.append(rest.substr(0, begin)).append(value->second);
    }
  }
  return filled.append(rest);
}

}  // namespace framework
