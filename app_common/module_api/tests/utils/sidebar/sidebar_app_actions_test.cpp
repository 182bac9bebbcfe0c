/*
 * Checks the actions on sidebar apps by recording what they send to the models: opening, moving,
 * closing, updating, popping out and reporting. Apps belong either to the sidebar model or to the
 * outside one, and a flag or the record lookup decides which model is called. Without a prepared
 * answer a request usually fails here, so a test that expects success sets the answer first.
 */
#include "module_api/utils/sidebar/sidebar_app_actions.h"

#include <gmock/gmock.h>

#include "framework/models/application.h"
#include "framework/models/in_meeting.h"
#include "framework/models/open_app_report.h"
#include "framework/models/sidebar_apps.h"
#include "framework/models/sidebar_tabs.h"
#include "framework/models/web_app_tool_box.h"
#include "testing/client.h"

namespace velmo_common::utils::sidebar {
namespace {

using namespace models::sidebar_apps;
using namespace velmo::SidebarApp;
using models::kOutsideSidebarApps;
using platform_test::Map;
using testing::ElementsAre;
using testing::IsEmpty;

struct SidebarAppActions : testing::Test {
  platform_test::Client client;
  Variant meeting = Map(R"({"id": 7})");
  Variant record = Map(R"({"extension_id": "notes", "open_app_id": "1", "url": "u", "width": 300})");
};

TEST_F(SidebarAppActions, SendOptionalFieldsOnlyWhenGiven) {
  EXPECT_FALSE(OpenApp("notes", kPositionNone, Source{3}, nullptr));
  client.Answer(kOpenApp, true);
  EXPECT_TRUE(OpenApp("notes", kPositionSidebar, Source{3}, &meeting));
  // The first request failed but was still sent, without a position or meeting, because
  // kPositionNone and a null meeting leave their fields out entirely.
  EXPECT_THAT(client.Calls(kOpenApp), ElementsAre(Map(R"({"extension_id": "notes", "open_source": 3})"),
                                                  Map(R"({"extension_id": "notes", "open_source": 3,
                                                          "open_position": 2, "meeting_info": {"id": 7}})")));

  MoveApp("notes", kPositionPopout, true, SidebarAppMoveReason{5}, &meeting);
  // Moving passes the same kind of map as opening does, but under the key extra_info.
  EXPECT_THAT(client.Calls(kMoveApp), ElementsAre(Map(R"({"extension_id": "notes", "position": 1, "show_tip": true,
                                                          "move_reason": 5, "extra_info": {"id": 7}})")));
}

TEST_F(SidebarAppActions, UpdateAnApp) {
  EXPECT_FALSE(OpenNewURL("1", ""));
  EXPECT_FALSE(OpenNewURL("", "u"));
  OpenNewURL("1", "u");
  UpdateSidebarAppInfosByAppId("1", "Notes", "i");
  QueryWebAppInfo("1");
  // One call in the list shows that the two requests with an empty url or id were refused before
  // reaching the model.
  EXPECT_THAT(client.Calls(kLoadNewUrl), ElementsAre(Map(R"({"open_app_id": "1", "url": "u"})")));
  EXPECT_THAT(client.Calls(kUpdateNameAndIcon),
              ElementsAre(Map(R"({"open_app_id": "1", "name": "Notes", "icon": "i"})")));
  // The model receives an empty map to fill, not a null value.
  EXPECT_THAT(client.InitialResults(kQueryWebAppInfo), ElementsAre(Map("{}")));
}

TEST_F(SidebarAppActions, CloseAppsInTheModelThatOwnsThem) {
  EXPECT_FALSE(CloseAppInMeetingByOpenAppId("unknown"));
  // Closing by open app id first looks up the record to learn the extension id, so id 1 leads to a
  // close request for notes. The unknown id above had no record and sent no request.
  client.Answer(kGetAppByOpenAppId, record);
  client.Answer(kCloseApp, true);
  EXPECT_TRUE(CloseAppInMeetingByOpenAppId("1"));
  // The flag selects the outside model, which has no answer prepared, so this fails even though
  // the sidebar model would accept a close.
  EXPECT_FALSE(CloseAppByExtensionId("mail", true));
  CloseAllAppByPosition(kPositionPopout, true, CloseSidebarAppReason{2});
  EXPECT_THAT(client.Calls(kCloseApp), ElementsAre(Map(R"({"extension_id": "notes"})")));
  EXPECT_THAT(client.Calls(kOutsideSidebarApps, kCloseApp), ElementsAre(Map(R"({"extension_id": "mail"})")));
  EXPECT_THAT(client.Calls(kOutsideSidebarApps, kCloseAppsAtPosition),
              ElementsAre(Map(R"({"reason": 2, "position": 1})")));
}

TEST_F(SidebarAppActions, InsertANewRecordBeforeOpeningIt) {
  client.Answer(kOutsideSidebarApps, kOpenAppRecord, true);
  // Opening would succeed, but the insertion has no answer yet, and a record that could not be
  // inserted must not be opened.
  EXPECT_FALSE(OpenAppWithAppInfo(record, &meeting, true, "share", nullptr));
  EXPECT_THAT(client.Calls(kOutsideSidebarApps, kOpenAppRecord), IsEmpty());

  client.Answer(kOutsideSidebarApps, kInsertAppRecord, true);
  EXPECT_TRUE(OpenAppWithAppInfo(record, &meeting, true, "share", nullptr));
  // The caller's record is completed in place: the missing height becomes 660, the given width of
  // 300 stays, and the meeting and scene tag are added. The same completed record is what the
  // model opens.
  EXPECT_EQ(record, Map(R"({"extension_id": "notes", "open_app_id": "1", "url": "u", "width": 300, "height": 660,
                            "meeting_info": {"id": 7}, "open_app_scene_tag": "share"})"));
  EXPECT_THAT(client.Calls(kOutsideSidebarApps, kQueryAppInfo), ElementsAre("1"));
  EXPECT_THAT(client.Calls(kOutsideSidebarApps, kOpenAppRecord), ElementsAre(record));
}

TEST_F(SidebarAppActions, OpenAKnownRecordAsItIsAndRefuseAnIncompleteOne) {
  // Since the lookup finds the record, it is neither inserted again nor given a default height.
  client.Answer(kGetAppByOpenAppId, record);
  client.Answer(kOpenAppRecord, true);
  EXPECT_TRUE(OpenAppWithAppInfo(record, nullptr, false, "", nullptr));
  EXPECT_FALSE(record.Has("height"));
  EXPECT_THAT(client.Calls(kInsertAppRecord), IsEmpty());

  // A record without a url is refused before the model is asked, so the number of open requests
  // stays at 1.
  record.Remove("url");
  EXPECT_FALSE(OpenAppWithAppInfo(record, nullptr, false, "", nullptr));
  EXPECT_EQ(client.Calls(kOpenAppRecord).size(), 1u);
}

TEST_F(SidebarAppActions, OpenAPageAndReportIt) {
  client.Answer(models::web_app_tool_box::kGetWebAppPageParams, Map(R"({"url": "u"})"));
  client.Answer(models::in_meeting::kGetMeetingIdentity, Map(R"({"meeting_id": 7})"));
  client.Answer(models::in_meeting::kGetCurrentMeeting, Map(R"({"result": 0,
      "meeting_item": {"meeting_id": 7, "current_period_id": "period", "ms_meeting_id": "ms"}})"));
  Variant page = Map(R"({"open_app_id": "1"})");
  EXPECT_TRUE(OpenAppByExtensionId(Map(R"({"corp_id": "c", "show_reason": 4})"), page));
  EXPECT_THAT(client.Calls(models::application::kNavigateByBridge),
              ElementsAre(Map(R"({"scheme": "velmo://page/web_app", "navigator_params": {"url": "u"}})")));
  // The report combines three sources: the company and show reason come from the first map, the
  // app id from the page, and the meeting fields from the in-meeting model. The numeric meeting id
  // is sent as text, and current_period_id becomes sub_meeting_id.
  EXPECT_THAT(client.Calls(models::open_app_report::kReportAppOpened),
              ElementsAre(Map(R"({"open_app_id": "1", "corp_id": "c", "show_reason": 4, "bind_type": 0, "scene_code": 1,
                                  "meeting_id": "7", "sub_meeting_id": "period", "ms_meeting_id": "ms"})")));

  EXPECT_TRUE(ReportWebAppOpened(page));
  // Success depends on the report model being there: the line above succeeded without a prepared
  // answer, and removing the model makes it fail.
  client.SetModel(models::kOpenAppReport, nullptr);
  EXPECT_FALSE(ReportWebAppOpened(page));
}

TEST_F(SidebarAppActions, ReportAUrlInFullButLogItWithoutItsQuery) {
  Variant info = Map(R"({"url": "https://notes.example/p?c_token=secret"})");
  ReportWebAppOpened(info);
  EXPECT_EQ(client.Calls(models::open_app_report::kReportAppOpened).at(0)["url"],
            "https://notes.example/p?c_token=secret");
  // The query may carry a token, so the log keeps only the part of the url before the question
  // mark.
  EXPECT_THAT(client.TakeLog(), ElementsAre(R"({"url":"https://notes.example/p"})"));
}

TEST_F(SidebarAppActions, ToggleClosesOnlyWhatTheUserSees) {
  // A popped-out app is closed whatever the sidebar shows. In the normal or wide sidebar the app
  // must also be the selected tab and quick closing must be allowed. In the main view it is not
  // closed even then, and a request to open it is sent instead.
  const struct {
    Position position;
    const char* selected;
    bool can_close, closes;
  } cases[] = {
      {kPositionPopout, "", false, true},
      {kPositionTabPopout, "", false, true},
      {kPositionSidebar, "notes", true, true},
      {kPositionWideSidebar, "notes", true, true},
      {kPositionSidebar, "notes", false, false},
      {kPositionSidebar, "chat", true, false},
      {kPositionMeetingMainView, "notes", true, false},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    record.Set("position", c.position);
    // The chat app is listed first and popped out, so taking the position from the wrong entry
    // would close in rows that should open.
    client.Answer(kGetOpenedApps, Variant(VariantArray{Map(R"({"extension_id": "chat", "position": 1})"), record}));
    client.Answer(models::sidebar_tabs::kGetSelectedExtensionId, c.selected);
    client.Answer(models::sidebar_tabs::kCanQuickClose, c.can_close);
    // Clearing keeps the counts below to the requests of this row.
    client.calls.clear();
    // The model refuses both requests, but only a refused opening returns false.
    EXPECT_EQ(QuickOpenOrCloseApp("notes"), c.closes);
    EXPECT_EQ(client.Calls(kCloseApp).size(), c.closes ? 1u : 0u);
    EXPECT_EQ(client.Calls(kOpenApp).size(), c.closes ? 0u : 1u);
  }
}

TEST_F(SidebarAppActions, PopOutEveryAppAtAPosition) {
  // App a supports 80, which is 64 plus 16, so it cannot use position 1 and moves to 64. App c
  // lists no supported positions and moves to 1. App b is already popped out at 1, so the first
  // call moves nothing and still succeeds.
  client.Answer(kGetOpenedApps, Map(R"([{"extension_id": "a", "position": 16, "support_position": 80},
      {"extension_id": "b", "position": 1}, {"extension_id": "c", "position": 16}])"));
  EXPECT_TRUE(PopupAllAppByPosition(kPositionPopout));
  EXPECT_TRUE(PopupAllAppByPosition(kPositionMeetingMainView));
  EXPECT_THAT(client.Calls(kMoveApp),
              ElementsAre(Map(R"({"extension_id": "a", "position": 64, "show_tip": false, "move_reason": 1000})"),
                          Map(R"({"extension_id": "c", "position": 1, "show_tip": false, "move_reason": 1000})")));
}

}  // namespace
}  // namespace velmo_common::utils::sidebar
