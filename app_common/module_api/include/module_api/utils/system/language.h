#pragma once

#include <string>

#include "module_api/export.h"

// Reports which language the client's user interface uses. The language codes are "zh-cn" (Simplified Chinese), "zh-tc"
// (Traditional Chinese), "en-us", "ja", "ko" and "ms". Main thread only.
namespace velmo_common::utils {

// Returns the language reported by the language model, or "zh-cn" if it reports none.
VELMO_EXPORT std::string GetCurrentLanguage();

// ---- The language selected in the settings ----

// Sets `language` to the selected language, which is the setting "meeting.setting.language". Leaves it unchanged if
// none is selected.
VELMO_EXPORT void GetVersionLanguage(std::string& language);

// These test the selected language. If none is selected, it counts as Simplified Chinese.
VELMO_EXPORT bool IsChineseVersion();
VELMO_EXPORT bool IsTraditionalChineseVersion();
VELMO_EXPORT bool IsEnglishVersion();
VELMO_EXPORT bool IsJapaneseVersion();
VELMO_EXPORT bool IsKoreanVersion();
VELMO_EXPORT bool IsMalayuVersion();

// These test the given language code. An empty code counts as Simplified Chinese.
VELMO_EXPORT bool IsChineseVersion(const std::string& language);
VELMO_EXPORT bool IsTraditionalChineseVersion(const std::string& language);
VELMO_EXPORT bool IsEnglishVersion(const std::string& language);
VELMO_EXPORT bool IsJapaneseVersion(const std::string& language);
VELMO_EXPORT bool IsKoreanVersion(const std::string& language);
VELMO_EXPORT bool IsMalayuVersion(const std::string& language);

// ---- The language shared with the installer ----

namespace system {

// Returns "zh-cn" if no language has been saved.
VELMO_EXPORT std::string GetGloabalizationLanguage();

// Does not change the language selected in the settings.
VELMO_EXPORT void SetGloabalizationLanguage(const std::string& language);

}  // namespace system

}  // namespace velmo_common::utils
