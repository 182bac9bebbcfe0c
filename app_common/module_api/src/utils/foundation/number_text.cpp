/*
 * Converts numbers to decimal text padded with zeros, and text back to an int.
 */
#include "module_api/utils/foundation/number_text.h"

#include <sstream>

namespace velmo_common::utils {
namespace {

// 7 at width 3 gives "007". Text that already fills the width, such as 1234 here, is returned
// unchanged.
std::string Pad(std::string text, int width) {
  const int missing = width - static_cast<int>(text.size());
  return missing > 0 ? std::string(missing, '0') + text : text;
}

}  // namespace

std::string NumberToString(int value, int width) { return Pad(std::to_string(value), width); }
std::string FormatIntegerZeroPadded(unsigned int value, int width) { return Pad(std::to_string(value), width); }
std::string FormatIntegerZeroPadded(int64_t value, int width) { return Pad(std::to_string(value), width); }
std::string ToPaddedString(bool value, int width) { return Pad(std::to_string(value), width); }

int StringToInt32(const std::string& text) {
  int value = 0;
  // Reads as far as the number goes: "12abc" gives 12, and text without a number gives 0.
  std::istringstream(text) >> value;
  return value;
}

}  // namespace velmo_common::utils
