/*
 * Drives a base view model for joining meetings through a small concrete page and a fake client
 * that answers queries, records calls and fires events. A click passes through the login, an alert
 * about a running recording, a check by the in-meeting module and its confirmation event, then an
 * alert if a meeting is running, and ends in a push of the meeting page. Pages shown on the same
 * client compete, and the latest join replaces the earlier one at whichever step that one waits.
 * The later tests cover a guide window that opens on hover and closes once the pointer has left
 * both offer and guide.
 */
#include "module_api/viewmodel/join/join_meeting_base_view_model.h"

#include <gmock/gmock.h>

#include <cmath>
#include <functional>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "framework/models/account.h"
#include "framework/models/authorization.h"
#include "framework/models/in_meeting.h"
#include "framework/models/multi_device_pay_guide.h"
#include "framework/models/platform_channel.h"
#include "framework/models/recording.h"
#include "framework/models/room_switch.h"
#include "framework/navigator.h"
#include "testing/client.h"
#include "testing/table_model.h"
#include "velmosdk/services.h"
#include "velmosdk/types.h"
#include "viewmodel/join_page.h"

namespace velmo {
namespace {

namespace in_meeting = models::in_meeting;
namespace pay_guide = models::multi_device_pay_guide;
using framework::PageStack;
using framework::UIViewModel;
using platform_test::Map;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

constexpr char kInMeetingPage[] = "velmo://page/inmeeting";
constexpr char kPayGuidePage[] = "velmo://page/multi_pay_guide";

class HomePage : public JoinMeetingBaseViewModel {
 public:
  enum Action { kJoin = 1, kJoinFromOtherDevice = 2, kJoinWithBothDevices = 3 };

  // The three join actions dereference their arguments, so a test has to pass a map with them.
  void HandleAction(int action, const Variant* arguments) override {
    if (action == kJoin) return NormalJoin(*arguments);
    if (action == kJoinFromOtherDevice) return SwitchDeviceJoin(*arguments);
    if (action == kJoinWithBothDevices) return MultiDeviceJoin(*arguments);
    // The hover and move actions of the pay guide take this path; without it the guide would not
    // open in the tests.
    JoinMeetingBaseViewModel::HandleAction(action, arguments);
  }

  // Decides the scene that the pay guide is opened with: 44 gives scene 1, 43 gives scene 2, and 1
  // gives an empty value.
  int join_from = 44;
  std::vector<std::string> opened;  // The hook calls, and the URLs to open.
  // A counter rather than a flag, so that a page which is told twice about one cancelled join is
  // noticed.
  int cancellations = 0;

 protected:
  // Both hooks append to the list that also takes the URLs, which lets a test check their order as
  // well as their number.
  void OnWillNavigateToInMeeting(const Variant&) override { opened.push_back("will"); }
  void OnDidNavigateToInMeeting(const Variant&) override { opened.push_back("did"); }
  // The hover arguments in these tests carry no is_member, which reads as false and therefore
  // permits the guide.
  bool CanShowMultiDevicePayGuide(const Variant* hover) override { return !hover->GetBoolean("is_member"); }
  // Ends up in the parameters of the guide window. The join itself takes its id from the arguments
  // of the click, for example 77.
  uint64_t ExtractMeetingId(const Variant*) override { return 42; }
  // Scene 2 stands for somebody else's guide; events for scenes 1 and 3 are handled by this page.
  bool IsMyScene(int scene) override { return scene != 2; }
  void OpenMultiDeviceJoinPayPageDesktop(const std::string& url) override { opened.push_back(url); }
  bool JoinNewMeetingDidConfirm() override { return JoinMeetingBaseViewModel::JoinNewMeetingDidConfirm(); }
  void JoinNewMeetingDidCancel() override { ++cancellations; }
  int JoinFrom() override { return join_from; }
  std::string JoinFromScheme() override { return "velmo://page/home"; }
};

// Starts with a logged-in user and a module that accepts checks, so a click gets as far as the
// check and then waits until the test fires the confirmation. Tests change single answers to stop
// a join at another step.
struct Join : testing::Test {
  Join() {
    SetLogin(client, velmosdk::kAuthStateAuthorized, velmosdk::kAuthTypeUser);
    client.Answer(models::account::kGetProfile, Map(R"({"nick_name": "Ann"})"));
    client.Answer(in_meeting::kCheckNewJoin, true);
  }

  // Confirms the most recently checked join. Returns true if no subscriber consumed the event.
  bool Confirm() {
    const auto asked = client.Calls(in_meeting::kCheckNewJoin);
    // The event repeats the arguments of the check, including the subscriber token that ties it to
    // one join. If nothing was checked, an empty event is fired instead of reading from an empty
    // list.
    return client.Fire(in_meeting::kJoinConfirmed, asked.empty() ? Variant() : asked.back());
  }

  // Collects the codes from the recorded pushes in their order. Pushes of other pages are skipped,
  // and joins from earlier in a test stay in the list until client.calls is cleared.
  std::vector<std::string> JoinedMeetings() const {
    std::vector<std::string> codes;
    for (const auto& push : client.Calls("Navigator::Push")) {
      if (push["page"] == kInMeetingPage) codes.push_back(push["parameters"].GetString("meeting_code"));
    }
    return codes;
  }

  // Members are initialized in this order: the initializer of view needs both the client and the
  // page. The body of the constructor runs later, so the page is shown before the login is set.
  platform_test::Client client;
  std::shared_ptr<HomePage> page = std::make_shared<HomePage>();
  platform_test::View& view = client.Show(page);
};

TEST_F(Join, OpensTheMeetingOnceItIsConfirmed) {
  struct Case {
    HomePage::Action action;
    int join_meeting_type;
  };
  for (const auto& test :
       {Case{HomePage::kJoin, 0}, {HomePage::kJoinFromOtherDevice, 1}, {HomePage::kJoinWithBothDevices, 2}}) {
    SCOPED_TRACE(test.action);
    view.Act(test.action, Map(R"({"meeting_code": "123456789", "meeting_id": 77, "subject": "Plans",
                                  "join_switch_instance": "phone"})"));
    Variant asked = client.Calls(in_meeting::kCheckNewJoin).back();
    // The token has no value the test could predict, so it is taken out after its presence is
    // confirmed. What remains has to match exactly, which shows that the meeting code is not part
    // of the check.
    EXPECT_TRUE(asked.Remove("subscriber_token"));
    EXPECT_EQ(asked, Map(R"({"meeting_id": 77, "meeting_subject": "Plans"})"));
    EXPECT_THAT(page->opened, IsEmpty());

    EXPECT_FALSE(Confirm());
    Variant expected = Map(R"({
        "from_native": true, "from_where": "velmo://page/home", "meeting_code": "123456789", "join_from": 44,
        "join_switch_instance": "phone",
        "data": {"nickname": "Ann", "meeting_item": {
            "meeting_code": "123456789", "meeting_id": 77, "subject": "Plans", "join_switch_instance": "phone",
            "join_from": 44, "quiet_switch": true}}})");
    // The type is expected twice, at the top level and inside the meeting item.
    expected.Set("join_meeting_type", test.join_meeting_type);
    expected["data"]["meeting_item"].Set("join_meeting_type", test.join_meeting_type);
    EXPECT_EQ(client.Last("Navigator::Push")["parameters"], expected);
    // The numeric id 77 is reported to the analytics service as a string.
    EXPECT_EQ(client.Last("IAnalyticsService::SetMeetingId")["meeting_id"], "77");
    EXPECT_THAT(page->opened, ElementsAre("will", "did"));
    page->opened.clear();

    // The same confirmation again finds no taker, because the first one used up the pending join.
    EXPECT_TRUE(Confirm()) << "no join is pending";
  }
}

TEST_F(Join, NeedsAMeetingCode) {
  view.Act(HomePage::kJoin, Map(R"({"meeting_id": 77})"));
  // Works whether the join stops before or after the check, since Confirm falls back to an empty
  // event. The test fixes the outcome, not the step at which the join ends.
  Confirm();
  EXPECT_THAT(JoinedMeetings(), IsEmpty());
  EXPECT_THAT(page->opened, IsEmpty());
}

TEST_F(Join, AsksBeforeItLeavesTheRunningMeeting) {
  client.Answer(in_meeting::kIsInMeeting, true);
  // The negative button has to come first: it leaves the list of joined meetings empty, which the
  // second round expects before its own button is pressed.
  for (int button : {UIViewModel::kNegative, UIViewModel::kPositive}) {
    view.Act(HomePage::kJoin, Map(R"({"meeting_code": "1"})"));
    Confirm();
    EXPECT_THAT(JoinedMeetings(), IsEmpty());
    ASSERT_FALSE(client.alerts.empty());
    EXPECT_EQ(client.alerts.back().settings["SetPriority"], 75000);
    client.alerts.back().Press(button);
  }
  EXPECT_THAT(JoinedMeetings(), ElementsAre("1"));

  view.Act(HomePage::kJoin, Map(R"({"meeting_code": "2"})"));
  Confirm();
  // The fixture and the view each hold the page, so both references have to go before it is
  // destroyed. The alert outlives it, and its button must then do nothing.
  page.reset();
  view.model.reset();
  client.alerts.back().Press(UIViewModel::kPositive);
  EXPECT_THAT(JoinedMeetings(), ElementsAre("1"));
}

TEST_F(Join, AsksBeforeItLeavesTheMeetingDuringARoomSwitch) {
  // No answer is set for kIsInMeeting here, so the switch between rooms has to be enough to bring
  // up the alert.
  client.Answer(models::room_switch::kIsSwitching, true);
  view.Act(HomePage::kJoin, Map(R"({"meeting_code": "1"})"));
  Confirm();
  EXPECT_THAT(JoinedMeetings(), IsEmpty());
  ASSERT_THAT(client.alerts, SizeIs(1));
  client.alerts[0].Press(UIViewModel::kPositive);
  EXPECT_THAT(JoinedMeetings(), ElementsAre("1"));
}

TEST_F(Join, JoinsTheLatestMeeting) {
  view.Act(HomePage::kJoin, Map(R"({"meeting_code": "1", "meeting_id": 1})"));
  view.Act(HomePage::kJoin, Map(R"({"meeting_code": "2", "meeting_id": 2})"));
  // Confirm replays the check of meeting 2. The first call is consumed and the second is not, so
  // the join of meeting 1 is not left waiting behind it.
  EXPECT_FALSE(Confirm());
  EXPECT_TRUE(Confirm());
  EXPECT_THAT(JoinedMeetings(), ElementsAre("2"));

  // The latest join also wins while the recording alert is open.
  client.Answer(models::recording::kIsQuickRecordRunning, true);
  view.Act(HomePage::kJoin, Map(R"({"meeting_code": "3", "meeting_id": 3})"));
  view.Act(HomePage::kJoin, Map(R"({"meeting_code": "4", "meeting_id": 4})"));
  // With a recording running, the check is held back until the user agrees in the alert, so the
  // last check recorded below is the one for meeting 4.
  client.alerts.back().Press(UIViewModel::kPositive);
  EXPECT_EQ(client.Calls(in_meeting::kCheckNewJoin).back()["meeting_id"], 4);
  Confirm();
  EXPECT_THAT(JoinedMeetings(), ElementsAre("2", "4"));
}

TEST_F(Join, AJoinThatWaitsForALoginClosesTheEarlierRecordingAlert) {
  client.Answer(models::recording::kIsQuickRecordRunning, true);
  view.Act(HomePage::kJoin, Map(R"({"meeting_code": "1", "meeting_id": 1})"));
  // The second click now has to wait for a login and shows no alert of its own yet. It must still
  // close the first alert, whose button could otherwise end the recording for a join that has been
  // replaced.
  SetLogin(client, velmosdk::kAuthStateNone, 0);
  view.Act(HomePage::kJoin, Map(R"({"meeting_code": "2", "meeting_id": 2})"));
  ASSERT_THAT(client.alerts, SizeIs(1));
  EXPECT_TRUE(client.alerts[0].closed);
  client.alerts[0].Press(UIViewModel::kPositive);
  EXPECT_THAT(client.Calls(models::recording::kEndQuickRecord), IsEmpty());

  // The event itself carries the new login, while the queried state is still logged out. The
  // recording alert of the second join follows the login, which makes it the second alert.
  client.Fire(models::authorization::kAuthStateChanged, Map(R"({"auth_state": 2, "auth_type": 1})"));
  ASSERT_THAT(client.alerts, SizeIs(2));
  client.alerts[1].Press(UIViewModel::kPositive);
  Confirm();
  EXPECT_THAT(JoinedMeetings(), ElementsAre("2"));
}

// Meeting 1 is confirmed late, after a click on meeting 2 that has not reached its own check.
// Neither may open: the first was replaced, and the second was not confirmed.
TEST_F(Join, AnEarlierConfirmationDoesNotOpenAMeetingThatWasNotChecked) {
  const auto ask_about_recording = [&] { client.Answer(models::recording::kIsQuickRecordRunning, true); };
  const struct {
    const char* second_join;
    std::function<void()> prepare;
    bool declines;
  } cases[] = {
      {"waits for the recording alert", ask_about_recording, false},
      {"was declined", ask_about_recording, true},
      {"waits for a login", [&] { SetLogin(client, velmosdk::kAuthStateNone, 0); }, false},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.second_join);
    client.Answer(models::recording::kIsQuickRecordRunning, false);
    view.Act(HomePage::kJoin, Map(R"({"meeting_code": "1", "meeting_id": 1})"));
    // Kept before the second click, because the test needs the token of the first join.
    const Variant confirmation = client.Calls(in_meeting::kCheckNewJoin).back();
    test.prepare();
    view.Act(HomePage::kJoin, Map(R"({"meeting_code": "2", "meeting_id": 2})"));
    if (test.declines) client.alerts.back().Press(UIViewModel::kNegative);
    client.Fire(in_meeting::kJoinConfirmed, confirmation);
    EXPECT_THAT(JoinedMeetings(), IsEmpty());
  }
}

// The in-meeting module refuses a check while another one is pending.
TEST_F(Join, OpensTheMeetingOfTheLatestClickIfItsCheckIsRefused) {
  // Covers a repeated click on the same meeting and a click on another one.
  for (const char* second : {"1", "2"}) {
    client.calls.clear();
    client.Answer(in_meeting::kCheckNewJoin, true);
    view.Act(HomePage::kJoin, Map(R"({"meeting_code": "1"})"));
    client.Answer(in_meeting::kCheckNewJoin, false);
    view.Act(HomePage::kJoin, VariantMap{{"meeting_code", second}});
    // Element 0 is the accepted check, as the calls were cleared at the start of the round. Its
    // token belongs to the first click, yet the meeting of the second is expected: with the codes
    // "1" and then "2", the page opens "2".
    client.Fire(in_meeting::kJoinConfirmed, client.Calls(in_meeting::kCheckNewJoin).at(0));
    EXPECT_THAT(JoinedMeetings(), ElementsAre(second));
  }
}

TEST_F(Join, SwitchAlertJoinsUnderTheNicknameOfTheCurrentAccount) {
  client.Answer(in_meeting::kIsInMeeting, true);
  view.Act(HomePage::kJoin, Map(R"({"meeting_code": "1"})"));
  Confirm();
  // The account changes while the alert is open. Expecting Bob shows that the nickname is read
  // when the button is pressed, not when the join was clicked.
  client.Answer(models::account::kGetProfile, Map(R"({"nick_name": "Bob"})"));
  client.alerts.back().Press(UIViewModel::kPositive);
  EXPECT_EQ(client.Last("Navigator::Push")["parameters"]["data"]["nickname"], "Bob");
}

TEST_F(Join, OnlyTheLatestSwitchAlertOpensAMeeting) {
  client.Answer(in_meeting::kIsInMeeting, true);
  for (const char* code : {"1", "2"}) {
    view.Act(HomePage::kJoin, VariantMap{{"meeting_code", code}});
    Confirm();
  }
  ASSERT_THAT(client.alerts, SizeIs(2));
  EXPECT_TRUE(client.alerts[0].closed);
  // Presses the closed alert too: it must have lost its effect, or meeting 1 would open before
  // meeting 2.
  for (const auto& alert : client.alerts) alert.Press(UIViewModel::kPositive);
  EXPECT_THAT(JoinedMeetings(), ElementsAre("2"));
}

// A second page from which the user joins while the first page's join is still under way.
TEST_F(Join, TheLatestJoinOfAllPagesWins) {
  auto& other = client.Show(std::make_shared<HomePage>());
  const Variant login = Map(R"({"auth_state": 2, "auth_type": 1})");
  // Each case stops the first page's join at a different step. prepare runs before its click;
  // go_on then moves it further or removes the obstacle, so that the second page's join meets no
  // alert.
  const struct {
    const char* first_join;
    std::function<void()> prepare, go_on;
    bool hears_cancellation;
  } cases[] = {
      {"waits for the login", [&] { SetLogin(client, velmosdk::kAuthStateNone, 0); }, [] {}, true},
      {"is still being checked", [] {}, [] {}, true},
      {"waits for the recording alert", [&] { client.Answer(models::recording::kIsQuickRecordRunning, true); },
       [&] { client.Answer(models::recording::kIsQuickRecordRunning, false); }, true},
      {"waits for the switch alert", [&] { client.Answer(in_meeting::kIsInMeeting, true); },
       [&] {
         Confirm();
         client.Answer(in_meeting::kIsInMeeting, false);
       },
       false},  // The join has already been confirmed.
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.first_join);
    client.calls.clear();
    client.alerts.clear();
    test.prepare();
    view.Act(HomePage::kJoin, Map(R"({"meeting_code": "1", "meeting_id": 1})"));
    test.go_on();
    other.Act(HomePage::kJoin, Map(R"({"meeting_code": "2", "meeting_id": 2})"));
    // Needed by the login case, in which both pages are waiting at this point. In the other cases
    // the user is logged in already.
    SetLogin(client, velmosdk::kAuthStateAuthorized, velmosdk::kAuthTypeUser);
    client.Fire(models::authorization::kAuthStateChanged, login);
    for (const auto& alert : client.alerts) {
      EXPECT_TRUE(alert.closed);
      alert.Press(UIViewModel::kPositive);
    }
    // Replays the checks of both pages. If the first page still accepted its token, "1" would show
    // up among the joined meetings.
    for (const Variant& check : client.Calls(in_meeting::kCheckNewJoin)) client.Fire(in_meeting::kJoinConfirmed, check);
    EXPECT_THAT(JoinedMeetings(), ElementsAre("2"));
    // Compares a count with a bool, so true demands exactly one call. The exchange also resets the
    // counter for the next case.
    EXPECT_EQ(std::exchange(page->cancellations, 0), test.hears_cancellation);
  }
}

// The user clicks on the same meeting in two windows. The second round checks that the first leaves nothing behind.
TEST_F(Join, ARefusedJoinDoesNotEndThatOfAnotherPage) {
  auto& other = client.Show(std::make_shared<HomePage>());
  for (int i = 0; i < 2; ++i) {
    client.calls.clear();
    client.Answer(in_meeting::kCheckNewJoin, true);
    view.Act(HomePage::kJoin, Map(R"({"meeting_code": "1", "meeting_id": 1})"));
    client.Answer(in_meeting::kCheckNewJoin, false);
    other.Act(HomePage::kJoin, Map(R"({"meeting_code": "1", "meeting_id": 1})"));
    // Confirms the accepted check of the first page. The refusal that the other page received in
    // the meantime must not have cancelled this join, although both are for the same meeting.
    client.Fire(in_meeting::kJoinConfirmed, client.Calls(in_meeting::kCheckNewJoin).at(0));
    EXPECT_THAT(JoinedMeetings(), ElementsAre("1"));

    client.Answer(in_meeting::kCheckNewJoin, true);
    // The refused page can join normally afterwards, which adds the second "1" to the list.
    other.Act(HomePage::kJoin, Map(R"({"meeting_code": "1", "meeting_id": 1})"));
    Confirm();
    EXPECT_THAT(JoinedMeetings(), ElementsAre("1", "1"));
  }
  EXPECT_EQ(page->cancellations, 0);
}

TEST_F(Join, APageThatWasClosedDuringTheLoginDoesNotCount) {
  auto& other = client.Show(std::make_shared<HomePage>());
  SetLogin(client, velmosdk::kAuthStateNone, 0);
  view.Act(HomePage::kJoin, Map(R"({"meeting_code": "1"})"));
  other.Act(HomePage::kJoin, Map(R"({"meeting_code": "2"})"));
  // Destroys the page with the latest join while both wait for the login. The earlier join is then
  // the latest one left, so meeting 1 opens.
  other.model.reset();
  SetLogin(client, velmosdk::kAuthStateAuthorized, velmosdk::kAuthTypeUser);
  client.Fire(models::authorization::kAuthStateChanged, Map(R"({"auth_state": 2, "auth_type": 1})"));
  Confirm();
  EXPECT_THAT(JoinedMeetings(), ElementsAre("1"));
}

TEST_F(Join, ALaterSwitchAlertReplacesThatOfAnotherPage) {
  client.Answer(in_meeting::kIsInMeeting, true);
  // The confirmation fires before the check returns, so a page has to record its join before it
  // asks. If it did so afterwards, the event would find nothing to confirm and no alert would
  // appear.
  client.Answer(in_meeting::kCheckNewJoin, [&](const Variant* check, Variant*) {
    client.Fire(in_meeting::kJoinConfirmed, *check);  // The answer may arrive during the call.
    return true;
  });
  view.Act(HomePage::kJoin, Map(R"({"meeting_code": "1"})"));
  client.Show(std::make_shared<HomePage>()).Act(HomePage::kJoin, Map(R"({"meeting_code": "2"})"));
  ASSERT_THAT(client.alerts, SizeIs(2));
  EXPECT_TRUE(client.alerts[0].closed);
  EXPECT_FALSE(client.alerts[1].closed);
}

TEST_F(Join, APageHearsOfACancellationOnce) {
  auto& other = client.Show(std::make_shared<HomePage>());
  // Two ways to end a join: the negative button of the recording alert, and the event from the
  // in-meeting module.
  const std::function<void()> cancellations[] = {
      [&] {
        client.Answer(models::recording::kIsQuickRecordRunning, true);
        view.Act(HomePage::kJoin, Map(R"({"meeting_code": "1"})"));
        client.alerts.back().Press(UIViewModel::kNegative);
      },
      [&] {
        client.Answer(models::recording::kIsQuickRecordRunning, false);
        view.Act(HomePage::kJoin, Map(R"({"meeting_code": "1"})"));
        client.Fire(in_meeting::kJoinCancelled);
      },
  };
  for (const auto& cancel : cancellations) {
    SCOPED_TRACE(&cancel - cancellations);
    page->cancellations = 0;
    cancel();
    // A new join on another page would cancel a join still pending on the first. That one has
    // already ended, so the count has to stay at 1 instead of rising to 2.
    other.Act(HomePage::kJoin, Map(R"({"meeting_code": "2"})"));
    EXPECT_EQ(page->cancellations, 1);
  }
}

TEST_F(Join, ALogoutForgetsTheJoin) {
  const auto log_out = [&] {
    SetLogin(client, velmosdk::kAuthStateNone, 0);
    client.Fire(models::authorization::kLoggedOut);
  };
  view.Act(HomePage::kJoin, Map(R"({"meeting_code": "1"})"));
  // The logout arrives between the check and its confirmation, so the confirmation that follows
  // must not open the meeting.
  log_out();
  Confirm();
  EXPECT_THAT(JoinedMeetings(), IsEmpty());

  SetLogin(client, velmosdk::kAuthStateAuthorized, velmosdk::kAuthTypeUser);
  client.Answer(in_meeting::kIsInMeeting, true);
  view.Act(HomePage::kJoin, Map(R"({"meeting_code": "2"})"));
  Confirm();
  // Even a page that is no longer attached to its view has to react to the logout and close its
  // alert.
  view.Detach();
  log_out();
  ASSERT_THAT(client.alerts, SizeIs(1));
  EXPECT_TRUE(client.alerts[0].closed);
  client.alerts[0].Press(UIViewModel::kPositive);
  EXPECT_THAT(JoinedMeetings(), IsEmpty());
}

TEST_F(Join, SurvivesTheLogoutOfTheVisitorWhomTheUserReplaces) {
  // This join is still being checked when the next one starts. It must not come back, as only "1"
  // may be opened at the end.
  view.Act(HomePage::kJoin, Map(R"({"meeting_code": "earlier"})"));
  SetLogin(client, velmosdk::kAuthStateAuthorized, velmosdk::kAuthTypeVisitor);
  view.Act(HomePage::kJoin, Map(R"({"meeting_code": "1"})"));
  // Unlike in ALogoutForgetsTheJoin, the logout here belongs to the visitor being replaced, so the
  // join has to outlast it.
  client.Fire(models::authorization::kLoggedOut);
  SetLogin(client, velmosdk::kAuthStateAuthorized, velmosdk::kAuthTypeUser);
  client.Fire(models::authorization::kAuthStateChanged, Map(R"({"auth_state": 2, "auth_type": 1})"));
  client.Fire(models::authorization::kLoggedOut);  // The login module may report the visitor's logout late.
  Confirm();
  EXPECT_THAT(JoinedMeetings(), ElementsAre("1"));
}

TEST_F(Join, EndsWhenTheLoginIsCancelled) {
  SetLogin(client, velmosdk::kAuthStateNone, velmosdk::kAuthTypeUser);
  view.Act(HomePage::kJoin, Map(R"({"meeting_code": "1"})"));
  // State 8 ends the wait and takes down the loading indicator. The successful login that follows
  // must not revive the join, hence no check is expected.
  client.Fire(models::authorization::kAuthStateChanged, Map(R"({"auth_state": 8})"));
  EXPECT_THAT(client.Calls("UIViewModel::DisposeLoading"), SizeIs(1));
  client.Fire(models::authorization::kAuthStateChanged, Map(R"({"auth_state": 2, "auth_type": 1})"));
  EXPECT_THAT(client.Calls(in_meeting::kCheckNewJoin), IsEmpty());
}

// A page that closes when its join is cancelled.
class OneJoinPage : public HomePage {
 public:
  void JoinNewMeetingDidCancel() override {
    // Releases the view's reference to the page. The test has given up its own, so the access to
    // opened below relies on the sender of the event holding another.
    view->model.reset();
    opened.push_back("cancelled");  // The page must stay alive until the event has been handled.
  }
  // Has to be set before a cancellation arrives, because the callback dereferences it.
  platform_test::View* view = nullptr;
};

TEST_F(Join, MayCloseWhenTheJoinIsCancelled) {
  auto shown = std::make_shared<OneJoinPage>();
  auto& one_join = *(shown->view = &client.Show(shown));
  shown.reset();
  // No join was started; the event alone makes the page close itself.
  client.Fire(in_meeting::kJoinCancelled);
  EXPECT_EQ(one_join.model, nullptr);
}

TEST_F(Join, ShowsALoadingIndicatorDuringTheLogin) {
  SetLogin(client, velmosdk::kAuthStateNone, velmosdk::kAuthTypeUser);
  view.Act(HomePage::kJoin, Map(R"({"meeting_code": "1"})"));
  EXPECT_THAT(client.Calls("UIViewModel::ShowLoading"), SizeIs(1));
  EXPECT_THAT(client.Calls("UIViewModel::DisposeLoading"), IsEmpty());
  client.Fire(models::authorization::kAuthStateChanged, Map(R"({"auth_state": 2, "auth_type": 1})"));
  // The indicator covers the login and is gone before the meeting is confirmed.
  EXPECT_THAT(client.Calls("UIViewModel::DisposeLoading"), SizeIs(1));
  Confirm();
  EXPECT_THAT(JoinedMeetings(), ElementsAre("1"));
}

// ---- Joining from several devices ----

// The client's views hard-code these numbers.
static_assert(JoinMeetingBaseViewModel::kActionMultiDeviceMouseHover == 659746);
static_assert(JoinMeetingBaseViewModel::kActionMultiDeviceMouseMove == 925594);
static_assert(JoinMeetingBaseViewModel::kPropPayGuideOpen == 286882);

// Sets up a guide window of 200 by 80 that reports itself as showing, and a cursor that rests on
// the offer. The periodic check of the cursor therefore keeps the guide open until a test moves
// the cursor.
struct PayGuide : Join {
  PayGuide() {
    client.Answer(pay_guide::kIsGuideShowing, true);
    client.Answer(pay_guide::kGetGuideSize, Map(R"({"width": 200.0, "height": 80.0})"));
    PointAt(150, 30);
  }

  // Hovers over the offer, which is 100 wide and 40 high.
  void Hover(Variant x = 100.0) { HoverOn(view, x); }
  static void HoverOn(platform_test::View& shown, const Variant& x = 100.0) {
    shown.Act(HomePage::kActionMultiDeviceMouseHover,
              VariantMap{{"JoinMeetingBaseMultiDeviceMouseHoverFields_kDoubleX", x},
                         {"JoinMeetingBaseMultiDeviceMouseHoverFields_kDoubleY", 20.0},
                         {"JoinMeetingBaseMultiDeviceMouseHoverFields_kDoubleW", 100.0},
                         {"JoinMeetingBaseMultiDeviceMouseHoverFields_kDoubleH", 40.0}});
  }
  // Sends a move event to the page. PointAt changes what the page reads when its timer asks the
  // host, so the two test separate ways of noticing that the pointer has left.
  void Move(double x, double y) { MoveOn(view, x, y); }
  static void MoveOn(platform_test::View& shown, double x, double y) {
    shown.Act(HomePage::kActionMultiDeviceMouseMove,
              VariantMap{{"JoinMeetingBaseMultiDeviceMouseMoveFields_kDoubleX", x},
                         {"JoinMeetingBaseMultiDeviceMouseMoveFields_kDoubleY", y}});
  }
  // Sets the cursor position that the host reports.
  void PointAt(double x, double y) {
    client.Answer(models::platform_channel::kCallMethod,
                  Variant(VariantMap{{"result", VariantMap{{"x", x}, {"y", y}}}}));
  }
  // Also checks that the window, the property and the timer agree, so each call would reveal a
  // leftover timer. It reads the property of the first page and therefore suits only guides opened
  // from there.
  bool IsOpen() {
    const bool is_open = !client.Pages(PageStack::kWindow).empty();
    EXPECT_EQ(view[HomePage::kPropPayGuideOpen].AsBoolean(), is_open);
    EXPECT_EQ(client.Timers(), is_open ? 1u : 0u);
    return is_open;
  }
};

TEST_F(PayGuide, OpensBelowTheOffer) {
  // An integer 100 is rejected, whereas the default 100.0 opens the guide.
  Hover(100);
  EXPECT_FALSE(IsOpen()) << "not a double";
  for (const auto& [join_from, scene] : {std::pair(44, Variant(1)), {43, Variant(2)}, {1, Variant()}}) {
    page->join_from = join_from;
    Hover();
    EXPECT_TRUE(IsOpen());
    const Variant push = client.Last("Navigator::Push");
    EXPECT_EQ(push["page"], kPayGuidePage);
    // The guide is anchored at the middle of the offer's lower edge: x is 100 + 100 / 2 = 150, and
    // y is 20 + 40 = 60.
    EXPECT_EQ(push["parameters"]["x"], 150.0);
    EXPECT_EQ(push["parameters"]["y"], 60.0);
    EXPECT_EQ(push["parameters"]["scene"], scene);
    EXPECT_EQ(push["parameters"]["meeting_id"], 42);
  }
  view.Detach();
  EXPECT_FALSE(IsOpen());
}

TEST_F(PayGuide, ClosesWhenThePointerLeavesOfferAndGuide) {
  struct Case {
    double x, y;
    bool stays;
  };
  // The offer spans x 100 to 200 and y 20 to 60; the guide, centred on 150, spans x 50 to 250 and
  // y 60 to 140. The corner (50, 140) still counts as inside. (95, 59.5) is left of the offer and
  // just above the guide, so it is outside both, and a NaN counts as outside too.
  const Case cases[] = {{150, 30, true},  {55, 100, true},  {150, 60, true},   {50, 140, true},
                        {55, 150, false}, {260, 30, false}, {95, 59.5, false}, {std::nan(""), 30, false}};
  for (const auto& test : cases) {
    SCOPED_TRACE(testing::Message() << test.x << ", " << test.y);
    Hover();
    Move(test.x, test.y);
    EXPECT_EQ(IsOpen(), test.stays);

    // Repeats the case through the timer: one run with the cursor on the offer keeps the guide
    // open, and the next run sees the tested position.
    PointAt(150, 30);
    Hover();
    client.Run(50);
    EXPECT_TRUE(IsOpen());
    PointAt(test.x, test.y);
    client.Run(50);
    EXPECT_EQ(IsOpen(), test.stays);
  }
}

TEST_F(PayGuide, OtherPagesLeaveItOpen) {
  auto& other = client.Show(std::make_shared<HomePage>());
  Hover();
  // The position (0, 0) lies outside offer and guide, but the move comes from a page that did not
  // open the guide.
  MoveOn(other, 0, 0);
  EXPECT_TRUE(IsOpen());
  other.Detach();
  EXPECT_TRUE(IsOpen());
}

TEST_F(PayGuide, MovesToThePageThatOpensItLast) {
  auto& other = client.Show(std::make_shared<HomePage>());
  HoverOn(other);
  Hover();
  // Confirms through IsOpen that the first page took over and that a single timer is left, not one
  // for each page.
  EXPECT_TRUE(IsOpen());
  EXPECT_FALSE(other[HomePage::kPropPayGuideOpen].AsBoolean());
  EXPECT_THAT(client.Pages(PageStack::kWindow), ElementsAre(kPayGuidePage));
}

TEST_F(PayGuide, PageMayCloseDuringTheTimerCallback) {
  Hover();
  // Turns the fixture's reference into a weak one, so that the view holds the page and the reset
  // below destroys it.
  const std::weak_ptr<HomePage> closed = std::exchange(page, nullptr);
  // The timer callback asks for the cursor position here, so the page disappears in the middle of
  // its own callback.
  client.Answer(models::platform_channel::kCallMethod, [&](const Variant*, Variant*) {
    view.model.reset();
    return true;
  });
  client.Run(50);
  EXPECT_TRUE(closed.expired());
  EXPECT_EQ(client.Timers(), 0u);
}

TEST_F(PayGuide, StopsPollingEvenIfClosingRunsANestedMessageLoop) {
  Hover();
  PointAt(0, 0);
  int closings = 0;
  client.Answer(&framework::module::Navigator::PopOther, [&](const std::string&) {
    // Time goes on while the window is being closed. If the timer were still active, further polls
    // would find the cursor outside and close again. The condition keeps the nested run from
    // repeating itself.
    if (++closings == 1) client.Run(200);
  });
  client.Run(50);
  EXPECT_EQ(closings, 1);
}

TEST_F(PayGuide, StaysOpenIfItsWindowIsNotShowingOrHasNoSize) {
  Hover();
  client.Answer(pay_guide::kIsGuideShowing, false);
  Move(0, 0);
  EXPECT_TRUE(IsOpen());
  client.Answer(pay_guide::kIsGuideShowing, true);
  // Without a height the area of the guide is unknown, so a pointer at (0, 0) does not close it.
  client.Answer(pay_guide::kGetGuideSize, Map(R"({"width": 200.0})"));
  Move(0, 0);
  EXPECT_TRUE(IsOpen());
}

TEST_F(PayGuide, HearsAModuleThatIsNewerThanThePage) {
  // Replaces the module after the page was shown. The dismissal below has to arrive from the new
  // one, so listening to the module that existed at first would not be enough.
  client.SetModel(models::kMultiDevicePayGuide,
                  std::make_shared<platform_test::TableModel>(models::kMultiDevicePayGuide));
  Hover();
  client.Fire(pay_guide::kDismissGuide, Map(R"({"scene": 1})"));
  EXPECT_FALSE(IsOpen());
}

TEST_F(PayGuide, HandlesDismissAndPayEventsOnlyForItsOwnScene) {
  Hover();
  // The guide was opened for scene 1, so a dismissal for scene 2 is not meant for it.
  client.Fire(pay_guide::kDismissGuide, Map(R"({"scene": 2})"));
  EXPECT_TRUE(IsOpen());
  client.Fire(pay_guide::kDismissGuide, Map(R"({"scene": 1})"));
  EXPECT_FALSE(IsOpen());

  const auto ask = [&](int scene) {
    Variant data = Map(R"({"url": "https://example.net/pay", "content": "Pay?", "continue_pay": "Go on",
                           "later_pay": "Later"})");
    data.Set("scene", scene);
    client.Fire(pay_guide::kShowAlertBeforePay, data);
  };
  ask(2);
  EXPECT_THAT(client.alerts, IsEmpty());

  ask(3);
  ASSERT_THAT(client.alerts, SizeIs(1));
  // The scene is reported as -1 although the event named scene 3.
  std::map<std::string, std::string> reported = {{"guide_page_scenes", "-1"},
                                                 {"multiclient_pro_guide_block_word", "Pay?"}};
  EXPECT_EQ(client.events.back(), (platform_test::Event{"e#multiclient_pro_guide_block#all#exposure", reported}));
  // The labels are swapped against the usual roles: the positive button says "Later" and the
  // negative one continues to the payment. The list is still empty after the positive button, so
  // the URL comes from the negative one.
  for (const auto& [button, text] : {std::pair(UIViewModel::kPositive, "Later"), {UIViewModel::kNegative, "Go on"}}) {
    EXPECT_THAT(page->opened, IsEmpty());
    client.alerts[0].Press(button);
    reported["multiclient_pro_guide_block_button"] = text;
    EXPECT_EQ(client.events.back(), (platform_test::Event{"e#multiclient_pro_guide_block#button#click", reported}));
  }
  EXPECT_THAT(page->opened, ElementsAre("https://example.net/pay"));
}

}  // namespace
}  // namespace velmo
