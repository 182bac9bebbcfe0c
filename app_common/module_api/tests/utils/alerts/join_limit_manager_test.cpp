/*
 * These tests cover a manager that guards joining a meeting. Before a join it may ask to stop a
 * running recording, then it asks the in-meeting module for a check and passes the answer to the
 * page that requested it. After a failed join it shows an alert whose buttons end the other
 * meeting, quit or lead to registration. Alerts and answers can arrive late, so many tests start
 * another join, log out, detach, copy or destroy the manager before they press a button. The page
 * records its delegate calls, and taking them empties the record.
 */
#include "module_api/utils/alerts/join_limit_manager.h"

#include <gmock/gmock.h>

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "framework/models/account.h"
#include "framework/models/authorization.h"
#include "framework/models/in_meeting.h"
#include "framework/models/recording.h"
#include "framework/models/voice_enhancement.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"
#include "testing/table_model.h"

namespace velmo {
namespace {

namespace in_meeting = models::in_meeting;
using framework::UIViewModel;
using platform_test::Map;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

// A page that records the delegate calls that it receives.
class Page : public framework::StatefulViewModel, public IShowJoinLimitAlertManangerDelegate {
 public:
  // The comma operator records the call first and then returns the answer, which a test can change
  // to let the page decline the join.
  bool JoinNewMeetingDidConfirm() override { return Record("confirm"), joins; }
  void JoinNewMeetingDidCancel() override { Record("cancel"); }
  bool DissolveCurrentMeetingAndRejoin(uint64_t id) override { return Record("dissolve " + std::to_string(id)), true; }
  void CancelDissolveCurrentMeetingAndQuit() override {
    Record("quit");
    // The hook runs inside the manager's own call, which allows a test to destroy the manager at
    // that very moment.
    if (on_quit) on_quit();
  }
  void ConfirmEnrollAlert() override { Record("register"); }
  void CancelEnrollAlert() override { Record("don't register"); }
  std::shared_ptr<const framework::Context> ViewModelContext() override { return context(); }

  void Record(const std::string& what) { calls.push_back(what); }
  std::vector<std::string> TakeCalls() { return std::exchange(calls, {}); }

  bool joins = true;
  std::function<void()> on_quit;
  std::vector<std::string> calls;
};

// By default the module accepts each check and the user "ann" of "app" is logged in. Meetings with
// that creator are therefore her own, and other creators make her a plain participant.
struct JoinLimitManager : testing::Test {
  JoinLimitManager() {
    framework::Resource::InitInstance();
    client.Answer(in_meeting::kCheckNewJoin, true);
    client.Answer(models::authorization::kQueryAuthData, Map(R"({"app_id": "app", "app_uid": "ann", "auth_type": 1})"));
    client.Show(page);
    Connect(*manager);
  }
  ~JoinLimitManager() override { manager.reset(); }

  void Connect(ShowJoinLimitAlertManager& to) {
    to.SetDelegate(page.get());
    to.SetViewModel(page.get());
    to.SetViewAttached();
  }

  // Returns "title|content|positive|negative" of the alert created since the last call, or an empty string if there is
  // none.
  std::string NewAlert() {
    // An alert counts as new if the list has grown since the last call. An alert that has only a
    // title "Quick" gives "Quick|||", because missing texts are read as empty.
    if (client.alerts.size() == alerts_seen_) return "";
    alerts_seen_ = client.alerts.size();
    const Variant& alert = client.alerts.back().settings;
    std::string texts = alert.GetString("SetTitle");
    for (const char* text : {"SetContent", "SetPositiveText", "SetNegativeText"}) texts += "|" + alert.GetString(text);
    return texts;
  }
  void Press(int button) { client.alerts.back().Press(button); }

  // Puts the user into meeting `id`, or into no meeting if it is 0.
  void EnterMeeting(uint64_t id) {
    // The two answers are set together because being in a meeting and which meeting it is are
    // asked for separately.
    client.Answer(in_meeting::kIsInMeeting, id != 0);
    client.Answer(in_meeting::kGetCurrentMeeting, VariantMap{{"meeting_item", VariantMap{{"meeting_id", id}}}});
  }
  void AttachAgain() {
    manager->SetViewDetached();
    manager->SetViewAttached();
  }
  // Confirms the `index`th join check.
  void Confirm(size_t index) {
    // The recorded check is sent back as the payload, since that is how a manager recognizes the
    // answer to its own question. The index counts only checks that reached the module.
    client.Fire(in_meeting::kJoinConfirmed, client.Calls(in_meeting::kCheckNewJoin).at(index));
  }

  platform_test::Client client;
  std::shared_ptr<Page> page = std::make_shared<Page>();
  std::unique_ptr<ShowJoinLimitAlertManager> manager = std::make_unique<ShowJoinLimitAlertManager>();

 private:
  size_t alerts_seen_ = 0;
};

// ---- Before a join ----

TEST_F(JoinLimitManager, ConfirmationGoesOnlyToTheRequestingPage) {
  // A second page listens to the same module, so it hears the same events and has to tell that the
  // confirmation isn't meant for it.
  auto other_page = std::make_shared<Page>();
  ShowJoinLimitAlertManager other;
  other.SetDelegate(other_page.get());
  other.SetViewAttached();

  const Variant join_params = Map(R"({"password": "1"})");
  manager->CheckAndJoinNewMeeting(77, "Plans", &join_params);
  const Variant asked = client.Calls(in_meeting::kCheckNewJoin).at(0);
  EXPECT_EQ(asked["join_params"], join_params);

  // Here false means that a page has taken the confirmation. A page that declines the join, or a
  // confirmation without a payload, leaves the result true.
  EXPECT_FALSE(client.Fire(in_meeting::kJoinConfirmed, asked));
  EXPECT_THAT(page->TakeCalls(), ElementsAre("confirm"));
  page->joins = false;
  EXPECT_TRUE(client.Fire(in_meeting::kJoinConfirmed, asked));
  EXPECT_THAT(page->TakeCalls(), ElementsAre("confirm"));
  EXPECT_TRUE(client.Fire(in_meeting::kJoinConfirmed));
  EXPECT_THAT(page->TakeCalls(), IsEmpty());
  EXPECT_THAT(other_page->TakeCalls(), IsEmpty());

  // A cancellation comes without a payload and can't be matched to a page, so both attached pages
  // receive it.
  client.Fire(in_meeting::kJoinCancelled);
  EXPECT_THAT(page->TakeCalls(), ElementsAre("cancel"));
  EXPECT_THAT(other_page->TakeCalls(), ElementsAre("cancel"));

  manager->SetViewDetached();
  client.Fire(in_meeting::kJoinCancelled);
  client.Fire(in_meeting::kJoinConfirmed, asked);
  EXPECT_THAT(page->TakeCalls(), IsEmpty());
}

// A running recording must be stopped with the user's consent before the module is asked to check
// the join.
TEST_F(JoinLimitManager, AsksToStopARunningRecordingFirst) {
  const Variant how = Map(R"({"from": "join", "cancel_and_upload": true})");
  client.texts = {{0x603250B0_id, "Quick"}, {0x1BD019D5_id, "Voice"}};
  client.Answer(models::recording::kIsQuickRecordRunning, true);
  // Both recordings are reported as running, but the quick one takes precedence. One question is
  // asked and only that recording is ended.
  client.Answer(models::voice_enhancement::kIsVoicePrintRecording, true);

  manager->CheckAndJoinNewMeeting(1, "", nullptr);
  EXPECT_EQ(NewAlert(), "Quick|||");
  manager->CheckAndJoinNewMeeting(2, "", nullptr);
  EXPECT_TRUE(client.alerts[0].closed) << "one question at a time";
  EXPECT_EQ(NewAlert(), "Quick|||");
  EXPECT_THAT(client.Calls(in_meeting::kCheckNewJoin), IsEmpty());
  client.alerts[0].Press(UIViewModel::kPositive);  // A late click on the first alert does nothing.
  Press(UIViewModel::kPositive);
  EXPECT_THAT(client.Calls(models::recording::kEndQuickRecord), ElementsAre(how));
  EXPECT_THAT(client.Calls(models::voice_enhancement::kEndVoicePrintRecording), IsEmpty());
  ASSERT_THAT(client.Calls(in_meeting::kCheckNewJoin), SizeIs(1));
  EXPECT_EQ(client.Calls(in_meeting::kCheckNewJoin)[0]["meeting_id"], 2) << "the latest join";

  // Now only the voice recording is left to ask about. Closing the alert counts as a refusal, so
  // the page hears "cancel" and no further check is sent.
  client.Answer(models::recording::kIsQuickRecordRunning, false);
  manager->CheckAndJoinNewMeeting(3, "", nullptr);
  EXPECT_EQ(NewAlert(), "Voice|||");
  Press(UIViewModel::kClose);
  EXPECT_THAT(page->TakeCalls(), ElementsAre("cancel"));
  EXPECT_THAT(client.Calls(in_meeting::kCheckNewJoin), SizeIs(1));

  manager->CheckAndJoinNewMeeting(4, "", nullptr);
  // The button must do nothing once the manager is gone, not even stop the recording.
  manager.reset();
  Press(UIViewModel::kPositive);
  EXPECT_THAT(client.Calls(models::voice_enhancement::kEndVoicePrintRecording), IsEmpty());
}

// Stopping the recording calls out of the manager, and the join may be replaced or the manager
// destroyed before that call returns. The check for meeting 1 must then not be sent. The second
// join sends none either, since it waits for an answer to its own question.
TEST_F(JoinLimitManager, DropsAJoinThatEndsWhileTheRecordingStops) {
  client.Answer(models::recording::kIsQuickRecordRunning, true);
  // The interruption that destroys the manager has to come last, because the loop uses the manager
  // again after the first one.
  const std::function<void()> interruptions[] = {[&] { manager->CheckAndJoinNewMeeting(2, "", nullptr); },
                                                 [&] { manager.reset(); }};
  for (const auto& interrupt : interruptions) {
    manager->CheckAndJoinNewMeeting(1, "", nullptr);
    client.Answer(models::recording::kEndQuickRecord, [&](const Variant*, Variant*) {
      interrupt();
      return true;
    });
    Press(UIViewModel::kPositive);
    EXPECT_THAT(client.Calls(in_meeting::kCheckNewJoin), IsEmpty());
  }
}

// The page can remove alerts without telling the manager. A later join must not rely on the old
// question still being on the screen, or the user would never be asked.
TEST_F(JoinLimitManager, ShowsTheRecordingAlertAgainAfterItWasDisposed) {
  client.texts = {{0x603250B0_id, "Quick"}};
  client.Answer(models::recording::kIsQuickRecordRunning, true);
  manager->CheckAndJoinNewMeeting(1, "", nullptr);
  EXPECT_EQ(NewAlert(), "Quick|||");
  page->DisposeAlertAll();  // A failed login does this.
  manager->CheckAndJoinNewMeeting(2, "", nullptr);
  EXPECT_EQ(NewAlert(), "Quick|||");
}

// The question stays open across a detach, and an answer given after the view is back continues
// the join. An answer given without a view neither stops the recording nor sends a check.
TEST_F(JoinLimitManager, RecordingAlertWorksOnlyWhileTheViewIsAttached) {
  client.Answer(models::recording::kIsQuickRecordRunning, true);
  for (const bool is_attached : {true, false}) {
    SCOPED_TRACE(is_attached);
    client.calls.clear();
    manager->CheckAndJoinNewMeeting(1, "", nullptr);
    // This temporary copy is destroyed at the end of the statement and must not close the alert
    // that belongs to the original.
    ShowJoinLimitAlertManager{*manager};
    manager->SetViewDetached();
    if (is_attached) manager->SetViewAttached();
    EXPECT_FALSE(client.alerts.back().closed) << "neither by the detach nor by the destruction of a copy";
    Press(UIViewModel::kPositive);
    // The boolean serves as the expected number of calls: one if attached, none if not.
    EXPECT_THAT(client.Calls(in_meeting::kCheckNewJoin), SizeIs(is_attached));
    EXPECT_THAT(client.Calls(models::recording::kEndQuickRecord), SizeIs(is_attached));
    EXPECT_THAT(page->TakeCalls(), SizeIs(!is_attached)) << "the page must know that its join is over";
  }
}

// After a double click, the in-meeting module refuses the second check. Clicks on two meetings open the second one.
TEST_F(JoinLimitManager, TheAnswerToAnEarlierCheckCountsForTheLatestJoin) {
  manager->CheckAndJoinNewMeeting(1, "", nullptr);
  // The refusal of the second check doesn't end the join, because the first check is still open
  // and its answer will do for the latest join.
  client.Answer(in_meeting::kCheckNewJoin, false);
  manager->CheckAndJoinNewMeeting(2, "", nullptr);
  EXPECT_TRUE(manager->HasPendingJoin());
  Confirm(0);
  EXPECT_THAT(page->TakeCalls(), ElementsAre("confirm"));
  EXPECT_FALSE(manager->HasPendingJoin());

  // This time no check of this page is open, so nothing could answer the join and it ends at once.
  manager->CheckAndJoinNewMeeting(3, "", nullptr);
  EXPECT_FALSE(manager->HasPendingJoin()) << "refused because of another page's check";
}

// The module answers before the call that asks it has returned. The join must already count as
// pending at that point, and the successful return must not mark it as pending again.
TEST_F(JoinLimitManager, TheAnswerMayArriveDuringTheCheck) {
  for (const auto answer : {in_meeting::kJoinConfirmed, in_meeting::kJoinCancelled}) {
    client.Answer(in_meeting::kCheckNewJoin, [&](const Variant* check, Variant*) {
      client.Fire(answer, *check);
      return true;
    });
    manager->CheckAndJoinNewMeeting(1, "", nullptr);
    EXPECT_THAT(page->TakeCalls(), SizeIs(1));
    EXPECT_FALSE(manager->HasPendingJoin());
  }
}

TEST_F(JoinLimitManager, LogoutCancelsThePendingJoin) {
  // The login data changes before the event is fired, because the manager looks at the current
  // login to tell a real logout from a change of user.
  const auto log_out = [&] {
    client.Answer(models::authorization::kQueryAuthData, Map(R"({"auth_state": 1})"));
    client.Fire(models::authorization::kLoggedOut, Map(R"({"router_action": 0})"));
  };
  manager->CheckAndJoinNewMeeting(1, "", nullptr);
  AttachAgain();  // The join goes on.
  // The page hears "cancel" once, and the confirmation that arrives afterwards must not start the
  // join.
  log_out();
  EXPECT_FALSE(manager->HasPendingJoin());
  Confirm(0);
  EXPECT_THAT(page->TakeCalls(), ElementsAre("cancel"));

  // This join is still at the recording question. The logout closes the alert although no view is
  // attached, and a late click must not stop the recording.
  client.Answer(models::recording::kIsQuickRecordRunning, true);
  manager->CheckAndJoinNewMeeting(2, "", nullptr);
  manager->SetViewDetached();
  log_out();
  manager->SetViewAttached();
  EXPECT_TRUE(client.alerts.back().closed);
  Press(UIViewModel::kPositive);
  EXPECT_THAT(client.Calls(models::recording::kEndQuickRecord), IsEmpty());
  EXPECT_THAT(page->TakeCalls(), IsEmpty()) << "a detached page is not called";

  client.Answer(models::recording::kIsQuickRecordRunning, false);
  manager->CheckAndJoinNewMeeting(3, "", nullptr);
  // Index 1 is the check of meeting 3. The join of meeting 2 never got past its question, so it
  // left no check behind.
  Confirm(1);
  EXPECT_THAT(page->TakeCalls(), ElementsAre("confirm"));
  log_out();
  EXPECT_THAT(page->TakeCalls(), IsEmpty()) << "no join is pending";
}

// The login module may report the visitor's logout after or before the user's login.
TEST_F(JoinLimitManager, AJoinSurvivesTheLogoutOfTheVisitorWhomAUserReplaces) {
  // In this first order the user is already logged in when the logout is reported. The login data
  // still names a user, so the join goes on.
  client.LogIn();
  manager->CheckAndJoinNewMeeting(1, "", nullptr);
  client.Fire(models::authorization::kLoggedOut);
  EXPECT_TRUE(manager->HasPendingJoin());

  // In the second order the visitor starts the join and nobody is logged in when the event comes.
  // The join survives because it was a visitor who started it.
  client.LogIn(Map(R"({"auth_type": 2})"));
  manager->CheckAndJoinNewMeeting(2, "", nullptr);
  client.Answer(models::authorization::kQueryAuthData, Map(R"({"auth_state": 1})"));
  client.Fire(models::authorization::kLoggedOut);
  Confirm(1);
  EXPECT_THAT(page->TakeCalls(), ElementsAre("confirm"));
}

// The page is attached before the in-meeting module is registered, and stays open while the module is replaced.
TEST_F(JoinLimitManager, HearsAnInMeetingModuleThatIsNewerThanThePage) {
  // Without a module there is nothing to subscribe to, so this attach can't be the only moment at
  // which the manager tries.
  client.SetModel(models::kInMeeting, nullptr);
  AttachAgain();
  for (int i = 0; i < 2; ++i) {
    const auto module = std::make_shared<platform_test::TableModel>(models::kInMeeting);
    Variant asked;
    module->Answer(in_meeting::kCheckNewJoin, [&](const Variant* check, Variant*) {
      asked = *check;
      return true;
    });
    client.SetModel(models::kInMeeting, module);
    manager->CheckAndJoinNewMeeting(1, "", nullptr);
    // The repeated join must not subscribe a second time to the same module, or the page would
    // hear "confirm" twice.
    manager->CheckAndJoinNewMeeting(1, "", nullptr);
    module->Fire(in_meeting::kJoinConfirmed, &asked, 0);
    module->Fire(in_meeting::kJoinCancelled, nullptr, 0);
    EXPECT_THAT(page->TakeCalls(), ElementsAre("confirm", "cancel"));
  }
}

// ---- After a failed join ----

TEST_F(JoinLimitManager, RoomInUseAlertDependsOnOwnerAndLimit) {
  // Each text is unique, so the expected strings show which variant was chosen and whether its
  // placeholder was filled. For example, "Only {member_limit}" becomes "Only 9".
  client.texts = {{0x73C2189F_id, "End it?"},
                  {0xDBBA6356_id, "Content"},
                  {0xCA2A0C15_id, "End"},
                  {0x833B933A_id, "Cancel"},
                  {0x41B799FC_id, "Only {member_limit}"},
                  {0x5940A9A9_id, "Limit"},
                  {0x41F23F10_id, "End at limit"},
                  {0x11DB0FCF_id, "Cancel at limit"},
                  {0x70281472_id, "Occupied"},
                  {0xAF7A9FE1_id, "By {nickname}"},
                  {0xFBB7BF59_id, "OK"},
                  {0x1D4CF025_id, "{nickname}: only {member_limit}"},
                  {0x90E9AF55_id, "{nickname}: limit"},
                  {0x35108C28_id, "OK at limit"}};
  const char* in_use =
      R"({"in_using_meeting_id": 5, "in_using_meeting_code": "555", "in_using_meeting_member_limit": 9})";
  const char* unlimited = R"({"in_using_meeting_id": 5, "in_using_meeting_code": "555"})";
  // If the error is not handled, no alert appears either, so the caller still has to report it in
  // another way.
  struct Case {
    const char* creator;
    int error;
    const char* info;
    bool handled;
    const char* alert;
  };
  // An owner can end the other meeting and gets two buttons, but only if the error names that
  // meeting. Otherwise the error is left to the caller. Somebody else gets one button and needs no
  // such details. For 13420 the text depends on whether a member limit was sent, and 13412 isn't
  // handled at all.
  const Case cases[] = {
      {"ann", 13411, in_use, true, "End it?|Content|End|Cancel"},
      {"ann", 13420, in_use, true, "Only 9||End at limit|Cancel at limit"},
      {"ann", 13420, unlimited, true, "Limit||End at limit|Cancel at limit"},
      {"ann", 13411, "{}", false, ""},
      {"bob", 13411, "{}", true, "Occupied|By Bob|OK|"},
      {"bob", 13420, in_use, true, "Bob: only 9||OK at limit|"},
      {"bob", 13420, unlimited, true, "Bob: limit||OK at limit|"},
      {"bob", 13412, in_use, false, ""},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(testing::Message() << test.creator << " " << test.error << " " << test.info);
    Variant item = Map(R"({"creator_appid": "app", "creator_nickname": "Bob", "meeting_code": "777"})");
    // Only the creator's uid changes between the cases. Together with the fixed app id it decides
    // whether "ann" owns the meeting that she is joining.
    item.Set("creator_uid", test.creator);
    manager->UpdateJoiningMeetingInfo(item);
    EXPECT_EQ(manager->DoHandleJoinMultiMeetingRoomError(test.error, Map(test.info)), test.handled);
    EXPECT_EQ(NewAlert(), test.alert);
  }
}

// Each alert keeps its own copy of what it showed. A late click on the first one must end meeting
// 5, which the user saw, and not meeting 6 from the newer error.
TEST_F(JoinLimitManager, AnAlertActsOnTheMeetingThatItShowed) {
  manager->UpdateJoiningMeetingInfo(Map(R"({"creator_appid": "app", "creator_uid": "ann"})"));
  manager->DoHandleJoinMultiMeetingRoomError(13411,
                                             Map(R"({"in_using_meeting_id": 5, "in_using_meeting_code": "55"})"));
  manager->DoHandleJoinMultiMeetingRoomError(13411,
                                             Map(R"({"in_using_meeting_id": 6, "in_using_meeting_code": "66"})"));
  ASSERT_THAT(client.alerts, SizeIs(2));
  EXPECT_TRUE(client.alerts[0].closed);
  client.alerts[0].Press(UIViewModel::kPositive);  // The click was already on its way.
  EXPECT_THAT(page->TakeCalls(), ElementsAre("dissolve 5"));
  EXPECT_EQ(client.events.back().properties["exist_meeting_code"], "55");
}

// An alert belongs to the join that failed. Once another join has started, its buttons must not
// quit or change anything, because that would hit the new join.
TEST_F(JoinLimitManager, AlertOfAnEarlierJoinDoesNotNotifyTheDelegate) {
  const auto full = [&] { manager->ShowMeetingRoomIsFullAlert(); };
  const auto in_use = [&] { manager->DoHandleJoinMultiMeetingRoomError(13411, Map(R"({"in_using_meeting_id": 5})")); };
  const auto not_enrolled = [&] { manager->ShowNotEnrolledAlert("Register first"); };
  const char* owner = R"({"app_id": "app", "app_uid": "ann", "auth_type": 1})";
  const char* member = R"({"app_id": "app", "app_uid": "bob", "auth_type": 1})";
  const char* guest = R"({"auth_type": 2})";
  // The combinations cover the owner, a member and a guest, since each of them may get a different
  // alert with its own button handling.
  const struct {
    const char* user;
    std::function<void()> show;
  } cases[] = {{owner, full},    {member, full},         {owner, in_use},
               {member, in_use}, {member, not_enrolled}, {guest, not_enrolled}};
  manager->UpdateJoiningMeetingInfo(Map(R"({"creator_appid": "app", "creator_uid": "ann"})"));
  for (const auto& test : cases) {
    // The login has to be set before the alert is shown, because it decides which variant appears.
    client.Answer(models::authorization::kQueryAuthData, Map(test.user));
    for (const int button : {UIViewModel::kPositive, UIViewModel::kClose}) {
      SCOPED_TRACE(testing::Message() << "case " << &test - cases << ", " << button);
      test.show();
      manager->CheckAndJoinNewMeeting(2, "", nullptr);
      Press(button);
      EXPECT_THAT(page->TakeCalls(), IsEmpty());

      // The same alert shown after the new join must work again. This rules out a manager that
      // simply goes silent after the first stale click.
      test.show();
      Press(button);
      EXPECT_THAT(page->TakeCalls(), SizeIs(1)) << "a new alert works";
    }
  }
}

// The alert may act if the user is still in the meeting where it appeared, or has left it. If the
// user has entered a different one, such as 6 after 5, a click would quit the wrong meeting.
TEST_F(JoinLimitManager, AlertStopsNotifyingTheDelegateOnlyInAnotherMeeting) {
  const struct {
    uint64_t shown_in, answered_in;
    bool notifies;
  } cases[] = {{0, 0, true}, {5, 5, true}, {5, 0, true}, {0, 6, false}, {5, 6, false}};
  for (const auto& test : cases) {
    SCOPED_TRACE(testing::Message() << test.shown_in << ", " << test.answered_in);
    EnterMeeting(test.shown_in);
    manager->ShowMeetingRoomIsFullAlert();
    // A detach and attach in between must not make the alert forget the meeting it appeared in.
    AttachAgain();
    EnterMeeting(test.answered_in);
    Press(UIViewModel::kPositive);
    EXPECT_THAT(page->TakeCalls(), SizeIs(test.notifies));
  }
}

TEST_F(JoinLimitManager, AlertDoesNotQuitAMeetingThatAnotherPageJoins) {
  manager->ShowMeetingRoomIsFullAlert();
  // The join begins after the alert has appeared and isn't made by this manager, so only the
  // module's state at the time of the click can reveal it.
  client.Answer(in_meeting::kIsJoining, true);
  Press(UIViewModel::kPositive);
  EXPECT_THAT(page->TakeCalls(), IsEmpty());

  // The client may still count the failed join as joining, and another page may join the same meeting.
  client.Answer(in_meeting::kGetCurrentMeeting, Map(R"({"meeting_item": {"meeting_id": 5}})"));
  manager->ShowMeetingRoomIsFullAlert();
  // The alert appeared while meeting 5 was known but not yet entered. Being in it now means that
  // another page's join has succeeded, and quitting would end it.
  client.Answer(in_meeting::kIsInMeeting, true);
  Press(UIViewModel::kPositive);
  EXPECT_THAT(page->TakeCalls(), IsEmpty());

  // If that join ends, the alert must still close the page of the failed one.
  client.Answer(in_meeting::kIsInMeeting, false);
  client.Answer(in_meeting::kIsJoining, false);
  manager->ShowMeetingRoomIsFullAlert();
  Press(UIViewModel::kPositive);
  EXPECT_THAT(page->TakeCalls(), ElementsAre("quit"));
}

// Checks the details that the owner sees about the occupying meeting, the two buttons with their
// events, and a change of login between the alert and the click.
TEST_F(JoinLimitManager, LetsTheOwnerEndTheMeetingInTheRoom) {
  client.texts = {{0xDEC00FA3_id, "Code"}, {0x25AEF764_id, "Subject"}};
  manager->UpdateJoiningMeetingInfo(Map(R"({"creator_appid": "app", "creator_uid": "ann", "meeting_code": "777"})"));
  // Shows the alert for meeting 5 and returns the data of its custom view, where codes appear in
  // groups of three digits.
  const auto occupied = [&](const char* pmi_code) {
    Variant info = Map(R"({"in_using_meeting_id": 5, "in_using_meeting_code": "123456789",
                           "in_using_meeting_subject": "Plans"})");
    info.Set("pmi_code", pmi_code);
    manager->DoHandleJoinMultiMeetingRoomError(13411, info);
    EXPECT_EQ(client.alerts.back().settings["SetCustomView"], "in_using_meeting_info");
    return client.alerts.back().settings["SetCustomViewData"];
  };
  const std::map<std::string, std::string> codes = {{"exist_meeting_code", "123456789"}, {"join_meeting_code", "777"}};

  EXPECT_EQ(occupied(""), Map(R"({"meeting_code_title": "Code", "meeting_code": "123 456 789",
                                  "subject_title": "Subject", "subject": "Plans"})"));
  Press(UIViewModel::kPositive);
  EXPECT_THAT(page->TakeCalls(), ElementsAre("dissolve 5"));
  EXPECT_EQ(client.events.back(), (platform_test::Event{"inmeeting_owner_join_new_meeting_fail_confirm", codes}));

  // If the error carries this second code, the view shows it in place of the meeting code. The
  // events below still report "123456789".
  EXPECT_EQ(occupied("987654321")["meeting_code"], "987 654 321");
  Press(UIViewModel::kClose);
  EXPECT_THAT(page->TakeCalls(), ElementsAre("quit"));
  EXPECT_EQ(client.events.back(), (platform_test::Event{"inmeeting_owner_join_new_meeting_fail_cancel", codes}));

  occupied("");
  // Only the owner may end the meeting. With "bob" logged in at the time of the click, the
  // confirming button just quits.
  client.Answer(models::authorization::kQueryAuthData, Map(R"({"app_id": "app", "app_uid": "bob", "auth_type": 1})"));
  Press(UIViewModel::kPositive);
  EXPECT_THAT(page->TakeCalls(), ElementsAre("quit")) << "somebody else has logged in since";

  client.Answer(models::authorization::kQueryAuthData, Map(R"({"app_id": "app", "app_uid": "ann", "auth_type": 1})"));
  occupied("");
  // Empty login data names no other user, so the owner's decision still counts.
  client.Answer(models::authorization::kQueryAuthData, Map("{}"));
  Press(UIViewModel::kPositive);
  EXPECT_THAT(page->TakeCalls(), ElementsAre("dissolve 5")) << "the login was only lost";
}

// The number of members is shown only to the owner, and not for account type 18. For example, a
// plan with 300 members turns "{count} members" into "300 members". In each variant the button
// quits.
TEST_F(JoinLimitManager, MeetingFullAlertShowsTheOwnerTheMemberLimit) {
  client.texts = {{0xCAB7D32D_id, "Full"}, {0x1C8B30F3_id, "Your meeting is full"}, {0x9206972D_id, "{count} members"}};
  client.Answer(models::account::kGetPayPlan, Map(R"({"member_limit": 300})"));
  struct Case {
    const char* creator;
    int account_type;
    const char* alert;
  };
  for (const auto& test :
       {Case{"ann", 0, "Your meeting is full|300 members||"}, {"ann", 18, "Full|||"}, {"bob", 0, "Full|||"}}) {
    SCOPED_TRACE(testing::Message() << test.creator << " " << test.account_type);
    Variant item = Map(R"({"creator_appid": "app"})");
    item.Set("creator_uid", test.creator);
    manager->UpdateJoiningMeetingInfo(item);
    client.Answer(models::account::kGetAccountType, [&](auto*, Variant* result) {
      result->Set("account_type", test.account_type);
      return true;
    });
    manager->ShowMeetingRoomIsFullAlert();
    EXPECT_EQ(NewAlert(), test.alert);
    Press(UIViewModel::kPositive);
    EXPECT_THAT(page->TakeCalls(), ElementsAre("quit"));
  }
}

// A user with an account is led to the registration page, and both buttons quit the failed join.
// The enroll address is used even though a meeting address is present.
TEST_F(JoinLimitManager, NotEnrolledAlertLeadsToRegistration) {
  manager->UpdateJoiningMeetingInfo(
      Map(R"({"need_enroll": true, "enroll_url": "https://example.net/enroll?id=1", "meeting_url": "https://other"})"));
  manager->ShowNotEnrolledAlert("Register first");
  EXPECT_EQ(NewAlert(), "Register first|||");
  Press(UIViewModel::kNegative);
  EXPECT_THAT(page->TakeCalls(), ElementsAre("quit"));
  EXPECT_THAT(client.Calls("system::Open"), IsEmpty());

  manager->ShowNotEnrolledAlert("", "Register first");
  Press(UIViewModel::kPositive);
  EXPECT_THAT(page->TakeCalls(), ElementsAre("quit"));
  EXPECT_EQ(client.Last("system::Open")["address"], "https://example.net/enroll?id=1");  // No login ticket is added.

  // A guest gets an alert with its own text in place of the given one. Its buttons leave the
  // decision about registering to the page, and the join isn't quit.
  client.Answer(models::authorization::kQueryAuthData, Map(R"({"auth_type": 2})"));
  client.texts[0x24E328F9_id] = "Guest";
  for (int button : {UIViewModel::kPositive, UIViewModel::kClose}) {
    manager->ShowNotEnrolledAlert("Register first");
    EXPECT_EQ(NewAlert(), "Guest|||");
    Press(button);
  }
  EXPECT_THAT(page->TakeCalls(), ElementsAre("register", "don't register"));
}

// Quitting comes before the page is opened and destroys the manager here, so the handler must hold
// the address itself. With no enroll address in the data, the meeting address is used.
TEST_F(JoinLimitManager, OpensTheRegistrationEvenIfQuittingDestroysTheManager) {
  page->on_quit = [this] { manager.reset(); };
  manager->UpdateJoiningMeetingInfo(Map(R"({"meeting_url": "https://example.net/meeting"})"));
  manager->ShowNotEnrolledAlert("Register first");
  Press(UIViewModel::kPositive);
  EXPECT_EQ(client.Last("system::Open")["address"], "https://example.net/meeting");
}

// The callback raises the counter to 1 in the unbound round. It must stay at 1 in the bound round,
// which is why both rounds expect the same number.
TEST_F(JoinLimitManager, PrivateMeetingAlertCallsBackUnlessTheAccountIsBound) {
  int closed = 0;
  for (bool is_bound : {false, true}) {
    client.Answer(models::account::kGetProfile, Variant(VariantMap{{"is_bind_parlo", is_bound}}));
    manager->ShowPrivateNoPermissionError([&] { ++closed; });
    Press(UIViewModel::kPositive);
    EXPECT_EQ(closed, 1);
  }
  // A missing callback must be tolerated when the button is pressed.
  manager->ShowPrivateNoPermissionError(nullptr);
  Press(UIViewModel::kPositive);
}

TEST_F(JoinLimitManager, LogoutOpensTheGuidePage) {
  manager->Logout();
  EXPECT_THAT(client.Calls(models::authorization::kWithdrawAuthorization), SizeIs(1));
  EXPECT_THAT(client.Pages(framework::PageStack::kGuide), ElementsAre("velmo://page/guide"));
}

// Without a view model no question can be shown. The join then goes on to its check although a
// recording is running, instead of waiting for an answer that can't come.
TEST_F(JoinLimitManager, ShowsNothingWithoutAViewModel) {
  manager->SetViewModel(nullptr);
  client.Answer(models::recording::kIsQuickRecordRunning, true);
  manager->CheckAndJoinNewMeeting(1, "", nullptr);
  EXPECT_THAT(client.Calls(in_meeting::kCheckNewJoin), SizeIs(1));

  // The error counts as handled even though no alert could be created, so the result doesn't prove
  // that the user has seen anything.
  EXPECT_TRUE(manager->DoHandleJoinMultiMeetingRoomError(13411, Variant()));
  manager->ShowMeetingRoomIsFullAlert();
  manager->ShowNotEnrolledAlert("Register first");
  // The callback belongs to the button of an alert that never appears, so calling it fails the
  // test.
  manager->ShowPrivateNoPermissionError([] { FAIL(); });
  EXPECT_THAT(client.alerts, IsEmpty());
  EXPECT_THAT(page->TakeCalls(), IsEmpty());
}

}  // namespace
}  // namespace velmo
