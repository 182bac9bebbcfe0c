#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"

namespace velmo_common::utils {

// Decimal texts, filled up to `width` with '0' in front, also of a sign, and never cut. Width 0: the plain number.
VELMO_EXPORT std::string NumberToString(int value, int width);
VELMO_EXPORT std::string FormatIntegerZeroPadded(unsigned int value, int width);
VELMO_EXPORT std::string FormatIntegerZeroPadded(int64_t value, int width);
VELMO_EXPORT std::string ToPaddedString(bool value, int width);  // of "1" or "0"

// The number at the start of the text, behind blanks; 0 when there is none.
VELMO_EXPORT int StringToInt32(const std::string& text);

// For numbers from outside: 0 for a text that isn't one as a whole, or is too large. A fraction is cut off; a negative
// number wraps.
VELMO_EXPORT unsigned int StringToInt(const std::string& text);
VELMO_EXPORT uint64_t StringToUint64(const std::string& text);
VELMO_EXPORT bool IsDecimalNumberString(const std::string& text);  // digits, at most one '.', and a '-' only in front

VELMO_EXPORT std::string FloatToFixedString(float value, int precision);  // 0: as many digits as it needs, at most six
VELMO_EXPORT std::string RemoveInvalidDecimals(std::string number);       // "12.50" gives "12.5", "12.00" gives "12"

}  // namespace velmo_common::utils
