/*
 * Reads and writes a single language setting in an INI file under the user's application data
 * folder. Both functions build the path anew through GetProfilePath() and convert between the
 * UTF-16 of the Windows calls and the UTF-8 of the callers. A missing entry reads as "zh-cn".
 */
#include "module_api/utils/foundation/language.h"

#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/wide_text.h"
#include "util/stringhelp.h"
#include "windows/shell.h"

namespace velmo_common::utils::system {
namespace {

constexpr uint32_t kRoom = 260;
constexpr char16_t kFile[] = u"\\Kavrel\\Velmo\\Global\\config_info.ini";
constexpr char16_t kSection[] = u"globalization_language";
constexpr char16_t kKey[] = u"language";
constexpr char16_t kDefault[] = u"zh-cn";

std::u16string GetProfilePath() {  // empty when the user has no folder for it
  char16_t path[kRoom] = {};
  // PathAppendW() extends `path` in place, so it may run only after the folder lookup has filled
  // it, which a result of 0 (S_OK) confirms.
  const bool found = windows::SHGetFolderPathW(windows::CSIDL_APPDATA, path) == 0 && windows::PathAppendW(path, kFile);
  return found ? path : u"";
}

}  // namespace

std::string GetGloabalizationLanguage() {
  char16_t text[kRoom] = {};
  windows::GetPrivateProfileStringW(kSection, kKey, kDefault, text, kRoom, GetProfilePath().c_str());
  const std::string language = util::stringhelp::UnicodeToUtf8(text);
  VELMO_LOG(Trace) << "language = " << language;
  return language;
}

void SetGloabalizationLanguage(const std::string& language) {
  VELMO_LOG(Trace) << "language = " << language;
  windows::WritePrivateProfileStringW(kSection, kKey, Utf8ToUnicode(language).c_str(), GetProfilePath().c_str());
}

}  // namespace velmo_common::utils::system
