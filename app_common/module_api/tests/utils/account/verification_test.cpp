/*
 * Checks the pages and alerts that ask a user to verify an account. A request map selects a verify
 * model, which decides the URL and the window; the fixture's Open sends such a request and returns
 * the push it caused. The alert tests press buttons on recorded alerts and then check the
 * callback, the reported events and the model calls. The fixture shares one client within a test,
 * so records of earlier steps have to be cleared or skipped.
 */
#include <gmock/gmock.h>

#include <string>
#include <vector>

#include "framework/models/account_safety.h"
#include "framework/models/authorization.h"
#include "framework/models/window_position.h"
#include "module_api/utils/account/risk_verification.h"
#include "module_api/utils/account/risky_account_alert.h"
#include "testing/client.h"
#include "velmosdk/cgi.h"
#include "velmosdk/environment.h"

namespace velmo_common::utils::account {
namespace {

using framework::UIViewModel;
using platform_test::Map;
using testing::ElementsAre;
using testing::IsEmpty;

struct Verification : testing::Test {
  // This instance id comes back as "instance_id=3" in the expected URLs.
  Verification() { client.Answer(velmosdk::utils::context::GetCurrentInstanceId, 3); }

  // Sends the request and returns the arguments with which a page was opened, or null if none was.
  Variant Open(const char* request) {
    // Without this, Last could return the page of an earlier request when the current one opens
    // nothing.
    client.calls.clear();
    const Variant map = Map(request);
    OnAccountRiskVerify(&map, std::make_shared<framework::Context>(), false);
    // A page may be opened modally or normally, so the normal push is consulted only if there was
    // no modal one.
    const Variant modal = client.Last("Navigator::PushModalWithInstanceId");
    return modal.IsNull() ? client.Last("Navigator::PushWithInstanceId") : modal;
  }

  platform_test::Client client;
};

TEST_F(Verification, OpensThePageForEachVerifyModel) {
  // Without a model, a code is required and a URL alone is not enough. Model 1 needs a code or a
  // sub mode, and it sends the means list in Base64, so "face" becomes "ZmFjZQ==". Models 2 and 3
  // need both a code and a URL. The URL is appended to the host, so it has to start with a slash:
  // ".other.example/device" would otherwise extend the host name. Model 4 opens nothing.
  const struct {
    const char *request, *url;  // A null URL means that nothing opens.
  } cases[] = {
      {R"({"verify_code": "c", "verify_code_expire_time": 99})",
       "/v2/account-risk-verify?opera_type=&attestation_code=c&verify_code_expire_time=99"},
      {R"({"verify_url": "/x"})", nullptr},
      {R"({"verify_model": 1, "verify_code": "c", "verify_type": "t", "corp_real_name_means_list": "face",
           "is_show_skip_button": true, "from_page": 3})",
       "/v2/account-corp-real-name-verify?opera_type=t&corp_real_name_code=c&corp_real_name_means_list=ZmFjZQ=="
       "&verify_mode=0&is_show_skip_button=1&from_page=3&wv_ui_style=0"},
      {R"({"verify_model": 1, "sub_verify_mode": 2})",
       "/v2/account-corp-real-name-verify?verify_mode=2&is_show_skip_button=0&from_page=0&wv_ui_style=0"},
      {R"({"verify_model": 1})", nullptr},
      {R"({"verify_model": 2, "verify_code": "c", "verify_url": "/device", "login_mode": 5})",
       "/device?verify_code=c&login_mode=5&instance_id=3"},
      {R"({"verify_model": 2, "verify_code": "c", "verify_url": ".other.example/device"})", nullptr},
      {R"({"verify_model": 2, "verify_code": "c"})", nullptr},
      {R"({"verify_model": 3, "verify_code": "c", "verify_url": "/safety", "action_code": 6, "business_id": 7})",
       "/safety?verify_code=c&action_code=6&instance_id=3&businessId=7"},
      {R"({"verify_model": 4, "verify_code": "c", "verify_url": "/x"})", nullptr},
  };
  for (const auto& [request, url] : cases) {
    SCOPED_TRACE(request);
    const std::string opened = Open(request)["parameters"].GetString("url");
    if (url) {
      // Only the start is compared, because further parameters may follow.
      EXPECT_THAT(opened, testing::StartsWith(std::string("https://meeting.example.com") + url));
    } else {
      EXPECT_EQ(opened, "");
    }
  }
}

TEST_F(Verification, WindowsUseTheRequestedParentAndPosition) {
  // A request that names no target falls back to the guide page as its parent.
  const Variant code = Open(R"({"verify_code": "c"})");
  EXPECT_EQ(code["page"], "velmo://page/profile/login_risk");
  EXPECT_EQ(code["parent_page"], "velmo://page/guide");
  EXPECT_EQ(code["parameters"]["wnd_size_width"], 280);

  // The position is set only now, so the first window above was opened without one.
  client.Answer(models::window_position::kGetPosition, Map(R"({"wnd_x": 10, "wnd_y": 20})"));
  const Variant over = Open(R"({"verify_model": 1, "verify_code": "c", "target_scheme": "velmo://page/home",
                                "application_modal": true, "web_page_scene_tag": "mine", "from_page": 2})");
  EXPECT_EQ(over["page"], "velmo://page/webview");
  EXPECT_EQ(over["parent_page"], "velmo://page/home");
  EXPECT_EQ(over["parameters"]["application_modal"], true);
  EXPECT_EQ(over["parameters"]["web_page_scene_tag"], "mine");
  // The "wnd_y" of the stored position arrives under another name, "wnd_frame_y".
  EXPECT_EQ(over["parameters"]["wnd_frame_y"], 20);
  EXPECT_EQ(client.InitialResults(models::window_position::kGetPosition).back(), Map("{}"));
  // Open clears the recorded calls first, so this single report belongs to the second request.
  EXPECT_THAT(client.Calls(models::authorization::kVerifyPageOpened), ElementsAre(true));
}

class Page : public UIViewModel {};

TEST_F(Verification, RiskyAccountAlertUsesTheServersButtonsAndUrl) {
  // The fake puts a visible prefix before a path, which shows below whether a URL was completed or
  // left as it was.
  client.Answer(velmosdk::utils::cgi::MakeCgiCommonUrlPath,
                [](const std::string& path) { return "https://cgi" + path; });
  auto page = std::make_shared<Page>();
  std::vector<std::string> pressed;
  const auto show = [&](const std::string& json) {
    // The callback's two arguments are joined into one string, so that one comparison covers the
    // button and the URL.
    return ShowRiskyAccountAlert(json.data(), json.size(), page.get(), [&](int button, const std::string& url) {
      pressed.push_back(std::to_string(button) + " " + url);
    });
  };
  // Empty or malformed JSON returns false and must not leave an alert behind.
  EXPECT_FALSE(show(""));
  EXPECT_FALSE(show("{not json"));
  EXPECT_THAT(client.alerts, IsEmpty());

  // The plain string "odd" is skipped as a button. The first valid entry therefore becomes the
  // positive button and the next one the negative.
  EXPECT_TRUE(
      show(R"({"title": "Risk", "buttons": ["odd", {"text": "Appeal", "url": "/appeal"}, {"text": "Later"}]})"));
  EXPECT_EQ(client.alerts[0].settings["SetPositiveText"], "Appeal");
  EXPECT_EQ(client.alerts[0].settings["SetNegativeText"], "Later");
  // The callback gets the URL of "Appeal" here as well, although "Later" was pressed and has no
  // URL of its own.
  client.alerts[0].Press(UIViewModel::kNegative);
  // The scheme is recognized in capitals too, so the URL is not prefixed. It already has a query,
  // so the requested client parameters are added with "&" rather than "?".
  EXPECT_TRUE(show(R"({"buttons": [{"url": "HTTPS://h.example/a?b=c", "url_need_param": true}]})"));
  client.alerts[1].Press(UIViewModel::kPositive);
  EXPECT_THAT(pressed,
              ElementsAre("0 https://cgi/appeal", testing::StartsWith("2 HTTPS://h.example/a?b=c&client_ver")));

  // Text without a scheme is treated as a path. A slash is put before it, which keeps it from
  // becoming part of the host name.
  EXPECT_TRUE(show(R"({"buttons": [{"url": ".evil.example/x"}]})"));
  client.alerts[2].Press(UIViewModel::kPositive);
  EXPECT_EQ(pressed.back(), "2 https://cgi/.evil.example/x");

  // The alert outlives its page here. A press after that must not reach the callback, so the count
  // stays at 3.
  page.reset();
  client.alerts[0].Press(UIViewModel::kPositive);
  EXPECT_EQ(pressed.size(), 3u);
}

TEST_F(Verification, RealNameAlertReportsWhatTheUserChooses) {
  namespace safety = models::account_safety;
  // Two buttons are marked as positive. The last one supplies the text, so "yes" is expected below
  // rather than "first".
  const Variant alert = Map(R"({"title": "Verify", "is_in_buffer": true, "from": 4, "verify_code": "c",
                                "button_list": [{"text": "no"}, {"text": "first", "is_positive": true},
                                                {"text": "yes", "is_positive": true}]})");
  // Each choice goes to its own model call. Only the positive button opens a page, and closing the
  // alert reports no event beyond the exposure.
  const struct {
    int button, call;
    std::vector<std::string> events;
    size_t pages;
  } cases[] = {
      {UIViewModel::kPositive, safety::kVerifyChosen, {"to_verify#click", "to_verify#click"}, 1},
      {UIViewModel::kNegative, safety::kLaterChosen, {"later#click", "later#click"}, 0},
      {UIViewModel::kClose, safety::kAlertClosed, {}, 0},
  };
  auto page = std::make_shared<Page>();
  for (const auto& test : cases) {
    SCOPED_TRACE(test.button);
    // Events and calls are cleared for each case, but the alerts pile up, which is why the checks
    // below use the last one.
    client.events.clear();
    client.calls.clear();
    int received_button = -1;
    ShowRealNameAlert(page.get(), &alert, std::make_shared<framework::Context>(),
                      [&](int button) { received_button = button; });
    EXPECT_EQ(client.alerts.back().settings["SetPositiveText"], "yes");
    EXPECT_EQ(client.alerts.back().settings["SetNegativeText"], "no");
    EXPECT_EQ(client.alerts.back().settings["setAlignment"], 0);
    client.alerts.back().Press(test.button);

    // Each event is reported twice with different properties: the first carries the buffer period
    // and the second the origin of the window.
    std::vector<std::string> events = {"all#expose", "all#expose"};
    events.insert(events.end(), test.events.begin(), test.events.end());
    ASSERT_EQ(client.events.size(), events.size());
    for (size_t i = 0; i < events.size(); ++i) EXPECT_EQ(client.events[i].name, "e#safety_verification#" + events[i]);
    // A true "is_in_buffer" is reported as "0".
    EXPECT_EQ(client.events[0].properties["is_buffer_period"], "0");
    EXPECT_EQ(client.events[1].properties["pop_up_window"], "4");
    // The model receives the complete alert map, not just the button that was chosen.
    EXPECT_THAT(client.Calls(models::kAccountSafety, test.call), ElementsAre(alert));
    EXPECT_EQ(client.Calls("Navigator::PushModalWithInstanceId").size(), test.pages);
    EXPECT_EQ(received_button, test.button);
  }
}

}  // namespace
}  // namespace velmo_common::utils::account
