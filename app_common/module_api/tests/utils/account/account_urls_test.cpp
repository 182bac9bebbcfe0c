/*
 * Checks where the account pages get their URLs from. Organization, contact and login URLs begin
 * with a default on the built-in web host, or with none, and can be replaced by a configuration
 * object or by their own setter. The login QR code URLs are assembled on request instead, two on
 * the current web host and two on the host used for server requests.
 */
#include <gmock/gmock.h>

#include "build_settings.h"
#include "module_api/utils/account/company_contacts.h"
#include "module_api/utils/account/login.h"
#include "module_api/utils/account/organization.h"
#include "module_api/utils/web/web_urls.h"
#include "testing/client.h"
#include "velmosdk/cgi.h"

namespace velmo_common::utils {
namespace {

using base::json::JsonValue;

struct ConfigurableUrl {
  const char* key;
  // Takes a whole configuration object and picks out the keys of its own area, whereas `set` below
  // replaces this one URL.
  void (*set_all)(const JsonValue&);
  std::string (*get)();
  void (*set)(const std::string&);
  const char* default_path;  // Null if there is no default.
};

TEST(AccountUrls, HaveDefaultsAndAcceptOnlyValidUrlsFromTheirOwnArea) {
  using namespace account;
  namespace contacts = company_contacts;
  // The table pairs each key with its functions, so a getter wired to the wrong key fails under
  // that key's name. The rows share one client, so a URL stored in the wrong place can also show
  // up as a wrong default in a later row.
  const ConfigurableUrl urls[] = {
      {"meeting_corp_register_create_select_url_pc", login::SetWebUrls, login::GetMeetingCorpRegisterCreateSelectUrl,
       login::SetMeetingCorpRegisterCreateSelectUrl, nullptr},
      {"meeting_corp_create_desktop_url", SetWebUrls, GetMeetingCorpCreateUrl, SetMeetingCorpCreateUrl,
       "/v2/organization/register/authed/pc"},
      {"meeting_crop_certify_url", SetWebUrls, GetMeetingCorpCertifyUrl, SetMeetingCorpCertifyUrl, "/"},
      {"meeting_corp_create_with_bind_phone_desktop_url", SetWebUrls, GetMeetingCorpCreateWithBindPhoneUrl,
       SetMeetingCorpCreateWithBindPhoneUrl, "/v2/organization/register/authed/pc?bind_phone=1"},
      {"meeting_corp_create_with_select_desktop_url", SetWebUrls, GetMeetingCorpCreateWithSelectUrl,
       SetMeetingCorpCreateWithSelectUrl, "/v2/organization/register/authed/pc?select=1"},
      {"meeting_crop_supplement_info_url_pc", SetWebUrls, GetMeetingCorpSupplementInfoUrl,
       SetMeetingCorpSupplementInfoUrl, "/v2/organization/supplementary-info/pc"},
      {"corp_manage_url", contacts::SetWebUrls, contacts::GetCorpManageUrl, contacts::SetCorpManageUrl,
       "/user-center/business-address-book"},
      {"corp_manage_inside_url", contacts::SetWebUrls, contacts::GetCorpManageInsideUrl,
       contacts::SetCorpManageInsideUrl, "/v2/organization-management"},
      {"corp_invite_url", contacts::SetWebUrls, contacts::GetCorpInviteUrl, contacts::SetCorpInviteUrl,
       "/v2/organization/invite-member"},
      {"personal_invite_url", contacts::SetWebUrls, contacts::GetPersonalInviteUrl, contacts::SetPersonalInviteUrl,
       "/j/invite"},
  };
  platform_test::Client client;
  for (const auto& url : urls) {
    SCOPED_TRACE(url.key);
    const std::string def =
        url.default_path ? std::string("https://") + build_settings::kWebHost + url.default_path : "";
    // The first object goes to another area on purpose: organization keys to the contacts setter,
    // and contacts and login keys to the organization setter. That valid URL must have no effect
    // there.
    const auto configuration = [&](JsonValue value) { return JsonValue().Set(url.key, value); };

    (url.set_all == SetWebUrls ? contacts::SetWebUrls : SetWebUrls)(configuration("https://a.example/x"));
    // A number and a malformed string are ignored rather than clearing the URL, so the default is
    // still there after three rejected attempts.
    url.set_all(configuration(5));
    url.set_all(configuration("not a URL"));
    EXPECT_EQ(url.get(), def);

    url.set_all(configuration("https://a.example/x"));
    EXPECT_EQ(url.get(), "https://a.example/x");
    // The URL's own setter also wins over a value that came from the configuration.
    url.set("https://b.example/y");
    EXPECT_EQ(url.get(), "https://b.example/y");
  }
}

TEST(AccountUrls, LoginQrCodesAreOnTheWebHostOrTheRequestHost) {
  using velmosdk::utils::cgi::MakeCgiCommonUrlPath;
  platform_test::Client client;
  // Runs once per web host. The first two URLs must follow the host and end in "?", ready for
  // parameters; the other two are expected on the request host both times.
  const auto expect_urls = [](const std::string& web_host) {
    const std::pair<bool (*)(std::string&), std::string> cases[] = {
        {login::GetAuthQrCodeUrl, "https://" + web_host + "/v2/qrcode/auth?"},
        {login::GetMultiQrCodeUrl, "https://" + web_host + "/v2/qrcode-login?"},
        {login::GetParloQrUrl, MakeCgiCommonUrlPath("/v2/auth/parlo-login-qr")},
        {login::GetTeamlyQrUrl, MakeCgiCommonUrlPath("/v2/auth/teamly-out-corp-login-qr")},
    };
    for (const auto& [get, expected] : cases) {
      // The old content must be replaced, not appended to.
      std::string url = "old";
      EXPECT_TRUE(get(url)) << expected;
      EXPECT_EQ(url, expected);
    }
  };
  expect_urls(build_settings::kWebHost);
  web::SetWebHost("w.example");
  // The same getters have already run with the built-in host, so this fails if they keep their
  // first result.
  expect_urls("w.example");
}

}  // namespace
}  // namespace velmo_common::utils
