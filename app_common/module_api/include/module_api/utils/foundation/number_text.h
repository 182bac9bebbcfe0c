#pragma once

#include <cstdint>
#include <string>

namespace velmo_common::utils {

// Decimal texts, filled with '0' up to `width` and never cut; width 0 gives the plain number. The fill stands before a sign.
std::string NumberToString(int value, int width);
std::string FormatIntegerZeroPadded(unsigned int value, int width);
std::string FormatIntegerZeroPadded(int64_t value, int width);
std::string ToPaddedString(bool value, int width);      // of "1" or "0"

// The number at the start of the text, behind blanks; 0 when there is none.
int StringToInt32(const std::string& text);

}  // namespace velmo_common::utils
