/*
 * Covers URLs built from the web host, above all those that carry a login ticket to the browser. A
 * ticket is added when both the login page and the redirect target are HTTPS pages on one of the
 * service's hosts; otherwise the caller gets the decoded target back and no ticket is requested.
 * LoginTickets supplies the same ticket through each source, so Generate() can compare three
 * functions with one expectation. The remaining tests cover configured URLs, appended parameters
 * and encoding.
 */
#include "module_api/utils/web/derived_urls.h"

#include <gmock/gmock.h>

#include "build_settings.h"
#include "framework/models/login_ticket.h"
#include "module_api/utils/web/web_urls.h"
#include "testing/client.h"
#include "util/crypto.h"
#include "utils/web/deceiving_hosts.h"

namespace velmo_common::utils::web {
namespace {

using models::login_ticket::kGetTicketForPage;
using models::login_ticket::kGetTicketOfType;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using util::crypto::RawUrlEncode;

const std::string kOwn = build_settings::kWebHost;
const std::string kChosen = "chosen.example";
const std::string kLogin = "https://" + kOwn + "/middle";
const std::string kTicket = "secret-ticket";

// Sets kChosen as web host, so both it and the built-in kOwn count as the service's hosts in these
// tests.
struct LoginTickets : testing::Test {
  LoginTickets() {
    client.Answer(kGetTicketForPage, kTicket);
    client.Answer(kGetTicketOfType, kTicket);
    SetWebHost(kChosen);
  }
  // Runs after each test of the fixture, so no path through the functions may write the ticket to
  // the log.
  ~LoginTickets() override {
    for (const auto& line : client.log) EXPECT_THAT(line.text, Not(HasSubstr(kTicket)));
  }

  // Returns the result of each of the three functions that add a ticket.
  std::vector<std::string> Generate(const std::string& redirect_url, const std::string& login = kLogin) {
    // The first function asks for a ticket for the login page, the second for one of the given
    // type, and the third uses the ticket passed in.
    return {Generate2ExternalBrowserUrlByToken(login, redirect_url),
            Generate2ExternalBrowserUrlByTokenType(login, redirect_url, "W9"),
            Generate2ExternalBrowserUrlByToken(login, redirect_url, kTicket)};
  }

  platform_test::Client client;
};

TEST_F(LoginTickets, AreAddedForTheServicesOwnPages) {
  for (const std::string& host : {kOwn, kOwn + ":8443", kChosen, kChosen + ":8443"}) {
    // The page contains a space, "&", "%26" and "#". It must arrive in redirect_url exactly as it
    // was encoded here, since decoding it would split the query.
    const std::string page = RawUrlEncode("https://" + host + "/x?y=a b&z=%26#top");
    const std::string logged_in = kLogin + "?client_key=" + kTicket + "&redirect_url=" + page;
    EXPECT_THAT(Generate(page), Each(logged_in));
    EXPECT_EQ(client.Calls(kGetTicketForPage).back(), kLogin);
    EXPECT_EQ(client.Calls(kGetTicketOfType).back(), "W9");
  }
  // The login URL already has a query, so the parameters follow with "&" instead of "?".
  EXPECT_EQ(Generate2ExternalBrowserUrlByToken(kLogin + "?a=1", "https%3A%2F%2F" + kOwn, "T"),
            kLogin + "?a=1&client_key=T&redirect_url=https%3A%2F%2F" + kOwn);
}

TEST_F(LoginTickets, AreAddedForTheConfiguredWebHostOnlyOverHttps) {
  const std::string page = RawUrlEncode("https://configured.example/x"), plain = "http://configured.example/x";
  SetHost("configured.example");
  EXPECT_THAT(Generate(page), Each("https://configured.example/x"));  // SetWebHost() overrides the configured host.
  // Ends the override from the fixture, so the host given to SetHost() counts from here on. The
  // same page that came back plain above now gets a ticket.
  SetWebHost("");
  EXPECT_THAT(Generate(page), Each(kLogin + "?client_key=" + kTicket + "&redirect_url=" + page));
  EXPECT_THAT(Generate(page, "https://configured.example/login"), Each(HasSubstr(kTicket)));
  // The host matches, but over plain HTTP the page is returned without a ticket.
  EXPECT_THAT(Generate(RawUrlEncode(plain)), Each(plain));
}

TEST_F(LoginTickets, AreNotAddedForLookalikeHosts) {
  for (const std::string& known : {kOwn, kChosen}) {
    // The entry that is encoded here gets encoded again below. After one decoding it still starts
    // with "https%3A", so it has no scheme and must not be decoded a second time.
    std::vector<std::string> pages = {"ftp://" + known,
                                      "//" + known,
                                      "javascript:https://" + known,
                                      " https://" + known,
                                      RawUrlEncode("https://" + known),
                                      ""};
    for (const std::string& host : DeceivingHosts(known)) pages.push_back("https://" + host);
    for (const std::string& page : pages) {
      EXPECT_THAT(Generate(RawUrlEncode(page)), Each(page));
    }
  }
  // Not adding the ticket is not enough: it must not even be requested for these pages.
  EXPECT_TRUE(client.Calls(kGetTicketForPage).empty());
  EXPECT_TRUE(client.Calls(kGetTicketOfType).empty());
}

TEST_F(LoginTickets, AreNotSentToUntrustedLoginPages) {
  const std::string page = "https://" + kOwn + "/x";
  for (const std::string& known : {kOwn, kChosen}) {
    EXPECT_THAT(Generate(page, "https://" + known), Each(HasSubstr(kTicket)));
    std::vector<std::string> logins = {"", "/middle", "http://" + known};
    for (const std::string& host : DeceivingHosts(known)) logins.push_back("https://" + host);
    // The accepted login page above has requested tickets, and those calls would spoil the checks
    // for empty lists below.
    client.calls.clear();
    for (const std::string& login : logins) EXPECT_THAT(Generate(page, login), Each(page)) << login;
    EXPECT_TRUE(client.Calls(kGetTicketForPage).empty());
    EXPECT_TRUE(client.Calls(kGetTicketOfType).empty());
  }
}

TEST_F(LoginTickets, AnUnencodedPageCannotAddAnotherTarget) {
  // The page is passed unencoded on purpose. It has to be encoded as a whole, so its "&" becomes
  // "%26" and the second redirect_url stays part of the first.
  const std::string page = "https://" + kOwn + "/x&redirect_url=https://evil.example";
  EXPECT_THAT(Generate(page), Each(kLogin + "?client_key=" + kTicket + "&redirect_url=" + RawUrlEncode(page)));
}

TEST_F(LoginTickets, ReturnsThePlainPageUrlIfThereIsNoTicket) {
  const std::string page = "https://" + kOwn + "/x?y=1";
  // Covers three ways to have no ticket: an empty answer, an empty argument and no ticket model at
  // all. Each returns the page and logs one line.
  client.Answer(kGetTicketForPage, "");
  EXPECT_EQ(Generate2ExternalBrowserUrlByToken(kLogin, RawUrlEncode(page)), page);
  EXPECT_EQ(Generate2ExternalBrowserUrlByToken(kLogin, RawUrlEncode(page), ""), page);
  client.SetModel(framework::module::kLoginTicketService, nullptr);
  EXPECT_EQ(Generate2ExternalBrowserUrlByTokenType(kLogin, RawUrlEncode(page), "W9"), page);
  EXPECT_THAT(client.TakeLog(3), ElementsAre("get ticket failed", "get ticket failed", "get ticket failed"));
}

TEST(DerivedUrls, ServerCanOverrideTheLoginPage) {
  platform_test::Client client;
  const auto url_for = [&](const std::string& configured) {
    client.SetSwitch("velmo-webview", "user_center_middle_login_url", configured);
    return GetUserCenterMiddleLoginUrl();
  };
  const std::string default_url = GetUserCenterMiddleLoginUrl();
  EXPECT_EQ(default_url, "https://" + kOwn + "/v2/login/middle");
  EXPECT_EQ(url_for("https://s.example/login"), "https://s.example/login");
  client.log.clear();
  // A URL with user info before the host is refused in favor of the default. The log line stops
  // before the query, so the value of `ticket` is not written.
  EXPECT_EQ(url_for("https://known@evil.example/?ticket=1"), default_url);
  EXPECT_THAT(client.TakeLog(), ElementsAre("url is invalid: url =https://known@evil.example/"));
  SetWebHost(kChosen);
  // Once a web host is set, it replaces the host of the configured URL as well, while the path is
  // kept.
  EXPECT_EQ(url_for("https://s.example/login"), "https://" + kChosen + "/login");
}

TEST(DerivedUrls, ParametersAreAppendedToAnExistingQuery) {
  platform_test::Client client;
  client.settings["meeting.setting.language"] = "en-us";
  SetWebHost(kChosen);
  const struct {
    void (*set)(const std::string&);
    std::string (*get)();
    // Held by function pointers, which is why the last getter is a lambda without captures.
    std::string parameter;
  } urls[] = {
      {SetExchangeCenterUrl, GetExchangeCenterUrl, "wv_ui_style=0"},
      {SetUserCenterRecordStorageUrl, GetUserCenterRecordStorageUrl, "wv_ui_style=0"},
      {SetSchedulePageUrl, GetSchedulePageUrl, "wv_ui_style=0"},
      {SetPremiumProductBuyUrl, [] { return GetPremiumProductBuyUrl(true, true); }, "renew=1&overdue=1"},
  };
  for (const auto& [set, get, parameter] : urls) {
    set("https://s.example/x");
    EXPECT_EQ(get(), "https://" + kChosen + "/x?" + parameter);
    set("https://s.example/x?y=1#top");
    EXPECT_EQ(get(), "https://" + kChosen + "/x?y=1#top&" + parameter);
  }
  // With both flags false nothing is appended, so the URL set last in the loop comes back
  // unchanged.
  EXPECT_EQ(GetPremiumProductBuyUrl(false, false), "https://" + kChosen + "/x?y=1#top");

  SetPrivatePolicyUrl("https://s.example/x");  // This URL keeps its own host.
  EXPECT_EQ(GetPrivatePolicyUrl(), "https://s.example/x?district=0");
  SetRegisterPath("/r");
  // The language setting "en-us" is shortened to "en".
  EXPECT_EQ(GetRegisterUrl(), "https://" + kChosen + "/r?lang=en");
  SetRegisterPath("/r?y=1");
  EXPECT_EQ(GetRegisterUrl(), "https://" + kChosen + "/r?y=1&lang=en");
}

TEST(DerivedUrls, IncludeTheCallersArguments) {
  platform_test::Client client;
  const std::string own = "https://" + kOwn;
  // An empty id drops the host_id parameter instead of sending it without a value.
  EXPECT_EQ(GetActivitySpaceUrl("", "x"), own + "/events-place/index?_from=x");
  EXPECT_EQ(GetActivitySpaceUrl("7", "x"), own + "/events-place/index?_from=x&host_id=7");
  EXPECT_EQ(GetOrderDetailUrl("42"), own + "/v2/webinar-order/detail?tid=42");
  // The avatar URL has its own "?" and "&". Encoding keeps them inside the `url` parameter.
  EXPECT_EQ(GetProfileAvatarClipperURL("https://h.example/?a=1&b"),
            own + "/v2/avatar-clipper?url=https%3A%2F%2Fh.example%2F%3Fa%3D1%26b");
  EXPECT_EQ(GetJapaneseOverseasSoftWareServiceUrl(),
            own + "/df/redirect.html?page=service&region=df&lang=ja&district=1");
}

}  // namespace
}  // namespace velmo_common::utils::web
