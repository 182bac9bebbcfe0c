#include "module_api/utils/text/pinyin.h"

#include <iterator>
#include <utility>

#include "module_api/utils/text/wide_text.h"
#include "util/stringhelp.h"
#include "utils/text/surrogates.h"

namespace velmo_common::utils {
namespace {

#include "pinyin_table.h"  // Defines kReadings and kBegins. Generated from pinyin_readings.txt.

constexpr char16_t kFirst = 0x4E00, kLast = 0x9FA5;
static_assert(std::size(kBegins) == kLast - kFirst + 1, "pinyin_readings.txt has one line for each character");

bool IsDigit(char letter) { return letter >= '0' && letter <= '9'; }

}  // namespace

std::string ConvertChineseToPinyin(const std::string& text, bool first_reading) {
  std::string pinyin;
  const auto entries = GetPinyinCandidates(text, /*keep_tone=*/false, /*use_placeholder=*/false, /*placeholder=*/"");
  for (const auto& [found, candidates] : *entries) {
    pinyin += candidates.size() > 1 && !first_reading ? candidates[1] : candidates[0];
  }
  return pinyin;
}

std::unique_ptr<std::vector<PinyinEntry>> GetPinyinCandidates(const std::string& text, bool keep_tone,
                                                              bool use_placeholder, const std::string& placeholder) {
  const std::u16string units = system::Utf8ToUnicode(text);
  auto entries = std::make_unique<std::vector<PinyinEntry>>();
  for (size_t i = 0; i < units.size(); ++i) {
    std::vector<std::string> candidates = std::move(*GetPinyinOfChar(units[i], keep_tone));
    const bool found = !candidates.empty();
    if (IsLowSurrogate(units[i])) {
      candidates.emplace_back();  // The previous entry holds the whole character.
    } else if (!found) {
      const size_t length = IsHighSurrogate(units[i]) ? 2 : 1;
      candidates.push_back(use_placeholder ? placeholder : util::stringhelp::UnicodeToUtf8(units.substr(i, length)));
    }
    entries->push_back({found, std::move(candidates)});
  }
  return entries;
}

std::unique_ptr<std::vector<std::string>> GetPinyinOfChar(char16_t unit, bool keep_tone) {
  auto readings = std::make_unique<std::vector<std::string>>();
  if (unit < kFirst || unit > kLast) return readings;
  readings->emplace_back();
  for (const char* letter = kReadings + kBegins[unit - kFirst]; *letter != '\0'; ++letter) {
    if (*letter == ' ') {
      readings->emplace_back();
    } else if (keep_tone || !IsDigit(*letter)) {
      readings->back() += *letter;
    }
  }
  return readings;
}

}  // namespace velmo_common::utils
