#pragma once

#include <map>
#include <string>

#include "framework/value.h"

namespace framework {
// Fills "{name}" in a template. One pass: a value that looks like a placeholder stays as it is.
class StringFormatter {
 public:
  explicit StringFormatter(std::string text);
  // Text or number. Fills every "{name}"; the last value given for a name holds.
  StringFormatter& Arg(const std::string& name, const Variant& value);
  std::string Str() const;  // a placeholder without a value stays in the text

 private:
  std::string text_;
  std::map<std::string, std::string, std::less<>> values_;
};
}  // namespace framework
