#include "module_api/utils/system/language.h"

#include "framework/models/client_language.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/setting_item.h"
#include "module_api/utils/text/wide_text.h"
#include "util/stringhelp.h"
#include "windows/shell.h"

namespace velmo_common::utils {
namespace {

std::string GetChosenLanguage() {
  std::string language;
  GetVersionLanguage(language);
  return language;
}

constexpr uint32_t kBufferSize = 260;

// The installer reads this INI file too.
constexpr char16_t kFile[] = u"\\Kavrel\\Velmo\\Global\\config_info.ini";
constexpr char16_t kSection[] = u"globalization_language";
constexpr char16_t kKey[] = u"language";
constexpr char16_t kDefault[] = u"zh-cn";

// Returns an empty string if the user's application data folder is not available.
std::u16string GetProfilePath() {
  char16_t path[kBufferSize] = {};
  const bool found = windows::SHGetFolderPathW(windows::CSIDL_APPDATA, path) == 0 && windows::PathAppendW(path, kFile);
  return found ? path : u"";
}

}  // namespace

std::string GetCurrentLanguage() {
  return ReadModelAnswer<Variant>(models::client_language::kGetLanguage).GetString("language", "zh-cn");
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

std::string system::GetGloabalizationLanguage() {
  char16_t text[kBufferSize] = {};
  windows::GetPrivateProfileStringW(kSection, kKey, kDefault, text, kBufferSize, GetProfilePath().c_str());
  const std::string language = util::stringhelp::UnicodeToUtf8(text);
  VELMO_LOG(Trace) << "language = " << language;
  return language;
}

void system::SetGloabalizationLanguage(const std::string& language) {
  VELMO_LOG(Trace) << "language = " << language;
  windows::WritePrivateProfileStringW(kSection, kKey, Utf8ToUnicode(language).c_str(), GetProfilePath().c_str());
}

}  // namespace velmo_common::utils
