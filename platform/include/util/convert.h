#pragma once

#include <string>

namespace util::convert {

// Converts A to Z only. Other bytes are unchanged.
std::string ToLower(std::string text);

// Masks a string for logging: returns its first and last character with "***" between them.
std::string ConvertSensitiveMask(const std::string& text);

}  // namespace util::convert
