#include "module_api/utils/foundation/number_text.h"

#include <iomanip>
#include <sstream>

namespace velmo_common::utils {
namespace {

template <class T>
std::string Pad(T value, int width) {
  std::ostringstream text;
  text << std::setfill('0') << std::setw(width) << value;
  return text.str();
}

}  // namespace

std::string NumberToString(int value, int width) { return Pad(value, width); }
std::string FormatIntegerZeroPadded(unsigned int value, int width) { return Pad(value, width); }
std::string FormatIntegerZeroPadded(int64_t value, int width) { return Pad(value, width); }
std::string ToPaddedString(bool value, int width) { return Pad(value, width); }

int StringToInt32(const std::string& text) {
  int value = 0;
  std::istringstream(text) >> value;
  return value;
}

}  // namespace velmo_common::utils
