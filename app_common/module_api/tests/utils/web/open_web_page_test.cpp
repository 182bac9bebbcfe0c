/*
 * Follows a URL through OpenWebPage() to one of two ends: a Navigator call that shows it inside
 * the app, or a "system::Open" call that hands it to the browser. The choice depends on the
 * caller's flag, which parameters in the URL can override, and the navigation options select the
 * Navigator method. On the way the URL may be escaped and get a language, a scheme or a login
 * ticket. The client records each call and log line, so tests clear these before an action and
 * then look at the last entry.
 */
#include "module_api/utils/web/open_web_page.h"

#include <gmock/gmock.h>

#include "build_settings.h"
#include "framework/models/login_ticket.h"
#include "framework/navigator.h"
#include "module_api/utils/web/navigation_style.h"
#include "module_api/utils/web/web_ticket.h"
#include "testing/client.h"
#include "utils/web/deceiving_hosts.h"
#include "velmosdk/environment.h"

namespace velmo {
namespace {

using framework::PageStack;
using models::login_ticket::kGetTicketForPage;
using testing::HasSubstr;
using velmo_common::utils::web::DeceivingHosts;

const std::string kOwn = std::string("https://") + velmo_common::build_settings::kWebHost;

struct WebPage : testing::Test {
  WebPage() {
    // The language contains a space to show that it is escaped: it appears as "a%20b" in the page
    // URL.
    client.Answer(velmosdk::utils::settings::default_settings, velmosdk::utils::settings::DefaultSettings{"a b"});
    client.Answer(kGetTicketForPage, "secret-ticket");
  }

  // Opens `url` and returns the URL that was passed to the system, or an empty string if there was none.
  std::string InBrowser(const std::string& url, bool inside = false) {
    // Without this, Last() could find a call made by an earlier URL.
    client.calls.clear();
    OpenWebPage(url, context, inside);
    return client.Last("system::Open").GetString("address");
  }
  // Tells the two places apart by the missing system call, so it suits URLs that are known to open
  // somewhere.
  bool OpensInside(const std::string& url, bool inside) { return InBrowser(url, inside).empty(); }

  platform_test::Client client;
  // The 17 comes back as "router_context" when the router opens the page.
  std::shared_ptr<const framework::Context> context = std::make_shared<framework::Context>(framework::Context{{17, 0}});
};

TEST_F(WebPage, UrlParametersOverrideWhereThePageOpens) {
  enum Place { kInside, kBrowser, kAsAsked };
  // A number such as 1.9 is cut to 1, while "1x" is ignored. The query is decoded before it is
  // read, so "%26" separates parameters and "%32" is a 2. A vel_wv_setting of 1, 2 or 4 takes
  // precedence over wv_navigate_style, but 0 leaves the decision to it.
  const std::pair<std::string, Place> cases[] = {
      {"", kAsAsked},
      {"wv_navigate_style=0", kAsAsked},
      {"wv_navigate_style=1", kBrowser},
      {"wv_navigate_style=2", kAsAsked},
      {"wv_navigate_style=3", kInside},
      {"wv_navigate_style=1.9", kBrowser},
      {"wv_navigate_style=1x", kAsAsked},
      {"wv_navigate_style=", kAsAsked},
      {"a=b%26wv_navigate_style%3D3", kInside},
      {"wv_navigate_style=1&vel_wv_setting=1", kInside},
      {"wv_navigate_style=3&vel_wv_setting=%32", kBrowser},
      {"wv_navigate_style=1&vel_wv_setting=4", kInside},
      {"wv_navigate_style=1&vel_wv_setting=0", kBrowser},
  };
  for (const auto& [query, place] : cases) {
    for (const bool asked : {false, true}) {
      // Each query runs with both values of the flag, since a single run could not tell an
      // override from a result that merely agrees with the caller.
      EXPECT_EQ(OpensInside("https://h.example/?" + query, asked), place == kAsAsked ? asked : place == kInside)
          << query;
    }
  }
}

TEST_F(WebPage, ReceivesTheParametersAndTheLanguage) {
  client.SetClock(5, 7);
  const Variant parameters = VariantMap{{"width", 3}, {"url", "old"}};
  // The opened URL replaces "old", and app_lang goes before the "#", where it is still part of the
  // query. The 7 is the second value given to SetClock().
  const Variant expected = VariantMap{{"width", 3},
                                      {"use_inner_webview", true},
                                      {"add_new_task_flag", true},
                                      {"click_web_from_start", 7},
                                      {"is_use_standard_interface", true},
                                      {"url", kOwn + "/x?app_lang=a%20b#top"}};
  NavigateParams options;
  options.add_new_task_flag = true;
  auto result = OpenWebPage(kOwn + "/x#top", context, true, &parameters, std::move(options));
  EXPECT_EQ(client.Last("Navigator::Push")["parameters"], expected);

  framework::module::Navigator::Of(context, PageStack::kWindow).Pop("done");
  Variant page_result;
  // The handler is delivered through the main looper, so `page_result` stays unset until
  // client.Run() processes it.
  result.OnValue(base::threading::LooperThread::MainLooper(), [&](const Variant& value) { page_result = value; });
  client.Run();
  EXPECT_EQ(page_result, "done");

  // With an empty URL, the one in the parameters is kept. The page on another host further below
  // gets no app_lang.
  OpenWebPage("", context, true, &parameters);
  EXPECT_EQ(client.Last("Navigator::Push")["parameters"]["url"], "old");
  OpenWebPage("https://h.example/x", context, true);
  EXPECT_EQ(client.Last("Navigator::Push")["parameters"]["url"], "https://h.example/x");
}

TEST_F(WebPage, UsesTheRequestedOpenAndCloseMethods) {
  // The same number is used for opening and closing. An instance id switches to a method that
  // takes one: 0 pushes normally without an id but calls PushWithInstanceId for "i". For -1
  // nothing is called, and 6 opens a page but closes none.
  const struct {
    int method;
    std::string instance, opened, closed;
  } cases[] = {
      {0, "", "Push", "PopOther"},
      {1, "", "Push", "PopOtherWithInstanceId"},
      {2, "", "PushWithInstanceId", "Pop"},
      {3, "", "PushModal", "PopAll"},
      {4, "", "PushModalWithInstanceId", "PopUntil"},
      {5, "", "PushWithClosingOthers", "Navigate"},
      {6, "", "Navigate", ""},
      {-1, "", "", ""},
      {0, "i", "PushWithInstanceId", "PopOtherWithInstanceId"},
      {5, "i", "PushModalWithInstanceId", "PopOtherWithInstanceId"},
  };
  for (const auto& [method, instance, opened, closed] : cases) {
    NavigateParams options;
    options.page_stack = PageStack::kHome;
    options.open_method = options.close_method = method;
    options.scheme = "velmo://page/a";
    options.navigation_scheme = "velmo://page/b";
    options.instance_id = instance;

    client.calls.clear();
    // Passes a copy, because the options are needed again for closing.
    const auto result = OpenWebPage("https://h.example/", context, true, nullptr, NavigateParams(options));
    ASSERT_EQ(client.calls.size(), opened.empty() ? 0 : 1) << method;
    // The result is usable if the page was pushed. Method 6 navigates and gives none, and neither
    // does 5 without an id; with an id, 5 becomes a modal push and does.
    EXPECT_EQ(result.IsValid(), !opened.empty() && method != 6 && (method != 5 || !instance.empty())) << method;
    if (!opened.empty()) {
      const Variant arguments = client.Last("Navigator::" + opened);
      EXPECT_EQ(arguments["page"], "velmo://page/a") << method;
      // The default equals the expected value, so a Navigator call that has no such argument
      // passes as well. The same holds for the other lookups with a default.
      EXPECT_EQ(arguments.GetInt32("stack", 2), 2);
      EXPECT_EQ(arguments.GetString("instance_id"), instance);
      EXPECT_EQ(arguments.GetString("parent_page", "velmo://page/b"), "velmo://page/b");
    }

    client.calls.clear();
    CloseWebPage(context, std::move(options));
    ASSERT_EQ(client.calls.size(), closed.empty() ? 0 : 1) << method;
    if (!closed.empty()) {
      const Variant arguments = client.Last("Navigator::" + closed);
      EXPECT_EQ(arguments.GetString("page", "velmo://page/a"), "velmo://page/a") << method;
      EXPECT_EQ(arguments.GetInt32("stack", 1), 1);
      EXPECT_EQ(arguments.GetString("instance_id"), instance);
    }
  }
}

TEST_F(WebPage, PassesTheContextAndOptionsToTheRouter) {
  NavigateParams options;
  options.open_method = NavigateParams::kOpenByRouter;
  options.close_method = NavigateParams::kCloseByRouter;
  const Variant parameters = VariantMap{{"router_method", "m"}};
  OpenWebPage("https://h.example/", context, true, &parameters, NavigateParams(options));
  Variant routed = client.Last("Navigator::Navigate");
  // The router gets no page of its own. What it needs, including the scheme to open, travels in
  // the parameters.
  EXPECT_EQ(routed["page"], "");
  EXPECT_EQ(routed["parameters"]["router_param"]["url"], "https://h.example/");
  // Checked on its own above, then removed so that the rest can be compared as one map.
  routed["parameters"].Remove("router_param");
  const Variant expected = VariantMap{{"router_scheme", "velmo://page/webview"},
                                      {"router_navigation_scheme", "navgitaion_none"},
                                      {"router_action_flag", 1},
                                      {"router_context", 17},
                                      {"router_method", "m"}};
  EXPECT_EQ(routed["parameters"], expected);

  CloseWebPage(context, std::move(options));
  // The method name came from the parameters of the opening call, and closing passes none.
  EXPECT_FALSE(client.Last("Navigator::Navigate")["parameters"].Has("router_method"));
}

TEST_F(WebPage, OnlyWebUrlsAndKnownAppSchemesOpenExternally) {
  const std::pair<std::string, std::string> opened[] = {
      {"http://h.example/a b?{c}", "http://h.example/a%20b?%7Bc%7D"},
      {"HTTPS://h.example/a b", "HTTPS://h.example/a%20b"},
      {"https://h.example/\"\t--flag", "https://h.example/%22%09--flag"},
      {"https://user@h.example/", "https://user@h.example/"},
      {"mailto:a b@h.example", "mailto:a%20b@h.example"},
      {"teamdesk://x\" --flag", "teamdesk://x%22%20--flag"},
      {"tel:123", "tel:123"},
      {"teamdesk://x", "teamdesk://x"},
      {"www.h.example/a b?{c}", "http://www.h.example/a%20b?%7Bc%7D"},
      {"WWW.h.example", "http://WWW.h.example"},
      {"ms-settings:privacy-webcam", "ms-settings:privacy-webcam"},
  };
  for (const auto& [url, expected_url] : opened) EXPECT_EQ(InBrowser(url), expected_url);

  // Near misses are refused too: "https:a.exe" lacks the slashes, a leading space hides the
  // scheme, and of the ms-settings pages the webcam one above is accepted but the network one is
  // not.
  for (const std::string url :
       {"file:///etc/passwd", "C:\\Windows\\a.exe", "\\\\h.example\\a.exe", "javascript:x", "http", "https:a.exe",
        " https://h.example", "ms-settings:", "ms-settings:network", "httpx://h.example", "-x", "a.exe", "www"}) {
    // Makes sure that the line checked below was logged for this URL.
    client.log.clear();
    EXPECT_EQ(InBrowser(url), "") << url;
    EXPECT_EQ(client.log.back().level, 1) << url;
  }
}

TEST_F(WebPage, BrowserGetsATicketOnlyForTheServicesPages) {
  const std::string own = InBrowser(kOwn + "/x y?vel_wv_setting=3");
  EXPECT_EQ(own, kOwn + "/v2/login/middle?client_key=secret-ticket&redirect_url=https%3A%2F%2F" + kOwn.substr(8) +
                     "%2Fx%2520y%3Fvel_wv_setting%3D3%26app_lang%3Da%2520b");
  // The same host gets no ticket with a setting of 2, so the host alone does not decide.
  EXPECT_THAT(InBrowser(kOwn + "/?vel_wv_setting=2"), Not(HasSubstr("secret-ticket")));

  for (const std::string& host : DeceivingHosts(kOwn.substr(8))) {
    client.calls.clear();
    EXPECT_THAT(InBrowser("https://" + host + "/?vel_wv_setting=3"), Not(HasSubstr("secret-ticket"))) << host;
    EXPECT_TRUE(client.Calls(kGetTicketForPage).empty()) << host;
  }
  for (const auto& line : client.log) EXPECT_THAT(line.text, Not(HasSubstr("secret-ticket")));
}

TEST_F(WebPage, OpensNothingWithoutAUrlOrContext) {
  EXPECT_EQ(InBrowser(""), "");
  EXPECT_EQ(client.log.back().text, "navigate_url is empty");
  const auto result = OpenWebPage("https://h.example", nullptr, true);
  // Without a context nothing opens, so the returned future has no value and stays pending.
  EXPECT_EQ(result.State(), base::future::FutureState::kPending);
  EXPECT_EQ(client.log.back().text, "context is nullptr.");
  CloseWebPage(nullptr, {});
  // InBrowser() cleared the calls at the start, so this covers the opening and the closing attempt
  // without a context.
  EXPECT_TRUE(client.calls.empty());
}

TEST(WebTicketType, IsReadOnlyFromTheServicesHttpsUrls) {
  platform_test::Client client;
  for (const std::string type : {"W9", "W10", "W14", "NULL", ""}) {
    EXPECT_EQ(ParseWebTicketTypeFromUrl(kOwn + "/?web_ticket_type=" + type), type);
  }
  // An empty result is also what a refused type gives, so the empty log shows that these five were
  // accepted.
  EXPECT_TRUE(client.log.empty());
  EXPECT_EQ(ParseWebTicketTypeFromUrl(kOwn + "/?web_ticket_type=W11"), "");
  EXPECT_EQ(client.log.back().text, "invalid web ticket type");
  // The type is valid and the host matches, but plain HTTP is enough to ignore it.
  EXPECT_EQ(ParseWebTicketTypeFromUrl("http://" + kOwn.substr(8) + "/?web_ticket_type=W9"), "");
  for (const std::string& host : DeceivingHosts(kOwn.substr(8))) {
    EXPECT_EQ(ParseWebTicketTypeFromUrl("https://" + host + "/?web_ticket_type=W9"), "") << host;
  }
}

}  // namespace
}  // namespace velmo
