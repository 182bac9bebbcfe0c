#include "module_api/utils/meeting/language.h"

#include "framework/models/client_language.h"
#include "module_api/utils/foundation/setting_item.h"

namespace velmo_common::utils {
namespace {

std::string GetChosenLanguage() {
  std::string language;
  GetVersionLanguage(language);
  return language;
}

}  // namespace

std::string GetCurrentLanguage() {
  return AskModel<Variant>(models::client_language::kGetLanguage).GetString("language", "zh-cn");
}

void GetVersionLanguage(std::string& language) {
  language = SettingItem<const char*>{"meeting.setting.language", language.c_str()}.Get();
}

bool IsChineseVersion() { return IsChineseVersion(GetChosenLanguage()); }
bool IsTraditionalChineseVersion() { return IsTraditionalChineseVersion(GetChosenLanguage()); }
bool IsEnglishVersion() { return IsEnglishVersion(GetChosenLanguage()); }
bool IsJapaneseVersion() { return IsJapaneseVersion(GetChosenLanguage()); }
bool IsKoreanVersion() { return IsKoreanVersion(GetChosenLanguage()); }
bool IsMalayuVersion() { return IsMalayuVersion(GetChosenLanguage()); }

bool IsChineseVersion(const std::string& language) { return language.empty() || language == "zh-cn"; }
bool IsTraditionalChineseVersion(const std::string& language) { return language == "zh-tc"; }
bool IsEnglishVersion(const std::string& language) { return language == "en-us"; }
bool IsJapaneseVersion(const std::string& language) { return language == "ja"; }
bool IsKoreanVersion(const std::string& language) { return language == "ko"; }
bool IsMalayuVersion(const std::string& language) { return language == "ms"; }

}  // namespace velmo_common::utils
