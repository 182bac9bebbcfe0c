#pragma once

#include <string>

// The language of the client's texts. Main looper.
namespace velmo_common::utils {

std::string GetCurrentLanguage();  // "zh-cn" when the client doesn't tell

// ---- What the user has chosen in the settings ----

void GetVersionLanguage(std::string& language);  // "en-us"; when nothing is chosen, `language` stays as it is

bool IsChineseVersion();  // also when nothing is chosen
bool IsTraditionalChineseVersion();
bool IsEnglishVersion();
bool IsJapaneseVersion();
bool IsKoreanVersion();
bool IsMalayuVersion();

bool IsChineseVersion(const std::string& language);  // also of an empty text
bool IsTraditionalChineseVersion(const std::string& language);
bool IsEnglishVersion(const std::string& language);
bool IsJapaneseVersion(const std::string& language);
bool IsKoreanVersion(const std::string& language);
bool IsMalayuVersion(const std::string& language);

// ---- What the client shares with its installer ----

namespace system {
std::string GetGloabalizationLanguage();  // "zh-cn" when none was chosen
void SetGloabalizationLanguage(const std::string& language);
}  // namespace system

}  // namespace velmo_common::utils
