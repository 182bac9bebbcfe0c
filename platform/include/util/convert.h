#pragma once

#include <string>

namespace util::convert {

std::string ToLower(std::string text);                      // A to Z; other bytes stay
std::string ConvertSensitiveMask(const std::string& text);  // for the log: first and last character, "***" between

}  // namespace util::convert
