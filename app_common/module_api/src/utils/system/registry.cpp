#include "module_api/utils/system/registry.h"

#include <cstdint>

#include "module_api/utils/foundation/log.h"
#include "module_api/utils/text/wide_text.h"
#include "util/stringhelp.h"
#include "utils/system/executable_path.h"
#include "windows/error.h"

namespace velmo_common::utils::system {
namespace {

using windows::HKEY;

constexpr char16_t kRunPath[] = u"SOFTWARE\\Microsoft\\Windows\\CurrentVersion\\Run";
constexpr char16_t kRunValue[] = u"ruxapp";
constexpr char16_t kProductPath[] = u"SOFTWARE\\Kavrel\\Velmo";
constexpr char16_t kInstallTimeValue[] = u"InstallTime";

uint32_t ByteCount(size_t units) { return static_cast<uint32_t>(units * sizeof(char16_t)); }

void SetRegValueByKey(HKEY root, const char16_t* key_path, const char16_t* value_name, const std::string& value) {
  HKEY key = nullptr;
  int32_t status = windows::RegOpenKeyExW(root, key_path, windows::kKeyAllAccess, &key);
  if (status == windows::ERROR_FILE_NOT_FOUND) {
    status = windows::RegCreateKeyExW(root, key_path, windows::kKeyAllAccess, &key);
    if (status != windows::ERROR_SUCCESS) VELMO_LOG(Trace) << "RegCreateKeyEx creat_status = " << status;
  } else if (status != windows::ERROR_SUCCESS) {
    VELMO_LOG(Trace) << "set_value_status  set_value_status = " << status;
  }
  if (status != windows::ERROR_SUCCESS) return;
  const std::u16string text = Utf8ToUnicode(value);
  windows::RegSetValueExW(key, value_name, windows::kRegSz, text.data(), ByteCount(text.size()));
  windows::RegCloseKey(key);
}

// Reads a string value of any length. Returns an empty string on failure.
std::u16string QueryText(HKEY key, const char16_t* value_name) {
  uint32_t bytes = 0;
  int32_t status = windows::RegQueryValueExW(key, value_name, nullptr, &bytes);  // Queries only the size.
  std::u16string text(bytes / sizeof(char16_t) + 1, u'\0');
  if (bytes > 0) status = windows::RegQueryValueExW(key, value_name, text.data(), &bytes);
  if (status != windows::ERROR_SUCCESS) {
    VELMO_LOG(Trace) << "RegQueryValueEx  query_status = " << status;
    return {};
  }
  return text.c_str();  // Drops the terminating NUL, if the stored value has one.
}

}  // namespace

std::string GetRegValueByKey(HKEY root, const char16_t* key_path, const char16_t* value_name) {
  std::string value;
  HKEY key = nullptr;
  const int32_t status = windows::RegOpenKeyExW(root, key_path, windows::kKeyRead, &key);
  if (status == windows::ERROR_SUCCESS) {
    value = util::stringhelp::UnicodeToUtf8(QueryText(key, value_name));
    windows::RegCloseKey(key);
  } else {
    VELMO_LOG(Trace) << "RegOpenKeyEx  open_status = " << status;
  }
  VELMO_LOG(Trace) << "reg_value  = " << value;
  return value;
}

void GetAutoStartupValue(bool& enabled) {
  enabled = !GetRegValueByKey(windows::kHkeyCurrentUser, kRunPath, kRunValue).empty();
}

void SetAutoStartupValue(bool enable) {
  HKEY key = nullptr;
  if (windows::RegOpenKeyExW(windows::kHkeyCurrentUser, kRunPath, windows::kKeyAllAccess, &key) !=
      windows::ERROR_SUCCESS) {
    return;
  }
  if (enable) {
    // Without quotes, Windows would treat a space in the path as the start of the arguments.
    const std::u16string command = u'"' + GetExecutablePath() + u'"';
    windows::RegSetValueExW(key, kRunValue, windows::kRegSz, command.c_str(), ByteCount(command.size() + 1));
  } else {
    windows::RegDeleteValueW(key, kRunValue);
  }
  windows::RegCloseKey(key);
}

void ResetInstallMark() {
  const std::string time = GetRegValueByKey(windows::kHkeyLocalMachine, kProductPath, kInstallTimeValue);
  SetRegValueByKey(windows::kHkeyCurrentUser, kProductPath, kInstallTimeValue, time);
  VELMO_LOG(Trace) << "reg path = " << util::stringhelp::UnicodeToUtf8(kProductPath);
}

}  // namespace velmo_common::utils::system
