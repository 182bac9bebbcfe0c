#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace util::stringhelp {

std::vector<std::string> Split(const std::string& text,
                               const std::string& separator);  // keeps empty pieces; "" gives none
std::string Join(const std::vector<std::string>& parts, const std::string& separator);
std::string ReplaceAll(std::string text, const std::string& from,
                       const std::string& to);        // left to right, once; empty `from`: unchanged
bool Equals(std::string_view a, std::string_view b);  // exact
bool StartsWith(std::string_view text, std::string_view prefix);
const std::string& GetEmptyString();  // one shared ""

// Throws std::range_error when the text is no UTF-8, and nothing above an event handler catches it. Names and messages
// of other people may be cut inside a character: windows::MultiByteToWideChar gives U+FFFD there and never throws.
std::u16string StringToWString(const std::string& text);
std::string UnicodeToUtf8(const std::u16string& text);  // half a surrogate pair becomes U+FFFD

// True when `a` comes first in the user's language. A strict order: texts that the language holds equal go by their
// bytes, so it serves std::sort. ICU stands behind it.
bool CompareLocalizedString(const std::string& a, const std::string& b);

}  // namespace util::stringhelp
