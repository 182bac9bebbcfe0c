#pragma once

#include <memory>
#include <string>
#include <vector>

#include "module_api/export.h"

// Looks up the Mandarin readings (pinyin) of Chinese characters, for sorting and searching names. Thread-safe.
namespace velmo_common::utils {

// Replaces each Chinese character with its reading: "中国 a" becomes "zhongguo a". For a character with several
// readings, uses the first if `first_reading` is true, and otherwise the second.
VELMO_EXPORT std::string ConvertChineseToPinyin(const std::string& text, bool first_reading);

struct PinyinEntry {
  // True if the character is in U+4E00 to U+9FA5, even if it has no known reading.
  bool found;

  // The readings, most common first. Never empty: holds one empty string if the character has no known reading.
  std::vector<std::string> candidates;
};

// Returns one entry per UTF-16 code unit of `text`. Never returns null. A non-Chinese character has a single candidate:
// `placeholder` if `use_placeholder` is true, and otherwise the character itself. A character above U+FFFF, such as an
// emoji, has two entries, and the candidate of the second is an empty string. `keep_tone` keeps the tone digit: "lu:4"
// instead of "lu:".
//
// Store the result in a variable before iterating over it. A range-based for loop does not keep the temporary alive.
VELMO_EXPORT std::unique_ptr<std::vector<PinyinEntry>> GetPinyinCandidates(const std::string& text, bool keep_tone,
                                                                           bool use_placeholder,
                                                                           const std::string& placeholder);

// Returns the readings of one character, or an empty vector if it is outside U+4E00 to U+9FA5. Never returns null.
VELMO_EXPORT std::unique_ptr<std::vector<std::string>> GetPinyinOfChar(char16_t unit, bool keep_tone);

}  // namespace velmo_common::utils
