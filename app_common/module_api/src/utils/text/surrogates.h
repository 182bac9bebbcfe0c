#pragma once

// UTF-16 stores a character above U+FFFF as a high surrogate followed by a low surrogate.
namespace velmo_common::utils {

constexpr bool IsHighSurrogate(char16_t unit) { return unit >= 0xD800 && unit <= 0xDBFF; }
constexpr bool IsLowSurrogate(char16_t unit) { return unit >= 0xDC00 && unit <= 0xDFFF; }

}  // namespace velmo_common::utils
