/*
 * Builds and trims the query parameters of web addresses and translates the client's codes for
 * languages and networks into the names used on the web. AddCommonParam() describes the client and
 * device to a page, while WithoutQuery() shortens an address for the log.
 */
#include "module_api/utils/web/url_parameters.h"

#include <map>

#include "module_api/utils/identity/local_account.h"
#include "module_api/utils/system/language.h"
#include "module_api/utils/system/version.h"
#include "util/convert.h"
#include "util/crypto.h"
#include "util/deviceinfo.h"
#include "util/url.h"

namespace velmo_common::utils::web {
namespace {

// Returns whether `url` has a scheme other than http and https, such as "tel:". Returns false for a path.
bool HasOtherScheme(const std::string& url) {
  // The first delimiter decides: "tel:123" stops at the colon and has a scheme, while "/a?t=1:2"
  // stops at the slash and counts as a path.
  const size_t end = url.find_first_of(":/?#");
  if (end == std::string::npos || url[end] != ':') return false;
  const std::string scheme = util::convert::ToLower(url.substr(0, end));
  return scheme != "http" && scheme != "https";
}

}  // namespace

void AddCommonParam(std::string& url) {
  // Extra parameters would corrupt something like a phone number, so such addresses stay
  // unchanged.
  if (HasOtherScheme(url)) return;
  using util::crypto::RawUrlEncode;
  std::string language;
  GetVersionLanguage(language);
  const std::pair<const char*, std::string> parameters[] = {
      {"client_version", RawUrlEncode(meeting_info::GetProductVersion())},
      {"os", RawUrlEncode(util::deviceinfo::GetOSName())},
      {"os_version", RawUrlEncode(util::deviceinfo::GetOSVersion())},
      {"imei", RawUrlEncode(util::deviceinfo::GetUniqueDeviceId())},
      {"app_id", RawUrlEncode(GetSelfAppId())},
      {"app_uid", RawUrlEncode(GetSelfAppUid())},
      {"c_lang", language.empty() ? "zh-cn" : language},
      {"model", RawUrlEncode(util::deviceinfo::GetDeviceModel())},
      {"district", "0"},
  };
  // AppendQueryParams() returns only the piece to add. It is given the address as grown so far, so
  // it can take the parameters already there into account.
  for (const auto& [key, value] : parameters) url += util::url::AppendQueryParams(url, key, value);
}

std::string GetWebLanguage() {
  std::string language;
  GetVersionLanguage(language);
  return ConvertToWebLanguage(language);
}

std::string ConvertToWebLanguage(std::string language) {
  // Allocated once and never deleted, so it stays usable while other objects are destroyed at
  // exit.
  static const auto* names = new std::map<std::string, std::string>{
      {"zh-cn", "zh-CN"}, {"en-us", "en"}, {"zh-tc", "zh-TW"}, {"ja", "ja"}, {"ko", "ko"}, {"ms", "ms"}, {"ru", "ru"}};
  const auto name = names->find(language);
  // "en-us" becomes "en", and a code that is not listed, such as "fr", falls back to "zh-CN".
  return name == names->end() ? "zh-CN" : name->second;
}

// Begins with "?", so it fits only an address that has no query yet.
std::string GetLanguageParam() { return IsEnglishVersion() ? "?lang=en" : ""; }

std::string GetNetworkTypeStrById(int id) {
  static const auto* names = new std::map<int, std::string>{{0, "unknown"}, {100, "wifi"},     {200, "2G"}, {300, "3G"},
                                                            {400, "4G"},    {500, "ethernet"}, {600, "5G"}};
  const auto name = names->find(id);
  // An id that is not listed gives an empty string, unlike 0, which gives "unknown".
  return name == names->end() ? "" : name->second;
}

// Also stops at "%", because the "?" may be percent-encoded.
std::string WithoutQuery(const std::string& url) { return url.substr(0, url.find_first_of("?#%")); }

}  // namespace velmo_common::utils::web
