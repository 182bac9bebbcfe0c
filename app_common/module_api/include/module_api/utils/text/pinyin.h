#pragma once

#include <memory>
#include <string>
#include <vector>

#include "module_api/export.h"

// Mandarin readings of Chinese characters, by which names are sorted and searched. Any thread.
namespace velmo_common::utils {

// "中国 a" gives "zhongguo a". Characters with several readings take the first, or else the second one.
VELMO_EXPORT std::string ConvertChineseToPinyin(const std::string& text, bool first_reading);

struct PinyinEntry {
  bool found;                           // the character is one of U+4E00 to U+9FA5, even when no reading of it is known
  std::vector<std::string> candidates;  // the most customary reading first; one "" when none is known
};

// One entry for each UTF-16 unit of the text. Other characters have one candidate: themselves, or the placeholder when
// it is used. Of two units that make one character the second has no candidate. With tones "lu:4", without "lu:".
// Keep the answer in a variable before a range-based for walks through it.
VELMO_EXPORT std::unique_ptr<std::vector<PinyinEntry>> GetPinyinCandidates(const std::string& text, bool keep_tone,
                                                                           bool use_placeholder,
                                                                           const std::string& placeholder);

VELMO_EXPORT std::unique_ptr<std::vector<std::string>> GetPinyinOfChar(char16_t unit,
                                                                       bool keep_tone);  // empty when not found

}  // namespace velmo_common::utils
