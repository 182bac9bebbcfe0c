/*
 * Pins down the exact readings and their order for single characters, the entries produced for a
 * string, and the conversion of a whole name. The lookups work on UTF-16 code units while the
 * strings are UTF-8, which explains the cases with emoji and cut characters.
 */
#include "module_api/utils/text/pinyin.h"

#include <gmock/gmock.h>

namespace velmo_common::utils {
namespace {

using testing::ElementsAre;
using Readings = std::vector<std::string>;

// Formats each entry as "found:candidate,candidate," and joins the entries with spaces.
std::string Candidates(const std::string& text, bool keep_tone, bool use_placeholder = false) {
  std::string all;
  const auto entries = GetPinyinCandidates(text, keep_tone, use_placeholder, "?");
  for (const PinyinEntry& entry : *entries) {
    all += (all.empty() ? "" : " ") + std::to_string(entry.found) + ":";
    for (const std::string& candidate : entry.candidates) all += candidate + ",";
  }
  return all;
}

TEST(Pinyin, ListsTheReadingsOfACharacterInOrder) {
  // The tone is a trailing digit and ü is written "u:". A listed character may have one empty
  // reading, as 丆 does, which differs from the empty list of a character that has no entry.
  const std::pair<char16_t, Readings> cases[] = {
      {u'一', {"yi1"}},
      {u'中', {"zhong1", "zhong4"}},
      {u'乐', {"yue4", "le4"}},
      {u'和', {"he2", "he4", "huo2", "huo4", "huo5"}},
      {u'啊', {"a5", "a1", "a2", "a3", "a4"}},
      {u'欸', {"e^1", "e^2", "e^3", "e^4", "ai3", "ai4"}},
      {u'女', {"nu:3"}},
      {u'竓', {"qian1", "fen1", "zhi1", "yi1", "gong1", "sheng1"}},
      {u'龥', {"yue4"}},
      {u'丆', {""}},
      {u'\u9FA6', {}},
      {u'\u3400', {}},
      {u'a', {}},
  };
  for (const auto& [character, readings] : cases)
    EXPECT_EQ(*GetPinyinOfChar(character, true), readings) << int{character};
  EXPECT_THAT(*GetPinyinOfChar(u'女', false), ElementsAre("nu:"));
}

TEST(Pinyin, ReturnsOneEntryPerCodeUnit) {
  EXPECT_EQ(Candidates("", false), "");
  // Dropping tones does not merge readings: zhong1 and zhong4 give zhong twice.
  EXPECT_EQ(Candidates("中a", false), "1:zhong,zhong, 0:a,");
  EXPECT_EQ(Candidates("中é丆", true, true), "1:zhong1,zhong4, 0:?, 1:,");
  // The emoji takes two code units and so gets two entries. The first carries the whole character,
  // the second is empty, and later entries stay aligned with the UTF-16 positions.
  EXPECT_EQ(Candidates("😀中", false), "0:😀, 0:, 1:zhong,zhong,");
  EXPECT_EQ(Candidates("😀", false, true), "0:?, 0:,");
  EXPECT_EQ(Candidates("中\xE4\xB8", false), "1:zhong,zhong, 0:\uFFFD,") << "a name that was cut inside a character";
}

TEST(Pinyin, ConvertsAWholeString) {
  // 乐 lists yue4 before le4. True takes that first reading, while false gives le.
  EXPECT_EQ(ConvertChineseToPinyin("音乐 A1😀", true), "yinyue A1😀");
  EXPECT_EQ(ConvertChineseToPinyin("音乐 A1😀", false), "yinle A1😀");
}

}  // namespace
}  // namespace velmo_common::utils
