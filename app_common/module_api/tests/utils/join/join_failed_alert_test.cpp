/*
 * Checks how the JSON text for a failed join becomes an alert, which events it reports and what
 * its callback receives. Tests pass kTips or a changed copy through Show or ShowJson, then read
 * the settings recorded in client.alerts. An alert has to be shown before its buttons can be
 * pressed, and each press adds events to the client and an entry to results. JSON that cannot be
 * used produces no alert, only a log line and an immediate callback.
 */
#include "module_api/utils/join/join_failed_alert.h"

#include <gtest/gtest.h>

#include <cstring>
#include <memory>
#include <tuple>
#include <vector>

#include "framework/models/in_meeting.h"
#include "testing/client.h"

namespace velmo_common::utils::join {
namespace {

using framework::UIViewModel;
using platform_test::Map;

// Of the two positive buttons only the later one is used, so action 8 must not turn up in any
// result. The report parameters mix a string with a number because only the string is passed on.
constexpr char kTips[] = R"({"error_code": 5, "title": "Full",
    "content_list": [{"text": "No seat", "font_size": 14, "color": "000000"}, {"text": "left"}],
    "button_list": [{"is_positive": true, "text": "Old", "action_id": 8},
                    {"is_positive": false, "text": "Close", "action_id": 1},
                    {"is_positive": true, "text": "Buy", "action_id": 3}],
    "url_info": {"url": "https://meeting.example.com/buy"},
    "report_param": {"scene": "s", "number": 1}})";

struct JoinFailedAlert : testing::Test {
  // The text from ToJsonStr lives until the end of this statement, so the pointer stays valid for
  // the whole call.
  void Show(const Variant& tips, const Variant& options = Variant()) { ShowJson(tips.ToJsonStr().c_str(), options); }
  void ShowJson(const char* json, const Variant& options = Variant()) {
    // This item is gone once ShowJson returns, before any press. The creator values needed for
    // click events therefore have to be copied while the alert is being shown.
    const Variant item = VariantMap{{"creator_uid", "x"}, {"creator_appid", "y"}};
    // The length is set to 0 for null, as strlen must not be given a null pointer.
    ShowCommonJoinFailedAlert(
        json, json ? std::strlen(json) : 0, &item, page.get(),
        [this](bool shown, int button, const std::string& url, bool) { results.emplace_back(shown, button, url); },
        options);
  }

  platform_test::Client client;
  std::shared_ptr<UIViewModel> page = std::make_shared<UIViewModel>();
  std::vector<std::tuple<bool, int, std::string>> results;
};

TEST_F(JoinFailedAlert, ShowsTheServersTextsAndButtons) {
  ShowJson(kTips);
  ASSERT_EQ(client.alerts.size(), 1u);
  const Variant& shown = client.alerts[0].settings;
  EXPECT_TRUE(client.alerts[0].shown);
  EXPECT_EQ(shown.GetString("SetTitle"), "Full");
  EXPECT_EQ(shown.GetString("SetPositiveText"), "Buy");  // The last positive button wins.
  EXPECT_EQ(shown.GetString("SetNegativeText"), "Close");
  // The server's colour 000000 is replaced by 939699, and an item without a font size gets 0.
  EXPECT_EQ(shown["SetCustomViewData"], Map(R"({"xml_content": [
      {"text": "No seat", "color": "939699", "fontsize": 14}, {"text": "left", "color": "939699", "fontsize": 0}]})"));
  // With other buttons present and no option given, the close button setting is not touched at
  // all.
  EXPECT_FALSE(shown.Has("SetShowCloseBtn"));
}

TEST_F(JoinFailedAlert, EveryPressIsReportedAndCallsTheCallback) {
  const std::string url = "https://meeting.example.com/buy";
  client.Answer(models::in_meeting::kGetJoinSource, VariantMap{{"join_from", int64_t{7}}});
  ShowJson(kTips);
  ASSERT_EQ(client.events.size(), 1u);
  EXPECT_EQ(client.events[0].name, "join_meeting_failed_common_tips_explore");
  // This is a copy, so looking up a missing key with [] cannot add it to the recorded event.
  auto properties = client.events[0].properties;
  EXPECT_EQ(properties["error_code"], "5");
  // Including the dropped button's 8 would give 11.
  EXPECT_EQ(properties["action_id_sum"], "3");  // The bitwise OR of 1 and 3.
  EXPECT_EQ(properties["join_from"], "7");
  EXPECT_EQ(properties["scene"], "s");
  EXPECT_EQ(properties.count("number"), 0u);

  // The JSON has no action for closing, which is reported as 4. The other two actions are the ids
  // of the buttons shown.
  const struct {
    int button;
    const char* action;
  } cases[] = {{UIViewModel::kNegative, "1"}, {UIViewModel::kPositive, "3"}, {UIViewModel::kClose, "4"}};
  for (const auto& test : cases) {
    client.alerts[0].Press(test.button);
    EXPECT_EQ(client.events.back().name, "join_meeting_failed_common_tips_action_click");
    EXPECT_EQ(client.events.back().properties["action_id"], test.action);
    EXPECT_EQ(results.back(), std::tuple(true, test.button, url));
  }
  // One event for showing the alert and one for each of the three presses.
  EXPECT_EQ(client.events.size(), 4u);
}

// Error 9098 doubles the reporting: showing the alert sends two events and a press sends two more,
// with the upgrade event second each time.
TEST_F(JoinFailedAlert, LimitErrorAlsoReportsTheUpgradeOffer) {
  Variant tips = Map(kTips);
  tips.Set("error_code", 9098);
  // An error_code in report_param takes precedence over the top-level one, so the event has "own"
  // and not 9098.
  tips["report_param"].Set("error_code", "own");
  Show(tips);
  ASSERT_EQ(client.events.size(), 2u);
  EXPECT_EQ(client.events[0].properties["error_code"], "own");
  EXPECT_EQ(client.events[1].name, "e#meeting_limit_buy_pop#all#exposure");
  client.alerts[0].Press(UIViewModel::kPositive);
  ASSERT_EQ(client.events.size(), 4u);
  EXPECT_EQ(client.events[3].name, "e#meeting_limit_buy_pop#pc#click");
  EXPECT_EQ(client.events[3].properties["action_button"], "3");
  EXPECT_EQ(client.events[3].properties["creator_corp_id"], "y");
}

TEST_F(JoinFailedAlert, KeepsTheCloseButtonIfItHasNoOther) {
  Variant tips = Map(kTips);
  tips.Set("button_list", VariantArray());
  // The option asks for no close button but is overruled, since the alert would otherwise have no
  // button at all.
  Show(tips, VariantMap{{"show_close_button", false}});
  EXPECT_EQ(client.alerts.at(0).settings["SetShowCloseBtn"], true);
}

TEST_F(JoinFailedAlert, OptionsSelectPlainContentAndHideTheCloseButton) {
  ShowJson(kTips, VariantMap{{"is_windows_popup", false}, {"show_close_button", false}});
  const Variant& shown = client.alerts[0].settings;
  // Plain content takes only the first text, so "left" is not shown.
  EXPECT_EQ(shown.GetString("SetContent"), "No seat");
  EXPECT_FALSE(shown.Has("SetCustomViewData"));
  // The default of true makes the check fail if the setting is missing and not just if it is
  // wrong.
  EXPECT_FALSE(shown.GetBoolean("SetShowCloseBtn", true));
}

TEST_F(JoinFailedAlert, ShowsTheCloseButtonByDefaultIfItHasNoOther) {
  Variant tips = Map(kTips);
  tips["button_list"].Clear();
  Show(tips);
  EXPECT_TRUE(client.alerts[0].settings.GetBoolean("SetShowCloseBtn"));
}

TEST_F(JoinFailedAlert, AddsCommonParametersToTheUrlOnRequest) {
  Variant tips = Map(kTips);
  tips["url_info"].Set("url_need_param", true);
  Show(tips);
  client.alerts[0].Press(UIViewModel::kPositive);
  EXPECT_EQ(std::get<std::string>(results[0]).find("https://meeting.example.com/buy?client_version="), 0u);
  // An empty address stays empty even though url_need_param is still set, so no parameters are
  // added to it.
  tips["url_info"].Set("url", "");
  Show(tips);
  client.alerts[1].Press(UIViewModel::kPositive);
  EXPECT_EQ(std::get<std::string>(results[1]), "");
}

// Each case fails at a later stage than the one before: no data, a parse error, a missing list,
// then empty content. An empty button_list alone is valid, as the close button tests show, so the
// last case fails because of its content.
TEST_F(JoinFailedAlert, InvalidJsonCallsTheCallbackImmediately) {
  const struct {
    const char *json, *log;
  } cases[] = {
      {nullptr, "json data error"},
      {"", "json data error"},
      {"{", "json data parse failed!"},
      {R"({"content_list": [], "error_code": 1})",
       "json data error! content is_contain=1button list is_contain=0error code is_contain=1"},
      {R"({"content_list": [], "button_list": [], "error_code": 1})", "content data error!"},
  };
  for (const auto& test : cases) {
    results.clear();
    ShowJson(test.json);
    // Comparing the whole vector also proves that the callback ran exactly once.
    EXPECT_EQ(results, decltype(results)({{false, 0, ""}})) << test.log;
    EXPECT_EQ(client.log.back().text, test.log);
  }
  EXPECT_TRUE(client.alerts.empty());
}

}  // namespace
}  // namespace velmo_common::utils::join
