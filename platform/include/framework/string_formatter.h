#pragma once

#include <map>
#include <string>

#include "framework/value.h"

namespace framework {

// Replaces "{name}" placeholders in a string. It makes a single pass, so placeholders inside values are not expanded.
class StringFormatter {
 public:
  explicit StringFormatter(std::string text);

  // Sets the string or number that replaces every "{name}". The last value set for a name wins.
  StringFormatter& Arg(const std::string& name, const Variant& value);

  // Returns the result. Placeholders without a value are left unchanged.
  std::string Str() const;

 private:
  std::string text_;
  std::map<std::string, std::string, std::less<>> values_;
};

}  // namespace framework
