#include "module_api/utils/text/number_text.h"

#include <algorithm>
#include <iomanip>
#include <sstream>

namespace velmo_common::utils {
namespace {

std::string Pad(std::string text, int width) {
  const int length = static_cast<int>(text.size());
  return width > length ? std::string(width - length, '0') + text : text;
}

template <class T>
T ReadNumber(const std::string& text) {
  T value = 0;
  return IsDecimalNumberString(text) && std::istringstream(text) >> value ? value : 0;
}

}  // namespace

std::string NumberToString(int value, int width) { return Pad(std::to_string(value), width); }
std::string FormatIntegerZeroPadded(unsigned int value, int width) { return Pad(std::to_string(value), width); }
std::string FormatIntegerZeroPadded(int64_t value, int width) { return Pad(std::to_string(value), width); }
std::string ToPaddedString(bool value, int width) { return Pad(std::to_string(value), width); }

int StringToInt32(const std::string& text) {
  int value = 0;
  std::istringstream(text) >> value;
  return value;
}

unsigned int StringToInt(const std::string& text) { return ReadNumber<unsigned int>(text); }
uint64_t StringToUint64(const std::string& text) { return ReadNumber<uint64_t>(text); }

bool IsDecimalNumberString(const std::string& text) {
  const size_t start = text.find('-') == 0 ? 1 : 0;
  return !text.empty() && text.find_first_not_of("0123456789.", start) == std::string::npos &&
         std::count(text.begin(), text.end(), '.') <= 1;
}

std::string FloatToFixedString(float value, int precision) {
  std::ostringstream text;
  if (precision != 0) text << std::fixed << std::setprecision(precision);
  text << value;
  return text.str();
}

std::string RemoveInvalidDecimals(std::string number) {
  if (number.find('.') == std::string::npos) return number;
  const size_t last = number.find_last_not_of('0');
  number.resize(number[last] == '.' ? last : last + 1);
  return number;
}

}  // namespace velmo_common::utils
