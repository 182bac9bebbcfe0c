/*
 * Covers two steps around starting a collaborative app. First, a user already in a session is
 * asked whether to end it, and a callback receives the decision. Then the app is opened, or moved
 * if it is open elsewhere, while its id is marked as being prepared and the outcome is reported.
 * The tests read the fake client's recorded calls and alerts, so the order of requests matters as
 * much as the return values.
 */
#include "module_api/utils/in_meeting/collaboration/open_for_collaboration.h"

#include <gtest/gtest.h>

#include "framework/models/collaboration.h"
#include "framework/models/custom_layout.h"
#include "framework/models/meeting_mode.h"
#include "framework/models/sidebar_apps.h"
#include "framework/models/sidebar_tabs.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"

namespace velmo_common::utils::collaboration {
namespace {

namespace apps = models::sidebar_apps;
namespace calls = models::collaboration;
namespace tabs = models::sidebar_tabs;
using framework::UIViewModel;
using platform_test::Map;
using Variants = std::vector<Variant>;

TEST(CheckCollaborationOpenNewApp, AsksOnlyAUserWhoHasJoined) {
  platform_test::Client client;
  framework::Resource::InitInstance();
  // The first text has a placeholder that the second one fills, which gives "End teamwork?" in the
  // alert.
  client.texts = {{0x7DD76257_id, "End {collaboration_mode}?"}, {0xEC6115B0_id, "teamwork"}};
  const auto page = std::make_shared<UIViewModel>();
  const Variant app;
  std::vector<bool> answers;
  size_t quit_requests_at_callback = 0;
  const auto check = [&] {
    // Besides the decision, the callback notes how many quit requests exist at the moment it runs;
    // a count taken afterwards could not prove the order.
    CheckCollaborationOpenNewApp(&app, page.get(), [&](bool may_open, const Variant* passed) {
      EXPECT_EQ(passed, &app);
      answers.push_back(may_open);
      quit_requests_at_callback = client.Calls("Model::P2PCall").size();
    });
  };
  // A user who has not joined gets the callback at once with true and sees no alert.
  check();
  EXPECT_TRUE(client.alerts.empty());

  client.Answer(calls::kIsJoined, true);
  check();
  EXPECT_EQ(client.alerts.back().settings["SetTitle"], "End teamwork?");
  // Closing the alert keeps the session: the callback gets false and no quit request is sent.
  client.alerts.back().Press(UIViewModel::kClose);
  EXPECT_TRUE(client.Calls("Model::P2PCall").empty());

  for (bool starter : {true, false}) {
    client.Answer(calls::kGetCollaboration, VariantMap{{"is_self_starter", starter}});
    client.calls.clear();
    check();
    client.alerts.back().Press(UIViewModel::kPositive);
    EXPECT_EQ(quit_requests_at_callback, 1u);  // The old collaboration ends before the caller opens the new app.
    // The starter sends function 4 and another participant function 3, both to target 0.
    EXPECT_EQ(client.Last("Model::P2PCall")["function"], starter ? 4 : 3);
    EXPECT_EQ(client.Last("Model::P2PCall")["target"], 0);
  }
  // In order: not joined, alert closed, then confirmed once as starter and once as participant.
  EXPECT_EQ(answers, (std::vector{true, false, true, true}));
}

TEST(CheckCollaborationOpenNewApp, EndsOnlyTheCollaborationThatTheAlertNamed) {
  // The session is read again when the button is pressed. A different app or a different starter
  // means the user agreed to end something else, so a new alert appears and no callback runs yet.
  // If the session has ended, there is nothing to quit and the new app may open.
  const struct {
    const char* at_click;  // Null if the collaboration has ended.
    bool asks_again;
  } cases[] = {{R"({"open_app_id": "notes", "unique_id": "ann"})", true},
               {R"({"open_app_id": "poll", "unique_id": "bob"})", true},
               {nullptr, false}};
  for (const auto& [at_click, asks_again] : cases) {
    SCOPED_TRACE(at_click ? at_click : "ended");
    platform_test::Client client;
    const auto page = std::make_shared<UIViewModel>();
    client.Answer(calls::kIsJoined, true);
    client.Answer(calls::kGetCollaboration, Map(R"({"open_app_id": "poll", "unique_id": "ann"})"));
    std::vector<bool> answers;
    CheckCollaborationOpenNewApp(nullptr, page.get(), [&](bool may_open, auto) { answers.push_back(may_open); });

    client.Answer(calls::kIsJoined, at_click != nullptr);
    client.Answer(calls::kGetCollaboration, at_click ? Map(at_click) : Variant(false));
    client.alerts.at(0).Press(UIViewModel::kPositive);
    EXPECT_TRUE(client.Calls("Model::P2PCall").empty());
    ASSERT_EQ(client.alerts.size(), asks_again ? 2u : 1u);
    if (asks_again) {
      EXPECT_TRUE(answers.empty());
      // Nothing has changed since the second alert was shown, so this press does end the session,
      // with one request.
      client.alerts[1].Press(UIViewModel::kPositive);
      EXPECT_EQ(client.Calls("Model::P2PCall").size(), 1u);
    }
    EXPECT_EQ(answers, std::vector{true});
  }
}

struct OpenForCollaboration : testing::Test {
  // Looking the app up by id and converting a server record give the same app, so both entry
  // points can share the expectations below.
  OpenForCollaboration() {
    client.Answer(apps::kGetAppByOpenAppId, app);
    client.Answer(apps::kConvertServerRecord, app);
  }
  // Presents the app as already open at this position. Without this call the tests see a closed
  // app.
  void OpenAt(int position) {
    Variant opened = app;
    opened["position"] = position;
    client.Answer(apps::kGetOpenedApps, VariantArray{opened});
  }
  Variants Report(const char* key, Variant value) const {
    return {VariantMap{{"open_app_id", "poll"}, {"extension_id", "ext"}, {key, value}}};
  }

  platform_test::Client client;
  const Variant app = Map(R"({"open_app_id": "poll", "extension_id": "ext", "url": "https://example.com/poll"})");
};

TEST_F(OpenForCollaboration, OpensAClosedApp) {
  client.Answer(apps::kOpenAppRecord, true);
  EXPECT_TRUE(OpenAppForCollaboration("poll"));
  // Position 32 is where a collaborating app belongs: a closed app opens there, an open one is
  // moved there, and one already there stays.
  EXPECT_EQ(client.Calls(apps::kOpenAppRecord).at(0)["target_position"], 32);
  EXPECT_EQ(client.Calls(calls::kSetPreparingAppId), Variants{"poll"});
  // The reported position is the one before opening, and a closed app reports 0.
  EXPECT_EQ(client.Calls(tabs::kReportAppPosition), Report("position", 0));
  EXPECT_EQ(client.Calls(calls::kReportOpenResult), Report("result", true));
}

TEST_F(OpenForCollaboration, FailedOpenClearsThePreparedApp) {
  EXPECT_FALSE(OpenAppForCollaboration("poll"));
  // Opening has no answer here and fails. The empty id that follows "poll" clears the mark, so the
  // app does not stay in preparation.
  EXPECT_EQ(client.Calls(calls::kSetPreparingAppId), (Variants{"poll", ""}));
  EXPECT_TRUE(client.Calls(tabs::kReportAppPosition).empty());
  EXPECT_EQ(client.Calls(calls::kReportOpenResult), Report("result", false));
}

TEST_F(OpenForCollaboration, ReloadsAndMovesAnOpenApp) {
  OpenAt(2);
  // The move has no answer yet, so the call fails although the URL was already reloaded. Unlike a
  // failed open, it does not clear the prepared id.
  EXPECT_FALSE(OpenAppForCollaborationWithAppInfo(app));
  EXPECT_EQ(client.Calls(calls::kSetPreparingAppId), Variants{"poll"});
  EXPECT_EQ(client.Calls(apps::kLoadNewUrl).at(0)["url"], app["url"]);
  EXPECT_EQ(client.Calls(apps::kMoveApp).at(0),
            Map(R"({"extension_id": "ext", "position": 32, "show_tip": false, "move_reason": 1000})"));

  client.Answer(apps::kMoveApp, true);
  EXPECT_TRUE(OpenAppForCollaborationWithAppInfo(app));
  // One report from two attempts: the failed move sent none. It names the old position 2, not the
  // target 32.
  EXPECT_EQ(client.Calls(tabs::kReportAppPosition), Report("position", 2));
}

TEST_F(OpenForCollaboration, LeavesAnAppThatIsAlreadyInPlace) {
  OpenAt(32);
  client.Answer(tabs::kSkipsPositionReport, true);
  EXPECT_TRUE(OpenAppForCollaborationWithAppInfo(app));
  // An app already in place is not reloaded, which would lose its current page; success is still
  // reported.
  EXPECT_TRUE(client.Calls(apps::kLoadNewUrl).empty());
  EXPECT_TRUE(client.Calls(tabs::kReportAppPosition).empty());
  EXPECT_EQ(client.Calls(calls::kReportOpenResult), Report("result", true));
}

TEST_F(OpenForCollaboration, RefusesAnEmptyIdAndACustomLayout) {
  EXPECT_FALSE(OpenAppForCollaboration(""));
  EXPECT_FALSE(OpenAppForCollaborationWithAppInfo({}));
  framework::Resource::InitInstance();
  client.texts[0xEFA7D9A8_id] = "Not now";
  client.Answer(models::custom_layout::kIsCustomLayoutMeeting, true);
  EXPECT_FALSE(OpenAppForCollaboration("poll"));
  EXPECT_EQ(client.Calls(models::meeting_mode::kShowText), Variants{Map(R"({"content": "Not now"})")});
  // The refusal comes before the app is marked as prepared, so there is nothing to clear
  // afterwards.
  EXPECT_TRUE(client.Calls(calls::kSetPreparingAppId).empty());
}

}  // namespace
}  // namespace velmo_common::utils::collaboration
