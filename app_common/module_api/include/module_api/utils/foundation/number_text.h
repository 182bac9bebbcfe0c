#pragma once

#include <cstdint>
#include <string>

namespace velmo_common::utils {

// Decimal texts, filled up to `width` with '0' in front, also of a sign, and never cut. Width 0: the plain number.
std::string NumberToString(int value, int width);
std::string FormatIntegerZeroPadded(unsigned int value, int width);
std::string FormatIntegerZeroPadded(int64_t value, int width);
std::string ToPaddedString(bool value, int width);  // of "1" or "0"

// The number at the start of the text, behind blanks; 0 when there is none.
int StringToInt32(const std::string& text);

}  // namespace velmo_common::utils
