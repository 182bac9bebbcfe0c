#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"

// Converts between numbers and decimal strings.
namespace velmo_common::utils {

// These pad the number with leading zeros to `width` characters, and never truncate it. The zeros go before the sign:
// -5 with width 3 becomes "0-5".
VELMO_EXPORT std::string NumberToString(int value, int width);
VELMO_EXPORT std::string FormatIntegerZeroPadded(unsigned int value, int width);
VELMO_EXPORT std::string FormatIntegerZeroPadded(int64_t value, int width);

// Pads "1" or "0" in the same way.
VELMO_EXPORT std::string ToPaddedString(bool value, int width);

// Parses the number at the start of `text`, after any whitespace. Returns 0 if there is none.
VELMO_EXPORT int StringToInt32(const std::string& text);

// These parse untrusted input. They return 0 if `text` fails IsDecimalNumberString() or the value is too large. A
// fraction is truncated, and a negative number wraps around.
VELMO_EXPORT unsigned int StringToInt(const std::string& text);
VELMO_EXPORT uint64_t StringToUint64(const std::string& text);

// Returns whether `text` is non-empty and has only digits, at most one '.', and an optional leading '-'. "-" and "."
// pass too.
VELMO_EXPORT bool IsDecimalNumberString(const std::string& text);

// Formats `value` with `precision` decimal places. If `precision` is 0, uses up to six significant digits instead.
VELMO_EXPORT std::string FloatToFixedString(float value, int precision);

// Removes trailing zeros from the fraction: "12.50" becomes "12.5", and "12.00" becomes "12".
VELMO_EXPORT std::string RemoveInvalidDecimals(std::string number);

}  // namespace velmo_common::utils
