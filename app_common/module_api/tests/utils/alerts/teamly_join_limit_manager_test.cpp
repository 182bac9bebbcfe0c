/*
 * Checks the join limit alert from the server's parameters to the outcome of a press: which
 * buttons appear, whether the meeting is left, where a purchase or another meeting opens, and what
 * is reported. The fake client's answers stand for the state of the account, the login and the
 * meeting, so they are set before the alert is shown or, to imitate a change in between, before
 * the press. The delegate records "quit" and "goto" with the meeting id. Its answer to "goto"
 * decides whether the application has to open the meeting itself.
 */
#include "module_api/utils/alerts/teamly_join_limit_manager.h"

#include <algorithm>
#include <string>

#include "build_settings.h"
#include "framework/models/account.h"
#include "framework/models/application.h"
#include "framework/models/in_meeting.h"
#include "framework/models/login.h"
#include "framework/models/login_ticket.h"
#include "framework/models/room_switch.h"
#include "manager_fixture.h"
#include "module_api/utils/foundation/localized_text.h"
#include "util/crypto.h"
#include "util/system.h"

namespace velmo {
namespace {

using framework::UIViewModel;
using models::application::kOpenMeetingInTeamly;
using platform_test::Map;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;
using testing::StartsWith;
using Scene = TeamylMeetingAlertDataReportScene;
using Source = TeamlyMeetingJoinLimitAlertSourceType;

// The purchase tests build their links on this host, in the forms the manager is expected to open
// or rewrite.
const std::string kSite = std::string("https://") + velmo_common::build_settings::kWebHost;

// `buttons` selects the texts that the server sends: P(urchase), T(eamly) and K(now). Each text is its letter.
Variant Params(int scene, const std::string& buttons) {
  // The meeting id "7" is the one that appears in the expected "goto 7". It names the meeting to
  // open, not the one the user is in.
  Variant params = VariantMap{{"scene", scene}, {"meeting_id", "7"}, {"purchase_url", "https://shop.example/buy"}};
  for (const auto& [letter, key] : {std::pair("P", "purchase_button"), {"T", "teamly_button"}, {"K", "know_button"}}) {
    if (buttons.find(letter) != std::string::npos) params.Set(key, letter);
  }
  return params;
}

// Presses reach the manager through the alert of the fake client, and its callbacks end up in the
// fixture's list of notifications. The defaults of Show() describe a non-modal alert inside a
// meeting, the case in which pressing a button can also leave that meeting.
struct TeamlyJoinLimit
    : ManagerFixture<ShowTeamlyMeetingJoinLimitAlertManager, IShowTeamlyMeetingJoinLimitAlertManagerDelegate> {
  void TeamlyMeetingJoinLimitQuitMeeting() override { Notify("quit"); }
  // The return value tells the manager whether the delegate opened the meeting. With false, the
  // manager turns to kOpenMeetingInTeamly.
  bool TeamlyMeetingJoinLimitGotoTeamlyMeeting(Variant* meeting) override {
    Notify("goto " + meeting->GetString("meeting_id"));
    return opens_meeting;
  }

  void Show(const Variant& params, Source source = Source::kInMeeting, bool modal = false) {
    manager->ShowTeamlyMeetingJoinLimitAlert(&params, source, false, modal);
  }

  // Scene 1 with only the purchase text puts the purchase on the positive button, so one press
  // starts it with the given URL.
  void Purchase(const std::string& url) {
    Variant params = Params(1, "P");
    params.Set("purchase_url", url);
    Show(params);
    LastAlert().Press(UIViewModel::kPositive);
  }

  bool opens_meeting = false;
};

// The check_title of the parameters must not show up in any setting, and the only button text
// becomes the positive button, with no negative text set.
TEST_F(TeamlyJoinLimit, ShowsTheTextsOfTheServer) {
  Show(Map(R"({"scene": 1, "title": "Limit", "content": "Text", "check_title": "Other", "know_button": "OK"})"));
  EXPECT_TRUE(LastAlert().shown);
  EXPECT_EQ(LastAlert().settings, Map(R"({"SetTitle": "Limit", "SetContent": "Text", "SetPositiveText": "OK",
      "SetTopMost": true, "SetPriority": 75004, "setAlignment": 0, "SetAutoDismiss": false, "SetType": 5,
      "SetShowCloseBtn": true, "SetCloseBtnClickClose": true})"));

  // A modal alert is not made topmost as well; the two settings exclude each other.
  Show(Params(1, "K"), Source::kInMeeting, /*modal=*/true);
  EXPECT_EQ(LastAlert().settings["SetModal"], true);
  EXPECT_FALSE(LastAlert().settings.Has("SetTopMost"));
}

// Each scene has its own order of candidates, and the first two that have a text become the
// positive and the negative button. Scene 1 takes P, T, K, so "PTK" gives "P|T" and K is dropped,
// while "TK" moves up to "T|K". Scene 2 ignores P, and scene 4 accepts only K, so "PT" leaves it
// without buttons.
TEST_F(TeamlyJoinLimit, SceneSelectsTheButtons) {
  const struct {
    int scene;
    const char *sent, *shown;
  } cases[] = {{1, "PTK", "P|T"}, {3, "PK", "P|K"}, {1, "P", "P|"},   {1, "TK", "T|K"}, {2, "PTK", "T|K"},
               {2, "PT", "T|"},   {2, "PK", "K|"},  {4, "PTK", "K|"}, {4, "PT", "|"}};
  for (const auto& test : cases) {
    Show(Params(test.scene, test.sent));
    const Variant& alert = LastAlert().settings;
    EXPECT_EQ(alert.GetString("SetPositiveText") + "|" + alert.GetString("SetNegativeText"), test.shown)
        << test.scene << test.sent;
  }
}

// A request is checked before the open alert is replaced. Scenes 0 and 5, parameters that aren't a
// map, null parameters and a missing view model all leave the first alert open. Scene 5 also
// carries a pop-up type that would be reported for a valid alert, so the empty event list shows
// that a refused request reports nothing.
TEST_F(TeamlyJoinLimit, InvalidRequestKeepsTheOpenAlert) {
  Show(Params(1, "K"));
  for (const char* params : {R"({"scene": 0})", R"({"scene": 5, "transition_pop_up_type": 1})", "[1]"}) {
    Show(Map(params));
  }
  manager->ShowTeamlyMeetingJoinLimitAlert(nullptr, Source::kInMeeting, false, false);
  manager->SetViewModel(nullptr);
  Show(Params(1, "K"));
  EXPECT_THAT(client.alerts, SizeIs(1));
  EXPECT_FALSE(LastAlert().closed);
  EXPECT_THAT(client.events, IsEmpty());
}

// The source decides about leaving: from kInMeeting, opening the other meeting quits first, so
// "quit" precedes "goto 7"; from kCloseOnPurchase there is no "quit". A purchase closes the alert
// only for kCloseOnPurchase. K quits as the second button beside T, but as the only button it just
// closes the alert. The neutral button has no meaning here and leaves the alert open.
TEST_F(TeamlyJoinLimit, ButtonsNotifyTheDelegateAndCloseTheAlert) {
  const struct {
    const char* buttons;
    Source source;
    int pressed;
    const char* notifications;
    bool closes;
  } cases[] = {
      {"PT", Source::kInMeeting, UIViewModel::kPositive, "", false},
      {"PT", Source::kCloseOnPurchase, UIViewModel::kPositive, "", true},
      {"PT", Source::kInMeeting, UIViewModel::kNegative, "quit,goto 7", true},
      {"TK", Source::kInMeeting, UIViewModel::kPositive, "quit,goto 7", true},
      {"TK", Source::kCloseOnPurchase, UIViewModel::kPositive, "goto 7", true},
      {"TK", Source::kInMeeting, UIViewModel::kNegative, "quit", true},
      {"TK", Source::kCloseOnPurchase, UIViewModel::kNegative, "", true},
      {"K", Source::kInMeeting, UIViewModel::kPositive, "", true},
      {"K", Source::kInMeeting, UIViewModel::kClose, "quit", true},
      {"K", Source::kCloseOnPurchase, UIViewModel::kClose, "", true},
      {"TK", Source::kInMeeting, UIViewModel::kNeutral, "", false},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(&test - cases);
    Show(Params(1, test.buttons), test.source);
    LastAlert().Press(test.pressed);
    EXPECT_EQ(TakeNotifications(), test.notifications);
    EXPECT_EQ(LastAlert().closed, test.closes);
  }
}

// Three presses lead to one call of the application: the delegate handles the first meeting,
// declines the second, and the third alert has no meeting id, so it reaches neither the delegate
// nor the application.
TEST_F(TeamlyJoinLimit, ApplicationOpensTheMeetingUnlessTheDelegateDoes) {
  const Variant params =
      Map(R"({"scene": 2, "teamly_button": "T", "meeting_id": "7", "meeting_code": 1, "meeting_subject": "Plans"})");
  for (const bool handled : {true, false}) {
    opens_meeting = handled;
    Show(params, Source::kCloseOnPurchase);
    LastAlert().Press(UIViewModel::kPositive);
  }
  Show(Map(R"({"scene": 2, "teamly_button": "T"})"), Source::kCloseOnPurchase);
  LastAlert().Press(UIViewModel::kPositive);

  EXPECT_EQ(TakeNotifications(), "goto 7,goto 7");
  EXPECT_THAT(client.Calls(kOpenMeetingInTeamly),
              ElementsAre(Map(R"({"meeting_id": "7", "meeting_code": "", "meeting_subject": "Plans"})")));
}

// Each alert keeps its own parameters and source. The late press on the first one gives "goto 7"
// without "quit", although the current alert has meeting 8 and would quit.
TEST_F(TeamlyJoinLimit, LatePressActsOnItsOwnAlert) {
  Show(Params(2, "T"), Source::kCloseOnPurchase);
  Variant second = Params(2, "T");
  second.Set("meeting_id", "8");
  Show(second, Source::kInMeeting);
  EXPECT_TRUE(client.alerts[0].closed);

  client.alerts[0].Press(UIViewModel::kPositive);
  EXPECT_EQ(TakeNotifications(), "goto 7");
  EXPECT_FALSE(client.alerts[1].closed);
  // Showing a third alert must close the second, which proves that the late press didn't make the
  // manager lose track of its current alert.
  Show(second);
  EXPECT_TRUE(client.alerts[1].closed);
}

// A press acts only if the user is still where the alert was shown. Moving from meeting 1 to 2, or
// starting to join another, silences both buttons, while having left meeting 1 or switching rooms
// does not. An alert shown outside a meeting must not quit one entered later. In each case the
// press still closes the alert.
TEST_F(TeamlyJoinLimit, AnAlertNeitherLeavesNorReplacesAnotherMeeting) {
  // These stand for a meeting id. The id of the meeting that is being joined isn't known yet.
  constexpr int kNone = 0, kJoining = -1, kSwitchingRooms = -2;
  // Only positive values count as being in a meeting. The negative markers set their own flag and
  // are clamped to the id 0, so a joined meeting can't be recognised by its id yet.
  const auto enter = [&](int meeting_id) {
    client.Answer(models::in_meeting::kIsInMeeting, meeting_id > 0);
    client.Answer(models::in_meeting::kIsJoining, meeting_id == kJoining);
    client.Answer(models::room_switch::kIsSwitching, meeting_id == kSwitchingRooms);
    client.Answer(models::in_meeting::kGetCurrentMeeting,
                  VariantMap{{"meeting_item", VariantMap{{"meeting_id", std::max(meeting_id, 0)}}}});
  };
  const struct {
    int shown_in, pressed_in;
    const char *on_goto, *on_close;
  } cases[] = {
      {1, 1, "quit,goto 7", "quit"},
      {1, 2, "", ""},
      {1, kNone, "quit,goto 7", "quit"},
      {1, kJoining, "", ""},
      {1, kSwitchingRooms, "quit,goto 7", "quit"},
      {kNone, 1, "", ""},
      {kJoining, kNone, "quit,goto 7", "quit"},  // The join was refused, and its page is still open.
  };
  for (const auto& test : cases) {
    for (const bool is_goto : {true, false}) {
      SCOPED_TRACE(testing::Message() << test.shown_in << " " << test.pressed_in << " " << is_goto);
      enter(test.shown_in);
      Show(Params(2, "TK"));
      // The view is detached and attached again around the change, so the alert has to remember
      // where it was shown across that gap.
      manager->SetViewDetached();
      enter(test.pressed_in);
      manager->SetViewAttached();
      LastAlert().Press(is_goto ? UIViewModel::kPositive : UIViewModel::kClose);
      EXPECT_EQ(TakeNotifications(), is_goto ? test.on_goto : test.on_close);
      EXPECT_TRUE(LastAlert().closed);
    }
  }
}

// Being admitted from joining or from the waiting room is the same visit, so the alert still quits
// afterwards. This differs from an alert shown with no meeting at all, which must not quit one
// entered later. The current meeting is answered in two ways before the admission, as its id may
// or may not be known by then.
TEST_F(TeamlyJoinLimit, AnAlertFromBeforeTheAdmissionWorksAfterIt) {
  const char* known_meeting = R"({"meeting_item": {"meeting_id": 1}})";
  for (const auto state : {models::in_meeting::kIsJoining, models::in_meeting::kGetWaitingRoomState}) {
    for (const char* current_meeting : {"", known_meeting}) {
      SCOPED_TRACE(testing::Message() << state << current_meeting);
      client.Answer(models::in_meeting::kIsInMeeting, false);
      client.Answer(state, 1);
      client.Answer(models::in_meeting::kGetCurrentMeeting, Map(current_meeting));
      Show(Params(2, "TK"));

      client.Answer(models::in_meeting::kIsInMeeting, true);
      client.Answer(state, false);
      client.Answer(models::in_meeting::kGetCurrentMeeting, Map(known_meeting));
      LastAlert().Press(UIViewModel::kClose);
      EXPECT_EQ(TakeNotifications(), "quit");
    }
  }
}

// The delegate destroys the manager inside "quit", before the meeting is opened. The rest of the
// press must therefore not depend on the manager: there is no "goto" any more, but the application
// still gets the meeting id. The second press does nothing, so there is exactly one call.
TEST_F(TeamlyJoinLimit, OpensTheMeetingEvenIfQuittingDestroysTheManager) {
  destroy_on = "quit";
  Show(Params(2, "T"));
  LastAlert().Press(UIViewModel::kPositive);
  LastAlert().Press(UIViewModel::kPositive);
  EXPECT_EQ(TakeNotifications(), "quit");
  EXPECT_THAT(client.Calls(kOpenMeetingInTeamly), ElementsAre(Map(R"({"meeting_id": "7"})")));
}

// The account type is left unanswered here, and the purchase goes to the system browser instead of
// a window of the application. The escaped "&" in the plan must stay escaped, or the link would
// gain a second parameter.
TEST_F(TeamlyJoinLimit, PayingAccountPurchasesInTheBrowser) {
  const std::string url = kSite + "/buy?plan=a%26b";
  Purchase(url);
  EXPECT_THAT(client.Last("system::Open").GetString("address"), StartsWith(url));

  // With a ticket, the browser opens an address that carries the ticket and has the purchase link
  // as redirect_url. The link is encoded as a whole, so its own query can't mix with the outer
  // one.
  client.Answer(models::login_ticket::kGetTicketForPage, "ticket");
  Purchase(url);
  EXPECT_THAT(client.Last("system::Open").GetString("address"),
              HasSubstr("client_key=ticket&redirect_url=" + util::crypto::RawUrlEncode(url)));
  EXPECT_THAT(client.Pages(framework::PageStack::kWindow), IsEmpty());
}

TEST_F(TeamlyJoinLimit, ReportsThePurchaseClickAfterThePageWasOpened) {
  // Starts at 1 so that the check for 0 fails if the page is never opened.
  size_t events_before_page = 1;
  // The replacement for opening the page notes how many events exist at that moment and destroys
  // the manager. The click must still be reported afterwards, so the report can't rely on the
  // manager being alive.
  client.Answer(util::system::Open, [&](const std::string&, const std::function<void(bool)>&) {
    events_before_page = client.events.size();
    manager.reset();  // The alert's page may close when another one opens.
  });
  Purchase(kSite + "/buy");
  EXPECT_EQ(events_before_page, 0u);
  EXPECT_THAT(client.events, SizeIs(1));
}

// Account type 0 sends the purchase to a window inside the application. Without a configured
// address, the path "/buy" becomes "/v2/buy/vip" and the query is kept.
TEST_F(TeamlyJoinLimit, FreeAccountPurchasesInThePayWindow) {
  client.Answer(models::account::kGetAccountType, Map(R"({"account_type": 0})"));
  client.texts = {{0xDD70591E_id, "Buy {app_name}"}, {0xDD7E21D7_id, "Velmo"}};
  Purchase(kSite + "/buy?plan=1");
  const Variant push = client.Last("Navigator::PushWithInstanceId");
  EXPECT_EQ(push["instance_id"], "PayRelation_id");
  EXPECT_THAT(push["parameters"].GetString("url"), StartsWith(kSite + "/v2/buy/vip?plan=1"));
  const Variant window = Map(R"({"web_view_title": "Buy Velmo", "wnd_size_width": 680, "wnd_size_height": 627,
      "show_max_btn": false, "show_min_btn": false, "fix_size": true, "hide_toolbar": true, "top_most": true})");
  // Compares only the listed parameters, so the window may receive others, such as the URL checked
  // above.
  for (const auto& [key, value] : window.AsMap()) EXPECT_EQ(push["parameters"][key], value) << key;

  const struct {
    std::string ticket, configured, purchase, opened;
  } cases[] = {
      {"ticket", "https://pay.example/p", kSite + "/buy?plan=a%26b", "https://pay.example/p?plan=a%26b"},
      {"", "https://pay.example/p", kSite + "/buy?plan=a%26b", "https://pay.example/p?plan=a%26b"},
      {"ticket", "https://pay.example/p", kSite + "/buy?plan=1&redirect_url=%2Fdone",
       "https://pay.example/p?plan=1&redirect_url=%2Fdone"},
      {"", "https://pay.example/p", kSite + "/buy?plan=1&redirect_url=%2Fdone",
       "https://pay.example/p?plan=1&redirect_url=%2Fdone"},
      {"ticket", "https://pay.example/p", kSite + "/buy", "https://pay.example/p"},
      {"ticket", "https://pay.example/p", "no URL?a=1", "https://pay.example/p"},
      {"ticket", "https://pay.example/p?v=2", kSite + "/buy?plan=1", "https://pay.example/p?v=2&plan=1"},
  };
  // A configured address replaces the one of the purchase link but takes over its query, joined
  // with "&" if it already has one: "?v=2" and "plan=1" give "?v=2&plan=1". Escapes and a
  // redirect_url pass through unchanged, the ticket is not added, and the query of a text that
  // isn't a URL is dropped.
  for (const auto& test : cases) {
    client.Answer(models::login_ticket::kGetTicketForPage, test.ticket);
    client.SetSwitch("pay_relation", "pay_purchase_window", test.configured);
    Purchase(test.purchase);
    EXPECT_EQ(client.Last("Navigator::PushWithInstanceId")["parameters"]["url"], test.opened);
  }
  EXPECT_THAT(client.Calls("system::Open"), IsEmpty());
}

// The pop-up type selects the event names, and such an alert reports both its exposure and its
// click. The creator sent with the parameters is only the fallback: once the current meeting names
// "host", that is reported. The company id then comes from the meeting too, and stays empty there
// rather than pairing "host" with "corp".
TEST_F(TeamlyJoinLimit, GrayPeriodAlertReportsTheCreatorOfTheCurrentMeeting) {
  Variant params = Map(R"({"scene": 1, "creator_uid": "sent", "creator_appid": "corp", "transition_pop_up_type": 1})");
  Show(params);
  LastAlert().Press(UIViewModel::kClose);
  client.Answer(models::in_meeting::kGetCurrentMeeting, Map(R"({"meeting_item": {"creator_uid": "host"}})"));
  params.Set("transition_pop_up_type", 2);
  Show(params);
  LastAlert().Press(UIViewModel::kClose);

  std::vector<std::string> reports;
  for (auto& [name, properties] : client.events) {
    reports.push_back(name + " " + properties["creator_uid"] + "/" + properties["creator_corp_id"]);
  }
  EXPECT_THAT(reports, ElementsAre("e#gray_period_inmeeting_crossmeeting_buy_pop#all#exposure sent/corp",
                                   "e#gray_period_inmeeting_crossmeeting_buy_pop#pc#click sent/corp",
                                   "e#gray_period_meeting_limit_buy_pop#all#exposure host/",
                                   "e#gray_period_meeting_limit_buy_pop#pc#click host/"));
}

// The reported number depends on the button, the scene and the role together. The purchase button
// in kCrossMeeting gives 1 for account roles 1 and 2, 2 for role 3 in a personal account and 0 for
// role 3 otherwise, hence "1120". Other rows, such as "3333", don't depend on the role at all.
TEST_F(TeamlyJoinLimit, ReportedButtonDependsOnSceneAndRole) {
  // `numbers` lists what is reported for the roles "1", "8", "3" and "2". Without buttons, the alert is closed.
  const struct {
    Scene scene;
    std::string button, numbers, event;
  } cases[] = {
      {Scene::kCrossMeeting, "P", "1120", "e#inmeeting_crossmeeting_buy_pop#pc#click"},
      {Scene::kNone, "T", "3333", ""},
      {Scene::kScheduleMeeting, "K", "7764", "e#schedule_meeting_buy_pop#mobile#click"},
      {Scene::kGrayPeriodCrossMeeting, "K", "4464", "e#gray_period_inmeeting_crossmeeting_buy_pop#pc#click"},
      {Scene::kGrayPeriodMeetingLimit, "K", "3333", "e#gray_period_meeting_limit_buy_pop#pc#click"},
      {Scene::kGrayPeriodMeetingLimit, "", "4444", "e#gray_period_meeting_limit_buy_pop#pc#click"},
      {Scene::kCrossMeeting, "", "5555", "e#inmeeting_crossmeeting_buy_pop#pc#click"},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(&test - cases);
    // Events pile up in the client, and those of the previous scene would fail the name check
    // below.
    client.events.clear();
    manager->SetDataReportScene(test.scene);
    // The order of these pairs is the order of the digits in `numbers`. Role 3 appears twice
    // because only the kind of account tells its two cases apart.
    for (const auto& [role, is_personal] : {std::pair(1, false), {2, false}, {3, true}, {3, false}}) {
      client.Answer(models::login::kGetAccountRole, role);
      client.Answer(models::account::kIsPersonalAccount, is_personal);
      Show(Params(1, test.button));
      LastAlert().Press(test.button.empty() ? UIViewModel::kClose : UIViewModel::kPositive);
    }
    // Each alert must add exactly one event, so four alerts give four digits, and an extra or
    // missing report changes the length of the text. The number is stored under action_button for
    // kGrayPeriodMeetingLimit and under crossmeeting_button for the other scenes tested.
    std::string numbers;
    for (auto& [name, properties] : client.events) {
      EXPECT_EQ(name, test.event);
      numbers += properties[test.scene == Scene::kGrayPeriodMeetingLimit ? "action_button" : "crossmeeting_button"];
    }
    EXPECT_EQ(numbers, test.numbers);
  }
}

}  // namespace
}  // namespace velmo
