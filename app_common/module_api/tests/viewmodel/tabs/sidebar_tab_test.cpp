/*
 * Tests the behaviour that SidebarTabBaseViewModel gives to a sidebar tab, with the platform
 * replaced by a fake client. The fixture attaches a tab for the extension "notes" before each
 * test. A test then sets the answers that the models give, fires a model event or a view action,
 * and checks what reached the view, which calls went to the models and which statistics events
 * were sent. Answers have to be set before the event, because the event is what makes the tab ask
 * for them again. Positions are single bits, so an app's supported positions are combined in one
 * integer.
 */
#include <gmock/gmock.h>

#include <functional>

#include "framework/models/attendance.h"
#include "framework/models/collaboration.h"
#include "framework/models/custom_layout.h"
#include "framework/models/in_meeting.h"
#include "framework/models/main_window.h"
#include "framework/models/meeting_settings.h"
#include "framework/models/members.h"
#include "framework/models/room_switch.h"
#include "framework/models/sidebar_apps.h"
#include "framework/models/sidebar_policy.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/viewmodel/tabs/sidebar_tab_base_view_model.h"
#include "viewmodel/extensions/extension_test_host.h"

namespace velmo {
namespace {

using namespace models::sidebar_apps;
using models::sidebar_policy::kSupportsWideSidebar;
using platform_test::Map;
using platform_test::View;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Key;
using testing::Not;
using testing::SizeIs;
using Report = platform_test::Event;
using Tab = SidebarTabBaseViewModel;

// Stands in for a concrete tab. It records the hooks in the order in which the base class calls
// them, and lets a test change the title or run code in the middle of closing.
struct NotesTab : SidebarTabBaseViewModel {
  using SidebarTabBaseViewModel::SetPropForBooleanRedDotVisible;
  std::string GetItemTitle() override { return title; }
  void HandleActionForTabSelected() override { heard.push_back("selected"); }
  void HandleActionForTabClose() override {
    heard.push_back("close");
    // The copy keeps the function alive while it runs, even if it releases the last reference to
    // this tab. An empty hook converts to false and is skipped.
    if (const auto hook = on_close) hook();
  }

  std::string title = "Notes";
  std::function<void()> on_close;
  std::vector<std::string> heard;
};

// Uses an object that exists only while its own view is attached.
struct AttachedTab : NotesTab {
  void OnViewAttached(const Variant* view_params) override {
    NotesTab::OnViewAttached(view_params);
    // The flag is set after the base class has attached and cleared before it detaches, so
    // GetAppId() fails the test if the base class calls it from within either of its own two
    // steps.
    is_ready = true;
  }
  void OnViewDetached() override {
    is_ready = false;
    NotesTab::OnViewDetached();
  }
  std::string GetAppId() override {
    EXPECT_TRUE(is_ready);
    return NotesTab::GetAppId();
  }

  bool is_ready = false;
};

struct SidebarTabs : testing::Test {
  SidebarTabs() {
    // The members below are initialized before this body runs, so the tab has already attached
    // without these answers. A test sees their effect after the next event that makes the tab ask
    // again.
    client.Answer(models::in_meeting::kIsInMeeting, true);
    client.Answer(kGetAppByExtensionId, Map(R"({"open_app_id": "1"})"));
    Support(1 | 2 | 16);
  }

  // Answers with a bit mask of positions. The default 1 | 2 | 16 holds one position for each kind
  // of move: 1 for popping out, 2 for the sidebar and 16 for covering the video.
  void Support(int positions, bool for_presenter = true) {
    client.Answer(kGetAppStateByExtensionId,
                  Variant(VariantMap{{"open_app_id", "1"},
                                     {"support_position", positions},
                                     {"can_show_in_more_menu_for_presenter", for_presenter}}));
  }
  void MakeNative(bool native) { client.Answer(kGetNativeApps, Map(native ? R"([{"extension_id": "notes"}])" : "[]")); }
  // Fires the event that tells tabs about a finished move. Unlike a click on a menu item, which
  // only sends a request, this changes the position that the tab publishes.
  void MoveTo(int position, const char* id = "notes") {
    client.Fire(kAppPositionChanged, Variant(VariantMap{{"extension_id", id}, {"position", position}}));
  }
  // Changes only the answer and fires nothing, so the tab learns of the position when it next asks
  // for the opened apps.
  void OpenAt(int position) {
    client.Answer(kGetOpenedApps, Variant(VariantArray{VariantMap{{"extension_id", "notes"}, {"position", position}}}));
  }
  void SelectItem(int type) {
    view.Act(Tab::kActionSelectMenuItem, VariantMap{{"SidebarTabBaseItemTabMenuSelectItemFields_kIntegerType", type}});
  }

  std::vector<int> MenuTypes() const {
    std::vector<int> types;
    for (const Variant& item : view[Tab::kPropMenuItems].AsArray()) {
      // The fallback -1 keeps an item without a type from passing as type 0, which is the sidebar
      // item.
      types.push_back(item.GetInt32("SidebarTabBaseItemTabMenuInfosFields_kIntegerUiMenuDataType", -1));
    }
    return types;
  }
  bool HasCloseButton() const {
    return view[Tab::kPropCloseButton].GetBoolean("SidebarTabBaseItemCloseButtonUIDataFields_kBooleanVisible");
  }

  // The order of these members matters: the initializer of `view` uses the client, the tab and the
  // host. Destruction runs the other way round, so the client outlives the tab and the host.
  platform_test::Client client;
  TestHost host;
  std::shared_ptr<NotesTab> tab = std::make_shared<NotesTab>();
  View& view = client.Show(tab, host.Load("notes"));
};

TEST_F(SidebarTabs, DescribeThemselvesOnAttachingAndUnsubscribeOnDetaching) {
  // The order of the writes is part of the check. No menu and no move buttons are among them, so
  // tests about moves first fire an event such as the one in MoveTo().
  EXPECT_THAT(view.writes, ElementsAre(Key(Tab::kPropItemInfo), Key(Tab::kPropTabPosition), Key(Tab::kPropCloseButton),
                                       Key(Tab::kPropIsWebinar), Key(Tab::kPropMeetingIcon), Key(Tab::kPropToolTips)));
  EXPECT_EQ(view[Tab::kPropItemInfo], Map(R"({"SidebarTabBaseItemItemInfoFields_kBooleanItemInfoEnable": true,
      "SidebarTabBaseItemItemInfoFields_kBooleanItemInfoVisible": true,
      "SidebarTabBaseItemItemInfoFields_kStringItemInfoTitle": "Notes",
      "SidebarTabBaseItemItemInfoFields_kStringItemInfoDisableTipsText": "Notes",
      "SidebarTabBaseItemItemInfoFields_kStringItemInfoIcon": "",
      "SidebarTabBaseItemItemInfoFields_kStringItemInfoExtensionId": "notes",
      "SidebarTabBaseItemItemInfoFields_kBooleanItemInfoIsNativeApp": false})"));
  EXPECT_EQ(view[Tab::kPropTabPosition], 1);

  view.Detach();
  // The check for leftover subscriptions follows both the detaching and the deactivation, so it
  // fails if either of them leaves one behind.
  host.UnActivateExtensions();
  EXPECT_THAT(client.Subscriptions(), IsEmpty());
}

TEST_F(SidebarTabs, IgnoreEmptyPayloadsAndOtherApps) {
  view.writes.clear();
  client.TakeLog();
  for (Event event : {kAppPositionChanged, kAppWillMove, kQueryAppName}) {
    // The foreign id stands at the top level and also inside "new_info", because kAppWillMove
    // carries its id there. One payload thus fits all three events.
    Variant other = Map(R"({"extension_id": "chat", "position": 2, "new_info": {"extension_id": "chat"}})");
    client.Fire(event);
    client.Fire(event, "notes");
    client.Fire(event, other);
    // A tab answers kQueryAppName by writing into the payload, so a "name" here would mean that it
    // had answered for another app.
    EXPECT_FALSE(other.Has("name"));
  }
  client.Fire(models::meeting_settings::kSettingsUpdated);
  client.Fire(models::kOutsideSidebarApps, kAppInfoUpdated);
  for (int action : {Tab::kActionClickPin, Tab::kActionSelectMenuItem}) {
    view.Act(action);
    view.Act(action, "not a map");
    tab->HandleAction(action, &Variant::Null());
  }
  // Type 3 is none of the three moves and is only logged. With a mask of 0, even a move of the
  // tab's own app is logged and dropped, so nothing is written to the view.
  SelectItem(3);
  Support(0);
  MoveTo(2);
  EXPECT_THAT(view.writes, IsEmpty());
  EXPECT_THAT(client.events, IsEmpty());
  EXPECT_THAT(client.Calls(kMoveApp), IsEmpty());
  EXPECT_THAT(client.TakeLog(1), ElementsAre("not support type = 3",
                                             "support_position is 0! extension id = notes, contributes id = host"));
}

TEST_F(SidebarTabs, OfferMovesAsButtonsForWebAppsAndAsItemsForNativeOnes) {
  // A move is offered if the app supports a position of its kind and is not there already: 1 or 64
  // for popping out, 16 or 32 for covering, 2 or 4 for the sidebar. Position 4 also needs a wide
  // sidebar. In the last two rows the app is at 4: with a wide sidebar it is in place, without one
  // it can still collapse. If `presenter` is false, covering is offered only in the row where 4 is
  // supported but the sidebar is not wide.
  const struct {
    int position, supported;
    bool wide, presenter;
    bool pop_out, cover, collapse;
  } cases[] = {
      {2, 1 | 2 | 16, false, true, true, true, false}, {1, 1 | 2 | 32, false, true, false, true, true},
      {64, 1 | 16, false, false, false, false, false}, {16, 64 | 2 | 32, false, true, true, false, true},
      {32, 4 | 16, true, true, false, false, true},    {1, 4 | 16, false, false, false, true, false},
      {1, 4 | 16, true, false, false, false, true},    {4, 2 | 4, true, true, false, false, false},
      {4, 2 | 4, false, true, false, false, true},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    Support(c.supported, c.presenter);
    client.Answer(kSupportsWideSidebar, c.wide);
    MakeNative(false);
    MoveTo(c.position);
    EXPECT_EQ(view[Tab::kPropTabPosition], c.position);
    EXPECT_EQ(view[Tab::kPropPopupButtonVisible], c.pop_out);
    EXPECT_EQ(view[Tab::kPropCollapseButtonVisible], c.collapse);
    // For a web app the menu holds at most the cover item, and the other two moves have buttons of
    // their own. The menu button follows the menu and is hidden when the menu is empty.
    EXPECT_EQ(MenuTypes(), c.cover ? std::vector<int>{kCoverOnVideo} : std::vector<int>{});
    EXPECT_EQ(view[Tab::kPropMenuButtonVisible], c.cover);

    std::vector<int> items;
    if (c.pop_out) items.push_back(kPopOut);
    if (c.cover) items.push_back(kCoverOnVideo);
    if (c.collapse) items.push_back(kSidebar);
    MakeNative(true);
    // Clearing the writes after the switch to a native app shows that such a tab publishes its
    // menu and leaves the popup and collapse buttons alone.
    view.writes.clear();
    client.Fire(models::main_window::kLayoutTypeChanged);
    EXPECT_EQ(MenuTypes(), items);
    EXPECT_THAT(view.writes, ElementsAre(Key(Tab::kPropToolTips), Key(Tab::kPropMenuItems), Key(Tab::kPropTabPosition),
                                         Key(Tab::kPropMenuButtonVisible)));
  }
}

TEST_F(SidebarTabs, GiveEachMenuItemItsTitleAndEnableIt) {
  client.texts = {{0xA9B51758_id, "Pop out"},
                  {0x0E4F6402_id, "Cover"},
                  {0x49088171_id, "Side bar"},
                  {0xC9931E38_id, "Unavailable"}};
  const auto item = [](int type, const char* title) {
    return Variant(
        VariantMap{{"SidebarTabBaseItemTabMenuInfosFields_kIntegerUiMenuDataType", type},
                   {"SidebarTabBaseItemTabMenuInfosFields_kStringUiMenuDataTitle", title},
                   {"SidebarTabBaseItemTabMenuInfosFields_kBooleanUiMenuDataEnable", true},
                   {"SidebarTabBaseItemTabMenuInfosFields_kStringUiMenuDataDisableTipsText", "Unavailable"}});
  };
  MakeNative(true);
  // Position 8 belongs to none of the three kinds, so with the mask 1 | 2 | 16 every move is
  // offered. The types 1, 2 and 0 are written as numbers to pin the values that the view receives.
  // The disabled text is sent even though the items are enabled.
  MoveTo(8);
  EXPECT_THAT(view[Tab::kPropMenuItems].AsArray(),
              ElementsAre(item(1, "Pop out"), item(2, "Cover"), item(0, "Side bar")));
}

TEST_F(SidebarTabs, HaveACloseButtonOnlyOverTheVideo) {
  for (const int position : {1, 2, 4, 8, 16, 32, 64}) {
    MoveTo(position);
    EXPECT_EQ(HasCloseButton(), position == 16 || position == 32) << position;
  }
}

TEST_F(SidebarTabs, CannotBeMovedOrClosedInAJoinedCollaboration) {
  MoveTo(16);
  // Being part of a collaboration is not enough to lock the tab. The close and popup buttons stay
  // until kIsJoined is true as well.
  client.Answer(models::collaboration::kIsAppInCollaboration, true);
  client.Fire(kOpenedAppsUpdated);
  EXPECT_TRUE(HasCloseButton());
  EXPECT_EQ(view[Tab::kPropPopupButtonVisible], true);

  client.Answer(models::collaboration::kIsJoined, true);
  client.Fire(models::collaboration::kStateChanged);
  EXPECT_FALSE(HasCloseButton());
  EXPECT_EQ(view[Tab::kPropPopupButtonVisible], false);
  EXPECT_EQ(view[Tab::kPropCollapseButtonVisible], false);
  // The collaboration model is asked with the "open_app_id" that the app lookup returned, not with
  // the extension id.
  EXPECT_EQ(client.Calls(models::collaboration::kIsAppInCollaboration).back()["open_app_id"], "1");
}

TEST_F(SidebarTabs, CannotBeMovedOutOfACustomLayout) {
  MoveTo(8);
  EXPECT_THAT(MenuTypes(), SizeIs(1));
  client.Answer(models::custom_layout::kIsCustomLayoutMeeting, true);
  // The second move to 8 makes the tab compute its menu again under the new answer. The lock
  // applies to position 8 only: at 2, in the same meeting, the cover item is back.
  MoveTo(8);
  EXPECT_THAT(MenuTypes(), IsEmpty());
  MoveTo(2);
  EXPECT_THAT(MenuTypes(), SizeIs(1));
}

TEST_F(SidebarTabs, MoveToThePreferredPositionAndReportIt) {
  const auto pop = [](const char* type) {
    return Report{"e#app_webview#pop_type#click",
                  {{"sdkapp_id", "1"}, {"application_name", "Notes"}, {"pop_type", type}, {"c_cpu_arch", "x86"}}};
  };
  const Report side{"siderbar_null_null_null_sidebar_null_click",
                    {{"application_name", "Notes"}, {"webapp_sdkid", "1"}}};
  const Report cover{"siderbar_null_null_null_mainscreen_null_click", side.properties};
  // `recorded` is the position that the app model holds for the app. Popping out prefers 64 to 1,
  // and covering prefers 16 to 32. For the sidebar, a recorded 2 is kept, while a recorded 1 leads
  // to 4 if the app supports it. In the last row the app supports only 4, but the sidebar is not
  // wide, so the target is 2.
  const struct {
    int type, supported, recorded;
    bool wide;
    int target;
    Report report;
  } cases[] = {
      {kPopOut, 1 | 64, 0, true, 64, pop("tab_popout")},
      {kPopOut, 1, 0, true, 1, pop("popout")},
      {kCoverOnVideo, 16 | 32, 0, true, 16, cover},
      {kCoverOnVideo, 32, 0, true, 32, cover},
      {kSidebar, 2 | 4, 2, true, 2, side},
      {kSidebar, 2 | 4, 1, true, 4, side},
      {kSidebar, 2, 1, true, 2, side},
      {kSidebar, 4, 4, false, 2, side},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    Support(c.supported);
    client.Answer(kSupportsWideSidebar, c.wide);
    client.Answer(kGetAppByOpenAppId, Variant(VariantMap{{"position", c.recorded}}));
    client.events.clear();
    SelectItem(c.type);
    EXPECT_EQ(client.Calls(kMoveApp).back(),
              Variant(VariantMap{
                  {"extension_id", "notes"}, {"position", c.target}, {"show_tip", false}, {"move_reason", 1000}}));
    EXPECT_THAT(client.events, ElementsAre(c.report));
  }
  // Eight requests have been sent and the tab still shows position 1, since it waits for
  // kAppPositionChanged before it publishes a new one.
  EXPECT_EQ(view[Tab::kPropTabPosition], 1);

  // The last row is still in force, with 4 as the only supported position and no wide sidebar. The
  // buttons then ask for the plain positions: 1 to pop out and 2 to collapse.
  view.Act(Tab::kActionClickPopup);
  EXPECT_EQ(client.Calls(kMoveApp).back()["position"], 1);
  view.Act(Tab::kActionClickCollapse);
  EXPECT_EQ(client.Calls(kMoveApp).back()["position"], 2);
}

TEST_F(SidebarTabs, HandleClicks) {
  // Only the first click carries a "statistics_report_id", so it is the only selection that sends
  // an event. The click in the menu selects the tab without one.
  view.Act(Tab::kActionClickTab, Map(R"({"statistics_report_id": "e#tab"})"));
  view.Act(Tab::kActionClickTabInMenu);
  // The state 2 is reported as "1".
  view.Act(Tab::kActionClickPin, Map(R"({"pinstate": 2})"));
  view.Act(Tab::kActionClickSwitch);
  view.Act(Tab::kActionClickClose);
  EXPECT_THAT(tab->heard, ElementsAre("selected", "selected", "close"));
  EXPECT_THAT(client.Calls(kCloseApp), ElementsAre(Map(R"({"extension_id": "notes"})")));
  EXPECT_THAT(client.events,
              ElementsAre(Report{"e#tab", {}},
                          Report{"e#third_app_mainwindow#third_app_mainwindow_stick#click", {{"pinstate", "1"}}},
                          Report{"siderbar_null_null_null_changelocation_null_click",
                                 {{"application_name", "Notes"}, {"webapp_sdkid", "1"}}}));
}

TEST_F(SidebarTabs, CloseTheAppEvenIfTheCloseHookReleasesThem) {
  // The weak pointer shows when the tab is destroyed: not while the hook runs, although the hook
  // drops the test's references, but as soon as HandleAction() has returned. The close request
  // must still go out in between.
  const std::weak_ptr<NotesTab> released = tab;
  tab->on_close = [&] {
    view.Detach();
    view.model.reset();
    tab.reset();
    EXPECT_FALSE(released.expired());
  };
  tab->HandleAction(Tab::kActionClickClose, nullptr);  // View::Act() would keep the tab alive.
  EXPECT_TRUE(released.expired());
  EXPECT_THAT(client.Calls(kCloseApp), ElementsAre(Map(R"({"extension_id": "notes"})")));
}

TEST_F(SidebarTabs, GiveTheirNameAndAnnounceAMove) {
  Variant query = Map(R"({"extension_id": "notes"})");
  // The tab writes its title into the payload, so `query` has to be a variable that can be read
  // after the event.
  client.Fire(kQueryAppName, query);
  EXPECT_EQ(query["name"], "Notes");

  client.texts[0x8F1EDE1B_id] = "Moved";
  EXPECT_TRUE(
      client.Fire(kAppWillMove, Map(R"({"new_info": {"extension_id": "notes", "position": 4}, "show_tip": true})")));
  EXPECT_EQ(view[Tab::kPropWillMoveToPosition], 4);
  EXPECT_EQ(view[Tab::kPropMoveTips], Map(R"({"SidebarTabBaseItemMoveTipsFields_kBooleanShowTips": true,
                                     "SidebarTabBaseItemMoveTipsFields_kStringTipsContent": "Moved"})"));
  view.Detach();
  // The tip belongs to a single move. A view that attaches later must not show it again.
  EXPECT_TRUE(client.Show(tab)[Tab::kPropMoveTips].IsNull()) << "the next view repeats the tip";
}

TEST_F(SidebarTabs, LoseTheirMovesWhenTheMeetingEnds) {
  MoveTo(2);
  client.Answer(models::in_meeting::kIsInMeeting, false);
  // In the waiting room the menu button is hidden for a while and comes back with the meeting.
  // Leaving is different: the moves themselves are dropped, while the menu button stays visible.
  client.Fire(models::in_meeting::kMovedToWaitingRoom);
  EXPECT_EQ(view[Tab::kPropMenuButtonVisible], false);
  client.Answer(models::in_meeting::kIsInMeeting, true);
  client.Fire(models::in_meeting::kMovedToMeetingRoom);
  EXPECT_EQ(view[Tab::kPropMenuButtonVisible], true);

  client.Answer(models::in_meeting::kIsInMeeting, false);
  client.Fire(models::in_meeting::kLeaveCompleted);
  EXPECT_EQ(view[Tab::kPropMenuItems], Map("[]"));
  EXPECT_EQ(view[Tab::kPropPopupButtonVisible], false);
  EXPECT_EQ(view[Tab::kPropMenuButtonVisible], true);

  // A result other than 0 is a failed join, so the tab must stay as it was after leaving.
  client.Fire(models::in_meeting::kJoinCompleted, Map(R"({"result": 5})"));
  client.Run();
  EXPECT_EQ(view[Tab::kPropMenuButtonVisible], true) << "the next join has failed";
}

TEST_F(SidebarTabs, KeepTheirMovesWhileTheUserSwitchesRooms) {
  MoveTo(2);
  // This answer is what separates a change of rooms from the end of the meeting. With it,
  // kLeaveCompleted leaves the moves in place although kIsInMeeting is already false.
  client.Answer(models::room_switch::kIsSwitching, true);
  client.Answer(models::in_meeting::kIsInMeeting, false);
  client.Fire(models::in_meeting::kLeaveCompleted);
  EXPECT_EQ(view[Tab::kPropPopupButtonVisible], true);
  client.Fire(models::main_window::kLayoutTypeChanged);
  client.Answer(models::in_meeting::kIsInMeeting, true);
  client.Answer(models::in_meeting::kIsWebinar, true);
  client.Fire(models::in_meeting::kJoinCompleted, Map(R"({"result": 0})"));
  client.Run();
  EXPECT_THAT(MenuTypes(), ElementsAre(kCoverOnVideo));
  EXPECT_EQ(view[Tab::kPropMenuButtonVisible], true);
  EXPECT_EQ(view[Tab::kPropPopupButtonVisible], true);
  EXPECT_EQ(view[Tab::kPropIsWebinar], true);
}

TEST_F(SidebarTabs, FollowTheirAppIntoEachMeeting) {
  using namespace models::in_meeting;
  const auto set_in_meeting = [this](bool in_meeting) { client.Answer(kIsInMeeting, in_meeting); };
  // Neighbouring rows differ in position and webinar state, so a value left over from the previous
  // meeting fails the next round. The last row enters through kMovedToMeetingRoom instead of a
  // join.
  const struct {
    models::in_meeting::Event entered;
    int position;
    bool is_webinar;
  } meetings[] = {{kJoinCompleted, 16, true}, {kJoinCompleted, 2, false}, {kMovedToMeetingRoom, 16, true}};
  set_in_meeting(false);
  client.Run();
  EXPECT_TRUE(view[Tab::kPropMenuItems].IsNull());
  for (const auto& meeting : meetings) {
    SCOPED_TRACE(&meeting - meetings);
    set_in_meeting(true);
    // No position event is fired here. The tab has to find its position among the opened apps when
    // it enters the meeting.
    OpenAt(meeting.position);
    client.Answer(kIsWebinar, meeting.is_webinar);
    client.Fire(meeting.entered);
    client.Run();
    EXPECT_EQ(view[Tab::kPropTabPosition], meeting.position);
    EXPECT_EQ(view[Tab::kPropIsWebinar], meeting.is_webinar);
    EXPECT_EQ(view[Tab::kPropPopupButtonVisible], true);
    EXPECT_EQ(HasCloseButton(), meeting.position == 16);

    set_in_meeting(false);
    client.Fire(kLeaveCompleted);
    client.Answer(kGetOpenedApps, Map("[]"));
    client.Fire(kOpenedAppsUpdated);
    EXPECT_THAT(MenuTypes(), IsEmpty());
    EXPECT_EQ(view[Tab::kPropPopupButtonVisible], false);
    EXPECT_EQ(view[Tab::kPropMenuButtonVisible], true);
  }
}

TEST_F(SidebarTabs, CatchUpWithTheirAppOnceTheDerivedClassHasAttached) {
  OpenAt(2);
  // The tab puts off reading its app's position until client.Run(), when the derived
  // OnViewAttached() has finished. Reading it earlier would call GetAppId() too soon and fail in
  // AttachedTab.
  View& late = client.Show(std::make_shared<AttachedTab>(), host.Item("notes"));
  client.Run();
  EXPECT_EQ(late[Tab::kPropTabPosition], 2);
  EXPECT_EQ(late[Tab::kPropPopupButtonVisible], true);

  late.Detach();
  OpenAt(16);
  late.Attach();
  // Detaching before client.Run() must cancel the postponed work: the view keeps 2 although the
  // app is at 16 by now. The next attachment picks up 16.
  late.Detach();
  client.Run();
  EXPECT_EQ(late[Tab::kPropTabPosition], 2);
  late.Attach();
  client.Run();
  EXPECT_EQ(late[Tab::kPropTabPosition], 16);
  EXPECT_EQ(late[Tab::kPropCloseButton]["SidebarTabBaseItemCloseButtonUIDataFields_kBooleanVisible"], true);
  late.Detach();
  late.Attach();  // Publishes the close button again before the derived class is ready.
}

TEST_F(SidebarTabs, KeepTheirPositionAndMenuInEveryRoomOfTheMeeting) {
  const struct {
    const char* place;
    bool in_room, switching;
  } steps[] = {{"room", true, false},
               {"waiting room", false, false},
               {"room", true, false},
               {"on the way", false, true},
               {"breakout room", true, false}};
  // The loop attaches and detaches the view in each step, so it has to start from a detached one.
  view.Detach();
  for (const auto& step : steps) {
    SCOPED_TRACE(step.place);
    client.Answer(models::in_meeting::kIsInMeeting, step.in_room);
    client.Answer(models::in_meeting::kIsJoining, !step.in_room);
    client.Answer(models::room_switch::kIsSwitching, step.switching);
    view.Attach();
    client.Run();
    // The app is moved in the first step only. The later steps check that the position and the
    // menu survive each new attachment, also in the waiting room and between two rooms.
    if (&step == steps) MoveTo(2);
    EXPECT_EQ(view[Tab::kPropTabPosition], 2);
    EXPECT_THAT(MenuTypes(), SizeIs(1));
    EXPECT_EQ(view[Tab::kPropMenuButtonVisible], step.in_room);
    if (step.switching) client.Fire(models::in_meeting::kLeaveCompleted);
    view.Detach();
  }
}

TEST_F(SidebarTabs, OutsideAMeetingUseTheOtherModelAndGetAMenuOnlyWhenPoppedOut) {
  TestHost outside("outside_tabs");
  View& mail = client.Show(std::make_shared<NotesTab>(), outside.Load("mail"));
  // Outside a meeting, position 2 yields no menu at all and position 1 yields one item.
  MoveTo(2, "mail");
  EXPECT_TRUE(mail[Tab::kPropMenuItems].IsNull());
  MoveTo(1, "mail");
  EXPECT_EQ(mail[Tab::kPropMenuItems].Size(), 1u);
  client.Fire(models::kOutsideSidebarApps, kOpenedAppsUpdated);
  EXPECT_EQ(mail[Tab::kPropMenuItems], Map("[]"));

  for (const bool in_meeting : {false, true}) {
    mail.writes.clear();
    mail.Detach();
    EXPECT_THAT(mail.writes, Not(Contains(Key(Tab::kPropItemInfo))));  // The derived class may have released its title.
    client.Answer(models::in_meeting::kIsInMeeting, in_meeting);
    mail.Attach();
    // These events concern the meeting. A tab outside it must keep its empty menu and its visible
    // button, whatever kIsInMeeting says.
    client.Fire(models::in_meeting::kMovedToWaitingRoom);
    client.Fire(models::in_meeting::kMovedToMeetingRoom);
    client.Run();
    EXPECT_EQ(mail[Tab::kPropMenuItems], Map("[]"));
    EXPECT_EQ(mail[Tab::kPropMenuButtonVisible], true);
  }

  mail.Act(Tab::kActionClickClose);
  EXPECT_THAT(client.Calls(models::kOutsideSidebarApps, kCloseApp), ElementsAre(Map(R"({"extension_id": "mail"})")));
}

TEST_F(SidebarTabs, FollowTheGalleryOnlyOnThePresenterView) {
  // Sets both inputs, fires the event and returns what the view holds afterwards. The result is
  // null until the tab is at position 32.
  const auto gallery_on_right = [this](int type, int layout) {
    client.Answer(models::meeting_settings::kGetGalleryPositionType, type);
    client.Answer(models::main_window::kGetLayoutType, layout);
    client.Fire(models::meeting_settings::kGalleryPositionTypeChanged);
    return view[Tab::kPropGalleryOnRight];
  };
  EXPECT_TRUE(gallery_on_right(1, 1).IsNull());
  MoveTo(32);
  // The move alone publishes the value, from the answers 1 and 1 of the call above. Of the later
  // pairs, only type 2 with layout 1 puts the gallery on the right.
  EXPECT_EQ(view[Tab::kPropGalleryOnRight], true);
  EXPECT_EQ(gallery_on_right(3, 1), false);
  EXPECT_EQ(gallery_on_right(2, 1), true);
  EXPECT_EQ(gallery_on_right(2, 2), false);
}

TEST_F(SidebarTabs, PublishANewTitleWhenRefreshed) {
  tab->title = "Minutes";
  tab->RefreshUI();
  EXPECT_EQ(view[Tab::kPropItemInfo]["SidebarTabBaseItemItemInfoFields_kStringItemInfoTitle"], "Minutes");
}

TEST_F(SidebarTabs, RefreshTheirTitleForAudienceChanges) {
  const Variant changed = Map(R"({"allow_look_audience_count": true})");
  view.writes.clear();
  client.Fire(models::meeting_settings::kSettingsUpdated, changed);
  EXPECT_THAT(view.writes, IsEmpty());
  // The same change wrote nothing before this answer. Of the three events that follow, the
  // unrelated setting is ignored, which leaves two writes of the item info.
  client.Answer(models::members::kGetSelf, Map(R"({"role_type": 7})"));
  client.Fire(models::meeting_settings::kSettingsUpdated, Map(R"({"other": true})"));
  client.Fire(models::meeting_settings::kSettingsUpdated, changed);
  client.Fire(models::attendance::kAttendeeCountUpdated);
  EXPECT_THAT(view.writes, ElementsAre(Key(Tab::kPropItemInfo), Key(Tab::kPropItemInfo)));
}

TEST_F(SidebarTabs, AlwaysPublishTheRedDotButLogOnlyChanges) {
  view.writes.clear();
  client.TakeLog();
  // The dot starts out hidden, so the first call changes nothing, the second is logged and the
  // third repeats it. All three still reach the view.
  for (bool visible : {false, true, true}) tab->SetPropForBooleanRedDotVisible(visible);
  EXPECT_THAT(view.writes, SizeIs(3));
  EXPECT_EQ(view[Tab::kPropRedDotVisible], true);
  EXPECT_THAT(client.TakeLog(),
              ElementsAre("extension id = notes, contributes id = host, red dot visible changed = 1"));
}

}  // namespace
}  // namespace velmo
