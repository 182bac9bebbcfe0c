#include "module_api/utils/web/domains.h"

#include <algorithm>
#include <set>

#include "base/net.h"
#include "build_settings.h"
#include "module_api/utils/web/url_parameters.h"
#include "module_api/utils/web/web_urls.h"
#include "util/stringhelp.h"

namespace velmo_common::utils::web {
namespace {

// Hosts must match exactly. A third party could control a subdomain, or a host whose name contains one of ours.
const std::set<std::string>& OwnHosts() {
  using namespace build_settings;
  static const auto* hosts = new std::set<std::string>{
      kWebHost,
      kPortalHost,
      std::string("work.") + kPortalHost,
      kPortalHost2,
      std::string("work.") + kPortalHost2,
      kOverseasHost,
      std::string("web.") + kOverseasHost,
  };
  return *hosts;
}

std::string AnyHostIn(const std::string& domain) {
  return "(.*\\." + util::stringhelp::ReplaceAll(domain, ".", "\\.") + ")$";
}

// Returns the host of an http or https URL. Returns an empty string for other URLs and if the host is ambiguous.
std::string HostOf(const std::string& url) {
  const auto parsed = base::net::URL::From(url);
  if (!parsed || !parsed->IsWebAddress()) return "";
  // URL parsers disagree on whether a backslash ends the host. Some read "known\@other" as the host "other".
  return util::stringhelp::StartsWith(parsed->GetPath(), "\\") ? "" : parsed->GetHost();
}

}  // namespace

bool IsVelmoUrl(const std::string& url) {
  const std::string host = HostOf(url);
  return !host.empty() && IsVelmoDomain(host);
}

bool MayGetTicket(const std::string& url) {
  if (IsVelmoUrl(url)) return true;
  const std::string host = HostOf(url);
  return !host.empty() && base::net::URL::From(url)->GetScheme() == "https" &&
         host == HostOf("https://" + GetWebHost());
}

bool IsVelmoDomain(const std::string& host) {
  // Only a port may follow the colon. In "known:text@other", the host is "other".
  const std::string authority = host.substr(0, host.find('/'));
  const size_t end = std::min(authority.find(':'), authority.size());
  return OwnHosts().count(authority.substr(0, end)) &&
         authority.find_first_not_of(":0123456789", end) == std::string::npos;
}

const std::vector<std::string>& GetDefaultSkipSecurityCheckHostList() {
  using namespace build_settings;
  static const auto* hosts = new std::vector<std::string>{AnyHostIn(kCompanyDomain), AnyHostIn(kPortalDomain),
                                                          AnyHostIn(kProductDomain), AnyHostIn(kOverseasDomain)};
  return *hosts;
}

const std::vector<std::string>& GetDefaultThirdAppUrlSchemeList() {
  static const auto* schemes = new std::vector<std::string>{
      "mkikko://", "mkikkoapi://", "parlo://",    "sms://",
      "tel:",      "mailto:",      "teamdesk://", std::string(build_settings::kInternalAppScheme) + "://"};
  return *schemes;
}

std::string PreHandleUrl(std::string url) {
  const std::string language = GetWebLanguage();
  if (language == "zh-CN") return "/sg" + url;
  if (language == "zh-TW") return "/hk" + url;
  return url;
}

std::string ReplaceUrlDomain(const std::string& url) { return url; }

}  // namespace velmo_common::utils::web
