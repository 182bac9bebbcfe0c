#pragma once

#include <string>

#include "module_api/export.h"

// The language of the client's texts. Main looper.
namespace velmo_common::utils {

VELMO_EXPORT std::string GetCurrentLanguage();  // "zh-cn" when the client doesn't tell

// ---- What the user has chosen in the settings ----

VELMO_EXPORT void GetVersionLanguage(
    std::string& language);  // "en-us"; when nothing is chosen, `language` stays as it is

VELMO_EXPORT bool IsChineseVersion();  // also when nothing is chosen
VELMO_EXPORT bool IsTraditionalChineseVersion();
VELMO_EXPORT bool IsEnglishVersion();
VELMO_EXPORT bool IsJapaneseVersion();
VELMO_EXPORT bool IsKoreanVersion();
VELMO_EXPORT bool IsMalayuVersion();

VELMO_EXPORT bool IsChineseVersion(const std::string& language);  // also of an empty text
VELMO_EXPORT bool IsTraditionalChineseVersion(const std::string& language);
VELMO_EXPORT bool IsEnglishVersion(const std::string& language);
VELMO_EXPORT bool IsJapaneseVersion(const std::string& language);
VELMO_EXPORT bool IsKoreanVersion(const std::string& language);
VELMO_EXPORT bool IsMalayuVersion(const std::string& language);

// ---- What the client shares with its installer ----

namespace system {
VELMO_EXPORT std::string GetGloabalizationLanguage();  // "zh-cn" when none was chosen
VELMO_EXPORT void SetGloabalizationLanguage(const std::string& language);
}  // namespace system

}  // namespace velmo_common::utils
