#pragma once

#include <string>
#include <string_view>

#include "base/variant.h"

// JSON texts of values, on the JSON library; all texts that the platform reads or writes as JSON pass here.
namespace base::json {

// False, and `value` null, unless `text` is one complete JSON text that Variant::FromJsonStr takes.
bool Read(std::string_view text, variant::Variant& value);

std::string Write(const variant::Variant& value);
std::string WriteStyled(const variant::Variant& value, const JsonValue::KeyOrder& order);

// The same text, but for bytes that are not UTF-8: these become U+FFFD.
std::string ToUtf8(const std::string& text);

}  // namespace base::json
