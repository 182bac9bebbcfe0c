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

// For numbers from outside: 0 for a text that isn't one as a whole, or is too large. A fraction is cut off; a negative
// number wraps.
unsigned int StringToInt(const std::string& text);
uint64_t StringToUint64(const std::string& text);
bool IsDecimalNumberString(const std::string& text);  // digits, at most one '.', and a '-' only in front

std::string FloatToFixedString(float value, int precision);  // 0: as many digits as it needs, at most six
std::string RemoveInvalidDecimals(std::string number);       // "12.50" gives "12.5", "12.00" gives "12"

}  // namespace velmo_common::utils
