/*
 * Builds the URLs of the service's web pages, from complete URLs in the URL store or from stored
 * and fixed paths that are put on a host. Small helpers add the scheme, the host and query
 * parameters, and nearly all the getters are combinations of them. The login URLs are the
 * exception: they check both the target page and the login page before they obtain a ticket, and
 * fall back to the plain target page when a step fails. Nothing is cached here, so changes in the
 * store show up on the next call.
 */
#include "module_api/utils/web/derived_urls.h"

#include "build_settings.h"
#include "framework/models/login_ticket.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/identity/country.h"
#include "module_api/utils/system/language.h"
#include "module_api/utils/web/domains.h"
#include "module_api/utils/web/url_parameters.h"
#include "module_api/utils/web/web_urls.h"
#include "util/crypto.h"
#include "util/stringhelp.h"
#include "util/url.h"
#include "utils/web/main_host.h"
#include "utils/web/web_url_store.h"
#include "velmosdk/cgi.h"

namespace velmo_common::utils::web {
namespace {

using velmosdk::utils::cgi::MakeCgiCommonUrlPath;

// Appends the parameter at the very end of the URL, even after a "#".
std::string WithParameter(const std::string& url, const std::string& key, const std::string& value) {
  // AppendQueryParams sees the whole URL but returns only the addition, which is why the URL is
  // repeated in front.
  return url + util::url::AppendQueryParams(url, key, value);
}

// No slash is inserted, so the path has to bring its own. An empty path gives the bare host.
std::string OnWebHost(const std::string& path) { return "https://" + GetWebHost() + path; }

std::string InUsersLanguage(const std::string& url) {
  return IsEnglishVersion() ? WithParameter(url, "lang", "en") : url;
}

// Returns the URL of a legal page for users in Japan.
std::string JapanesePolicy(const std::string& page) {
  // The path already opens the query with "?page=", so the further parameters can be joined with
  // "&".
  return OnMainHost("/df/redirect.html?page=" + page) + "&region=" + country::GetCurrentCountryCodes() +
         "&lang=ja&district=1";
}

// Builds the login URL. The redirect target is decoded, checked and encoded again, so the login page receives exactly
// the URL that was checked.
template <class GetTicket>
std::string ContactUrl(const std::string& url, const std::string& redirect_url, GetTicket get_ticket) {
  const std::string page = util::crypto::UrlDecode(redirect_url);
  // A page that may not get a ticket is still returned, but decoded and without the detour through
  // the login page.
  if (!MayGetTicket(page)) return page;
  // The login page receives the ticket, and its URL comes from the server or another module, so check it too.
  const std::string login = ReplaceUrlDomain(url);
  if (!util::stringhelp::StartsWith(login, "https://") || !MayGetTicket(login)) {
    VELMO_LOG(Error) << "no login page of the service: " << WithoutQuery(login);
    return page;
  }
  // The ticket is requested only after both checks, so a rejected page or login URL never causes a
  // request.
  const std::string ticket = get_ticket();
  // An empty ticket is how the callers' functions report failure. The user then gets the target
  // page without being logged in.
  if (ticket.empty()) {
    VELMO_LOG(Warning) << "get ticket failed";
    return page;
  }
  VELMO_LOG(Trace) << "contact_url is " << WithoutQuery(login);
  // The target is encoded so that its own separators stay inside the parameter value: "a?b=1&c=2"
  // becomes "a%3Fb%3D1%26c%3D2". Otherwise "c" would be read as a parameter of the login page.
  return WithParameter(WithParameter(login, "client_key", ticket), "redirect_url", util::crypto::RawUrlEncode(page));
}

}  // namespace

std::string Generate2ExternalBrowserUrlByToken(const std::string& url, const std::string& redirect_url) {
  return ContactUrl(url, redirect_url, [&] {
    // The ticket is requested for the login page, not for the redirect target. The empty default
    // leads to the fallback in ContactUrl if the model gives no answer.
    return AskModel<std::string>(models::login_ticket::kGetTicketForPage, "", ReplaceUrlDomain(url));
  });
}

std::string Generate2ExternalBrowserUrlByTokenType(const std::string& url, const std::string& redirect_url,
                                                   const std::string& ticket_type) {
  return ContactUrl(url, redirect_url,
                    [&] { return AskModel<std::string>(models::login_ticket::kGetTicketOfType, "", ticket_type); });
}

std::string Generate2ExternalBrowserUrlByToken(const std::string& url, const std::string& redirect_url,
                                               const std::string& ticket) {
  // The caller brings the ticket, so no model is asked; the same checks and the same fallback for
  // an empty ticket apply.
  return ContactUrl(url, redirect_url, [&] { return ticket; });
}

std::string GetUserCenterMiddleLoginUrl() {
  const std::string stored = GetUrl(WebUrl::kUserCenterMiddleLogin);
  // The server configuration has priority, and the stored URL is the default when it has no entry.
  const std::string url = GetUIControlConfigString("velmo-webview", "user_center_middle_login_url", stored);
  if (!IsUrlValidInternal(url)) {
    VELMO_LOG(Error) << "url is invalid: url =" << WithoutQuery(url);
    // An invalid configured URL is dropped in favor of the stored one, which is not tested again.
    return ReviseWebUrl(stored);
  }
  VELMO_LOG(Trace) << "user_center_middle_login_url: " << WithoutQuery(url);
  return ReviseWebUrl(url);
}

std::string GetRegisterUrl() { return InUsersLanguage(OnWebHost(GetUrl(WebUrl::kRegisterPath))); }
std::string GetResetPasswordUrl() { return InUsersLanguage(OnWebHost(GetUrl(WebUrl::kResetPasswordPath))); }
// Uses a fixed path, while the two URLs above take theirs from the store.
std::string GetResetPasswordByEmailUrl() { return InUsersLanguage(OnWebHost("/reset-password-by-email.html")); }
std::string GetProfileAvatarClipperURL(std::string url) {
  // The image URL becomes a parameter value, so it is encoded to keep its own query apart from
  // that of the clipper page.
  return WithParameter(GetUrl(WebUrl::kProfileAvatarClipper), "url", util::crypto::RawUrlEncode(url));
}
std::string GetPrivateTeamlyQrUrl() { return MakeCgiCommonUrlPath(build_settings::kTeamlyQrPath); }

std::string GetPremiumProductBuyUrl(bool renew, bool overdue) {
  std::string url = GetUrl(WebUrl::kPremiumProductBuy);
  if (renew) url = WithParameter(url, "renew", "1");
  // Works on the result of the line above, so the separator fits whether or not "renew" was added.
  // With both flags false the stored URL is returned unchanged.
  if (overdue) url = WithParameter(url, "overdue", "1");
  return url;
}
std::string GetExchangeCenterUrl() { return WithParameter(GetUrl(WebUrl::kExchangeCenter), "wv_ui_style", "0"); }
std::string GetOrderListUrl() { return OnWebHost("/v2/webinar-order/list"); }
std::string GetOrderDetailUrl(const std::string& tid) { return OnWebHost("/v2/webinar-order/detail?tid=" + tid); }

std::string GetSchedulePageUrl() { return WithParameter(GetUrl(WebUrl::kSchedulePage), "wv_ui_style", "0"); }
std::string GetWebinarQueryGuestUrl() {
  return ReviseWebUrl(OnMainHost("/velmo-tapi/velmo/manage_service/webinar/v1/query_webinar_guest_list"));
}
std::string GetActivitySpaceUrl(const std::string& host_id, const std::string& from) {
  // The "_from" parameter always opens the query, so this part can start with "&". An empty id
  // leaves the parameter out entirely instead of sending it without a value.
  const std::string host = host_id.empty() ? "" : "&host_id=" + host_id;
  return OnWebHost("/events-place/index?_from=" + from + host);
}
std::string GetUserCenterRecordStorageUrl() {
  return WithParameter(GetUrl(WebUrl::kUserCenterRecordStorage), "wv_ui_style", "0");
}

std::string GetPrivatePolicyUrl() { return WithParameter(GetUrl(WebUrl::kPrivatePolicy), "district", "0"); }
std::string GetSoftWareServiceUrl() { return WithParameter(GetUrl(WebUrl::kSoftwareService), "district", "0"); }
std::string GetPrivacyPersonalInfoCollectionUrl() {
  return std::string("https://") + build_settings::kPrivacyHost + "/personal-information-collection";
}
std::string GetJapaneseOverseasPrivatePolicyUrl() { return JapanesePolicy("privacy"); }
std::string GetJapaneseOverseasSoftWareServiceUrl() { return JapanesePolicy("service"); }

std::string GetOfficalWebSiteUrl() { return OnWebHost(""); }
// Gives the same URL as GetOfficalWebSiteUrl, the web host without a path.
std::string GetRoomoraCastCodeToQrCodeUrl() { return OnWebHost(""); }
// The store holds only a path here, so the value cannot be used as a URL by itself.
std::string GetToolboxChildUrl() { return MakeCgiCommonUrlPath(GetUrl(WebUrl::kToolboxChildPath)); }
std::string GetWebDocUserInfoUrl() { return MakeCgiCommonUrlPath(GetUrl(WebUrl::kWebDocUserInfoPath)); }

}  // namespace velmo_common::utils::web

namespace velmo_common::utils::activity {

std::string GetActivityEditUrl(const std::string& path) {
  // Without a leading slash, a path from the server could extend the host name.
  const bool needs_slash = !path.empty() && path.front() != '/';
  // "edit" becomes "/edit", while "/edit" stays as it is. An empty path gets no slash and leads to
  // the bare web host.
  return web::ReviseWebUrl(web::OnWebHost(needs_slash ? "/" + path : path));
}

}  // namespace velmo_common::utils::activity
