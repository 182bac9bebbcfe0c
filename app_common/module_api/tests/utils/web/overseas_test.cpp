/*
 * Runs the overseas address getters, the agreement page opener, the network detection trigger and
 * the registration alert against a simulated client. Each test creates the platform_test::Client
 * first and feeds it answers, settings, server configuration or a clock. The functions under test
 * then run, and the assertions read what the client recorded: calls, events, alerts, log lines and
 * changed settings. Recordings pile up within a test, so helpers that judge a single step clear
 * client.calls before it.
 */
#include "module_api/utils/web/overseas.h"

#include <gmock/gmock.h>

#include "build_settings.h"
#include "framework/models/overseas_account.h"
#include "framework/navigator.h"
#include "module_api/utils/web/lawful_agreement.h"
#include "module_api/utils/web/network_detection.h"
#include "module_api/utils/web/register_guide.h"
#include "testing/client.h"
#include "util/networkinfo.h"
#include "velmosdk/environment.h"
#include "velmosdk/services.h"

namespace velmo_common::utils::overseas {
namespace {

using models::overseas_account::Call;
using platform_test::Event;
using testing::ElementsAre;

// Each row ties one model call to the getter that must use it. A getter wired to another call
// would leave client.Calls(function) without its two entries.
TEST(Overseas, UrlsComeFromTheAccountModel) {
  platform_test::Client client;
  const std::pair<Call, std::string (*)(const Variant*)> pages[] = {
      {Call::kGetWebSsoAgreementUrl, GetOverseasWebSSOLawfulAgreementUrl},
      {Call::kGetPcRegisterAgreementUrl, GetPCOverseasWebRegisterAgreementUrl},
      {Call::kGetGuestAgreementUrl, GetOverseasGuestLawfulAgreementUrl},
      {Call::kGetGoogleLoginUrl, GetGoogleLoginWebUrl},
      {Call::kGetWebRegisterAgreementUrl, GetOverseasWebRegisterAgreementUrl},
      {Call::kGetLoginAgreementUrl, GetOverseasLoginLawfulAgreementUrl},
      {Call::kGetAppleLoginUrl, GetAppleLoginWebUrl},
  };
  const Variant parameters = VariantMap{{"a", 1}};
  for (const auto& [function, get] : pages) {
    // Before the client has an answer for the call, the getter gives an empty string, and it
    // accepts null parameters.
    EXPECT_EQ(get(nullptr), "");
    client.Answer(function, "https://h.example/?state=secret");
    EXPECT_EQ(get(&parameters), "https://h.example/?state=secret");
    // The first call had no parameters and is recorded as a null Variant; the second shows that
    // the map reaches the model unchanged.
    EXPECT_THAT(client.Calls(function), ElementsAre(Variant(), parameters));
  }
  // The answered addresses carry a state value in their query, and no log line may repeat it.
  for (const auto& line : client.log) EXPECT_EQ(line.text.find("secret"), std::string::npos);
}

TEST(Overseas, TestEnvironmentChangesTheHostExceptForDialInNumbers) {
  platform_test::Client client;
  client.settings["meeting.setting.language"] = "en-us";
  const std::string release = std::string("https://") + build_settings::kOverseasHost;
  EXPECT_EQ(GetOverseasWebUrl(), release);
  // The environment is asked for on each call: the same getter changes its host in the middle of
  // the test.
  client.Answer(velmosdk::utils::version_util::IsTestEnv, true);
  EXPECT_EQ(GetOverseasWebUrl(), std::string("https://") + build_settings::kOverseasTestHost);
  // Null parameters still give a complete address with region=df. The language en-us becomes
  // lang=en, and the release host stays although the test environment is now on.
  EXPECT_EQ(GetPstnListWebUrl(nullptr), release + "/mobile/redirect?page=pstn&lang=en&region=df");
}

TEST(LawfulAgreement, OpensWhereTheServerConfiguresIt) {
  platform_test::Client client;
  const auto context = framework::module::Navigator::application_context();
  // Joins the pushed page, its url parameter and the address given to the system browser. The
  // parts that did not happen are empty, so a plain url means the browser and a page address in
  // front means the inner page.
  const auto open = [&](const std::string& type, const std::string& url) {
    client.calls.clear();
    Variant parameters = VariantMap{{"url", url}};
    LawfulPCNavigate(context, framework::PageStack::kGuide, type, &parameters);
    const Variant pushed = client.Last("Navigator::Push");
    const std::string page = pushed["page"].AsStr() + pushed["parameters"]["url"].AsStr();
    return page + client.Last("system::Open").GetString("address");
  };
  const std::string url = "https://h.example/a";
  EXPECT_EQ(open("inside", url), url);  // Nothing is configured yet.
  // Configuration that cannot be parsed counts as none, so the system browser is used.
  client.SetConfiguration("pc_inner_browser", "{");
  EXPECT_EQ(open("inside", url), url);

  // Only the number 1 selects the inner page. The number 2 and the text "1" do not, and an empty
  // type stays in the browser even though the empty key is set to 1.
  client.SetConfiguration("pc_inner_browser", R"({"inside": 1, "two": 2, "text": "1", "": 1})");
  for (const std::string type : {"two", "text", "other", ""}) EXPECT_EQ(open(type, url), url) << type;
  EXPECT_TRUE(client.events.empty());
  // An empty address opens nothing and reports nothing, even for a type that is configured for the
  // inner page.
  EXPECT_EQ(open("inside", ""), "");
  EXPECT_TRUE(client.events.empty());

  const std::string page = "velmo://page/registration_compliance";
  EXPECT_EQ(open("inside", url), page + url + "?browser_type=1");
  EXPECT_THAT(client.events, ElementsAre(Event{"pilora_inner_browser_start", {{"lawful_type", "inside"}}}));
  EXPECT_EQ(client.settings["account.lawful.type"], "inside");
  // browser_type is joined with "&" when the address already has a query, and with "?" otherwise.
  // It goes at the very end, so after "#/b" it becomes part of the fragment.
  EXPECT_EQ(open("inside", url + "?b=1"), page + url + "?b=1&browser_type=1");
  EXPECT_EQ(open("inside", url + "#/b"), page + url + "#/b?browser_type=1");

  // Three pages were opened above; after this single call the guide stack must hold none.
  CloseLawfulPCNavigate(context, framework::PageStack::kGuide, "", nullptr);
  EXPECT_TRUE(client.Pages(framework::PageStack::kGuide).empty());
}

TEST(NetworkDetection, RunsAgainWhenTheIntervalHasPassed) {
  constexpr uint64_t kNow = 1'800'000'000, kDay = 86400;
  platform_test::Client client;
  client.Answer(util::networkinfo::GetNetworkTypeStr, std::string("wifi"));
  // Tells whether this one call started a detection. The clock is set in milliseconds while the
  // test counts in seconds, hence the factor of 1000.
  const auto runs = [&](const Variant& task, uint64_t now) {
    client.calls.clear();
    client.SetClock(now * 1000, 0);
    OverseasNetworkDetect(&task);
    return client.Calls("INetworkDetectService::Start").size() == 1;
  };
  // A number, broken JSON and a task without target_address are all refused before anything
  // starts.
  EXPECT_FALSE(runs(7, kNow));
  EXPECT_FALSE(runs("{", kNow));
  EXPECT_FALSE(runs(R"({"is_report": true})", kNow));
  EXPECT_TRUE(runs(R"({"target_address": "a", "is_report": true})", kNow));  // The invalid tasks did not count as runs.
  const Variant task = client.Last("INetworkDetectService::AddTask")["task"];
  EXPECT_EQ(task["target_address"], "a");
  EXPECT_EQ(task["is_report"], true);
  EXPECT_EQ(task["network_type"], "wifi");

  // Zero, negative, quoted and null limits all fall back to one day: 86399 seconds after the last
  // run is too early, 86400 is enough.
  for (const std::string limit : {"0", "-5", "\"60\"", "null"}) {
    // The previous round left its own run time at kNow + kDay, so the stored time is put back
    // before each limit.
    client.settings["network.detect.task.last.run.timestamp"] = kNow;
    const std::string daily = R"({"target_address": "a", "is_report": 1, "task_time_limit": )" + limit + "}";
    EXPECT_FALSE(runs(daily, kNow + kDay - 1)) << limit;
    EXPECT_EQ(client.log.back().text, "frequent control");
    EXPECT_TRUE(runs(daily, kNow + kDay)) << limit;
    // is_report was the number 1, not true, and so it arrives as false.
    EXPECT_EQ(client.Last("INetworkDetectService::AddTask")["task"]["is_report"], false);
  }
  const std::string minutely = R"({"target_address": "a", "task_time_limit": 60})";
  // The last run was at kNow + kDay, from the end of the loop. With a limit of 60, a call 59
  // seconds later is refused and one 60 seconds later runs.
  EXPECT_FALSE(runs(minutely, kNow + kDay + 59));
  EXPECT_TRUE(runs(minutely, kNow + kDay + 60));

  EXPECT_TRUE(runs(minutely, kNow + 365 * kDay));  // The clock is a year ahead, and is then corrected.
  // A stored time in the future does not block the task for a year. This run stores the corrected
  // time, so the next call in the same second is refused.
  EXPECT_TRUE(runs(minutely, kNow + kDay));
  EXPECT_FALSE(runs(minutely, kNow + kDay));

  // The query leaves the service pointer unset. The interval has passed by now, so the absent
  // service is the reason that nothing starts.
  client.Answer(QueryNetworkDetectService, [](INetworkDetectService**) {});
  EXPECT_FALSE(runs(minutely, kNow + 2 * kDay));
}

TEST(RegisterGuide, NotifiesTheCallerAndReportsThePressedButton) {
  platform_test::Client client;
  auto& view = client.Show(std::make_shared<framework::UIViewModel>());
  auto* view_model = static_cast<framework::UIViewModel*>(view.model.get());
  std::vector<std::pair<int, std::string>> pressed;
  const auto show = [&](const std::string& json, const Variant* source) {
    return ShowRegisterGuideAlert(
        json.data(), json.size(), view_model,
        [&](int button, const std::string& url) {
          pressed.push_back({button, url});
        },
        source);
  };
  const Variant source = VariantMap{{"pageFrom", "p"}, {"mod", "m"}};
  // The text "x" is not an object and is skipped. The next two entries become the positive and the
  // negative button, and the fourth entry is ignored.
  ASSERT_TRUE(show(R"({"title": "T", "content": "C",
                       "buttons": ["x", {"text": "Get", "url": "u"}, {"text": "Later", "url": "v"}, {"text": "z"}]})",
                   &source));
  const Variant texts = VariantMap{{"SetTitle", "T"}, {"SetContent", "C"},  {"SetPositiveText", "Get"},
                                   {"SetType", 2},    {"SetTopMost", true}, {"SetNegativeText", "Later"}};
  EXPECT_EQ(client.alerts[0].settings, texts);
  // Button 0 reaches the callback but reports no click, 1 reports cancel and 2 reports
  // gotodownload.
  for (const int button : {0, 1, 2}) client.alerts[0].Press(button);
  ASSERT_TRUE(show(R"({"buttons": [{"text": "OK"}]})", nullptr));
  client.alerts[1].Press(2);

  // The callback gets the positive button's url whichever button was pressed: "v" from the second
  // button never arrives. A button without a url gives an empty string.
  EXPECT_THAT(pressed, ElementsAre(std::pair(0, "u"), std::pair(1, "u"), std::pair(2, "u"), std::pair(2, "")));
  // A missing source fills the name with null parts. A positive button that has no url is reported
  // as confirm instead of gotodownload.
  EXPECT_THAT(client.events,
              ElementsAre(Event{"p_null_null_m_null_null_explore", {}}, Event{"p_null_null_m_cancel_null_click", {}},
                          Event{"p_null_null_m_gotodownload_null_click", {}},
                          Event{"null_null_null_null_null_null_explore", {}},
                          Event{"null_null_null_null_confirm_null_click", {}}));
  // Unreadable or null content returns false and leaves the number of alerts at two.
  EXPECT_FALSE(show("{", &source));
  EXPECT_FALSE(ShowRegisterGuideAlert(nullptr, 0, view_model, nullptr, nullptr));
  EXPECT_EQ(client.alerts.size(), 2u);
}

}  // namespace
}  // namespace velmo_common::utils::overseas
