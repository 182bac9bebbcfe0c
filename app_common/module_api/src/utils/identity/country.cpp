/*
 * Keeps the area code and country code used for the current user. The area code comes from the
 * account profile, with a stored setting as fallback. The country code lives in a string shared by
 * the whole process, and SetDefaultCountryCode() also writes it to a setting. Area codes may carry
 * a leading plus, which is removed before they are returned or compared.
 */
#include "module_api/utils/identity/country.h"

#include <utility>

#include "framework/models/account.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/process_singleton.h"
#include "module_api/utils/foundation/setting_item.h"

namespace velmo_common::utils::country {
namespace {

constexpr char kDefaultAreaCode[] = "+86";
constexpr char kHongKongAreaCode[] = "852";
constexpr char kJapanAreaCode[] = "81";

constexpr SettingItem<const char*> kAreaCode{"account.area.code", ""};
constexpr SettingItem<const char*> kCountryCode{"default.country.code", ""};
constexpr SettingItem<const char*> kShowCountryCode{"default.show.country.code", ""};

struct RegisteredCountry {
  // Returned by GetCurrentCountryCodes() until a code that is not empty is set.
  std::string code = "df";
};

std::string& RegisterCountryCode() { return ProcessSingleton<RegisteredCountry>::Get().code; }

// Removes a single plus at the front: "+86" becomes "86", while "86" and an empty string stay as
// they are.
std::string WithoutPlus(const std::string& code) { return !code.empty() && code[0] == '+' ? code.substr(1) : code; }

}  // namespace

std::string GetCurrentAreaCode() {
  const std::string area = ReadModelMap(models::account::kGetProfile).GetString("area");
  VELMO_LOG(Trace) << "GetCountryCodes, find area =" << area;
  return WithoutPlus(area.empty() ? kAreaCode.Get() : area);
}

void initDefaultAreaCode() { kAreaCode.Set(kDefaultAreaCode); }

std::string GetCurrentCountryCodes() { return RegisterCountryCode(); }

void setRegisterCountryCode(std::string code) {
  // An empty code is ignored, so the previous one remains in force.
  if (!code.empty()) RegisterCountryCode() = std::move(code);
}

void SetDefaultCountryCode(const std::string& code) {
  if (code.empty()) {
    VELMO_LOG(Error) << "countryCode is empty";
    return;
  }
  setRegisterCountryCode(code);
  VELMO_LOG(Trace) << "countryCode:" << code;
  kCountryCode.Set(code);
}

void SetDefaultShowCountryCode(const std::string& code) {
  if (code.empty()) {
    VELMO_LOG(Error) << "showCountryCode is empty";
    return;
  }
  // This is the setting that GetCurrentAreaCode() falls back to, so the call also changes that
  // result for a profile without an area.
  kAreaCode.Set(code);
  VELMO_LOG(Trace) << "showCountryCode:" << code;
  kShowCountryCode.Set(code);
}

std::string GetDefaultShowCountryCode() { return kDefaultAreaCode; }

// Accepts both "+852" and "852".
bool IsHkRegion(const std::string& area_code) { return WithoutPlus(area_code) == kHongKongAreaCode; }
bool IsJapanArea() { return WithoutPlus(GetCurrentAreaCode()) == kJapanAreaCode; }

}  // namespace velmo_common::utils::country
