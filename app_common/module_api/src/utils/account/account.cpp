#include "module_api/utils/account/account.h"

#include <algorithm>

#include "framework/models/login.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/process_singleton.h"
#include "module_api/utils/foundation/server_switch.h"
#include "utils/account/account_page.h"
#include "utils/text/ascii.h"
#include "velmosdk/environment.h"
#include "windows/error.h"
#include "windows/registry.h"

namespace velmo_common::utils::account {
namespace {

constexpr size_t kLongestSsoDomain = 61;
constexpr char16_t kTeamlyKey[] = u"Software\\Classes\\teamdesk";  // The app registers its URL scheme here.

std::string FormatNumber(const Variant& account, const char* number, bool with_space) {
  const std::string area = account.GetString("area");
  if (area.empty()) return account.GetString(number);
  return (area[0] == '+' ? "" : "+") + area + (with_space ? " " : "") + account.GetString(number);
}

bool IsSsoDomainCharacter(char c) { return IsAsciiLetterOrDigit(c) || c == '-'; }

}  // namespace

std::string FormatPhone(const Variant& account, bool with_space) { return FormatNumber(account, "phone", with_space); }

std::string FormatHiddenPhone(const Variant& account, bool with_space) {
  return FormatNumber(account, "hidden_phone", with_space);
}

bool CheckSSODoaminSuccess(const std::string& domain) {
  return !domain.empty() && domain.size() <= kLongestSsoDomain &&
         std::all_of(domain.begin(), domain.end(), IsSsoDomainCharacter);
}

std::string GenerateSafetyVerifyUrl(const std::string& verify_code, int action_code, const std::string& path,
                                    int business_id) {
  return MakeAccountPageUrl(path, {{"verify_code", verify_code},
                                   {"action_code", std::to_string(action_code)},
                                   {"instance_id", std::to_string(velmosdk::utils::context::GetCurrentInstanceId())},
                                   {"businessId", business_id ? std::to_string(business_id) : ""}});
}

bool GetGrumbloUrl(std::string& url) {
  struct Cached {
    const std::string url = MakeAccountPageUrl("/feedback");
  };
  url = ProcessSingleton<Cached>::Get().url;
  return true;
}

bool IsSupportTeamlyEmail() {
  windows::HKEY key = nullptr;
  const int32_t status = windows::RegOpenKeyExW(windows::kHkeyCurrentUser, kTeamlyKey, windows::kKeyRead, &key);
  VELMO_LOG(Trace) << "[login-module] open reg TLYApiAppTypeSaas: " << status;
  if (status != windows::ERROR_SUCCESS) return false;
  windows::RegCloseKey(key);
  return true;
}

bool IsSupportNature() { return GetUIControlConfigBool("core-switch", "meeting_support_nature_request_switch", true); }

bool IsSupportNatureForNative() {
  return GetUIControlConfigBool("core-switch", "meeting_support_nature_native_switch", false);
}

bool GetIsActivatingAccount() { return ReadModelAnswer<bool>(models::login::kIsActivatingAccount); }
void SetIsActivatingAccount(bool activating) { CallModel(models::login::kSetActivatingAccount, activating); }
bool IsContactsDefaultEnable() { return true; }
bool IsCustomNicknameLocallySavedEnable() { return false; }
bool IsSupportParloBindOptimization() { return true; }

}  // namespace velmo_common::utils::account
