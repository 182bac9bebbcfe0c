#pragma once

#include <string>
#include <string_view>

#include "base/variant.h"

// Converts between Variant and JSON text. All JSON that the platform reads or writes goes through these functions.
namespace base::json {

// Parses `text` into `value`. Returns false and sets `value` to null unless `text` is exactly one valid JSON document.
// See Variant::FromJsonStr() for the limits.
bool Read(std::string_view text, variant::Variant& value);

std::string Write(const variant::Variant& value);
std::string WriteStyled(const variant::Variant& value, const JsonValue::KeyOrder& order);

// Returns `text` with invalid UTF-8 sequences replaced by U+FFFD.
std::string ToUtf8(const std::string& text);

}  // namespace base::json
