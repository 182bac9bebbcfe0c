#pragma once

#include <string>
#include <string_view>
#include <vector>

// String helpers. A std::string holds UTF-8.

namespace util::stringhelp {

// Keeps empty pieces. Returns no pieces if `text` is empty.
std::vector<std::string> Split(const std::string& text, const std::string& separator);

std::string Join(const std::vector<std::string>& parts, const std::string& separator);

// Replaces in a single pass from left to right. Returns `text` unchanged if `from` is empty.
std::string ReplaceAll(std::string text, const std::string& from, const std::string& to);

bool StartsWith(std::string_view text, std::string_view prefix);
const std::string& GetEmptyString();

// Throws std::range_error if `text` is not valid UTF-8, and the event dispatch does not catch that. Names and messages
// from other users may be truncated in the middle of a character. Convert those with windows::MultiByteToWideChar(),
// which substitutes U+FFFD and never throws.
std::u16string StringToWString(const std::string& text);

// Replaces unpaired surrogates with U+FFFD.
std::string UnicodeToUtf8(const std::u16string& text);

// Returns true if `a` sorts before `b` in the user's language. Strings that collate equally are ordered by their bytes.
// Suitable for std::sort.
bool CompareLocalizedString(const std::string& a, const std::string& b);

}  // namespace util::stringhelp
