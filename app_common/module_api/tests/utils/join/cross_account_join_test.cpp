/*
 * Checks how a user joins a meeting that belongs to another of the user's accounts. An idle user
 * switches at once, and a callback registered with the switch service opens the meeting
 * afterwards. A user in a meeting or with a quick recording confirms an alert first; leaving or
 * ending a meeting stores the join as pending instead of registering the callback. The user's
 * state is read again when a button is pressed, because it may have changed while the alert was
 * open. The fixture plays the models and captures the callback, which tests run through
 * CompleteSwitch.
 */
#include "module_api/utils/join/cross_account_join.h"

#include <gtest/gtest.h>

#include "framework/models/account_switch.h"
#include "framework/models/in_meeting.h"
#include "framework/models/login.h"
#include "framework/models/pre_meeting.h"
#include "framework/models/recording.h"
#include "framework/models/room_switch.h"
#include "framework/models/self_info.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/join/join_after_switch.h"
#include "testing/client.h"

namespace velmo_common::utils::join {
namespace {

namespace in_meeting = models::in_meeting;
using framework::UIViewModel;
using platform_test::Map;
using Variants = std::vector<Variant>;

// The user has an account in the organization "corp". The switch service copies the callback through its address.
struct AccountSwitch : testing::Test {
  AccountSwitch() {
    // The record is filled in for any organization, but the return value reports success just for
    // "corp". Other ids therefore count as having no account.
    client.Answer(models::login::kGetSwitchRecord, [](const Variant* corp_id, Variant* record) {
      *record = Map(R"({"auth_code": "code", "corp_id": "corp"})");
      return *corp_id == "corp";
    });
    client.Answer(models::account_switch::kRunAfterSwitch, [this](const Variant* message, Variant*) {
      after_switch = *static_cast<std::function<void(Variant*)>*>(message->Get("callback_block").AsPtr());
      action_params = message->Get("action_params");
      // The scene is read from the latest pushed page, so sampling it inside this answer reveals
      // whether the switch page was already open when the callback arrived.
      scene_at_registration = Scene();
      return true;
    });
    // Pending joins are accepted by default; a test that needs a refusal replaces this answer.
    client.Answer(models::pre_meeting::kSetPendingJoin, true);
  }
  // Needs a registered callback, since calling an empty std::function throws. The callback gets
  // the address of the fixture's copy of the parameters, so a test can alter them afterwards.
  void CompleteSwitch() { after_switch(&action_params); }
  Variant Pushed(const char* key) const { return client.Last("Navigator::Push")[key]; }
  std::string Scene() const { return Pushed("parameters").GetString("switch_scene"); }
  // The type is written into the shared request and stays there for later calls that pass the
  // request directly.
  void Join(int type) {
    join["cross_account_type"] = type;
    PrepareJoinCrossAccountMeeting(&join, page.get(), nullptr);
  }
  // Puts the user into meeting `id`, or into no meeting if it is 0. With `main_id`, the meeting is a breakout room.
  void EnterMeeting(uint64_t id, uint64_t main_id = 0) {
    client.Answer(in_meeting::kIsInMeeting, id != 0);
    client.Answer(in_meeting::kGetCurrentMeeting,
                  VariantMap{{"meeting_item", VariantMap{{"meeting_id", id}, {"main_meeting_id", main_id}}}});
    client.Answer(in_meeting::kGetBreakoutRoomType, VariantMap{{"breakout_room_type", main_id ? 1 : 0}});
  }
  size_t QuitRequests() const {
    return client.Calls(in_meeting::kLeaveMeeting).size() + client.Calls(in_meeting::kEndMeeting).size();
  }
  // Returns the names of the reported events, without their common prefix.
  std::string Events() const {
    std::string names;
    // The nine characters skipped are "#desktop_" itself. A name ending in
    // "#desktop_call_go#click" adds "call_go#click " with a trailing space, which the expected
    // strings include.
    for (const auto& event : client.events) names += event.name.substr(event.name.find("#desktop_") + 9) + " ";
    return names;
  }

  platform_test::Client client;
  std::shared_ptr<UIViewModel> page = std::make_shared<UIViewModel>();
  Variant join = Map(R"({"corp_id": "corp", "meeting_code": "123", "meeting_id": "42", "invite_id": "i"})");
  std::function<void(Variant*)> after_switch;
  Variant action_params;
  std::string scene_at_registration;  // Empty if the callback was registered before the switch began.
};

TEST_F(AccountSwitch, IdleUserSwitchesAtOnceAndThenJoins) {
  for (int type : {1, 3, 0}) {
    Join(type);
    EXPECT_EQ(scene_at_registration, "switch_account_scene_cross_account_in_meeting");
    // The parameters carry no account type, although the page opened below depends on it.
    EXPECT_EQ(action_params, Map(R"({"meeting_code": "123", "meeting_id": "42", "invite_id": "i"})"));
    CompleteSwitch();
    Variant expected = Map(R"({"meeting_code": "123", "join_from": 40})");
    // Type 1 is the exception here: for types 3 and 0 the page is also told not to dismiss before
    // it shows.
    if (type != 1) expected["need_dismiss_before_show"] = false;
    EXPECT_EQ(Pushed("page"), "velmo://page/inmeeting");
    EXPECT_EQ(Pushed("parameters"), expected);
    EXPECT_EQ(Pushed("stack"), 1);
  }
  EXPECT_TRUE(client.alerts.empty());
  EXPECT_EQ(Events(), "");
}

TEST_F(AccountSwitch, BookedMeetingOpensItsInformationAfterASecond) {
  Join(2);
  CompleteSwitch();
  // Clearing the parameters before the delay runs out proves that the delayed step does not read
  // them late.
  action_params = {};
  // One millisecond before the delay ends the guide page is still on top; the next one opens the
  // meeting information. The id "42" from the request arrives there as the number 42.
  client.Run(999);
  EXPECT_EQ(Pushed("page"), "velmo://page/guide");
  client.Run(1);
  EXPECT_EQ(Pushed("page"), "velmo://page/premeeting/meetinginfo");
  EXPECT_EQ(Pushed("parameters"), Map(R"({"data": {"meeting_id": 42}})"));
}

TEST_F(AccountSwitch, CallbackOpensNothingWithoutAMeeting) {
  for (int type : {1, 2}) {
    const Variant params = VariantMap{{"cross_account_type", type}};
    RegisterSwitchAccountAfterCallback(&params);
    CompleteSwitch();
    // The callback has to tolerate a null pointer as well as parameters without a meeting. Two
    // types with two runs each account for the four log lines.
    after_switch(nullptr);
  }
  // Runs past the one-second delay of type 2, so a page that opens late would be noticed.
  client.Run(1000);
  EXPECT_TRUE(client.Calls("Navigator::Push").empty());
  EXPECT_EQ(client.TakeLog(3).size(), 4u);
}

TEST_F(AccountSwitch, NothingHappensWithoutAViewModelOrAnAccount) {
  PrepareJoinCrossAccountMeeting(&join, nullptr, nullptr);
  PrepareJoinCrossAccountMeeting(nullptr, page.get(), nullptr);
  join["corp_id"] = "unknown";
  Join(1);
  EXPECT_FALSE(HandleSwitchAccountWhenShowInvitedMemberOnlyDialog("123", "unknown"));
  EXPECT_TRUE(client.Calls("Navigator::Push").empty());
  EXPECT_FALSE(after_switch);
}

TEST_F(AccountSwitch, RefusedSwitchRegistersNoJoin) {
  // The records fail for different reasons: one is a list, one has no auth_code, and one has an
  // identity_type of 2. Both entry points have to refuse them.
  for (const char* record : {"[1]", R"({"corp_id": "corp"})", R"({"auth_code": "code", "identity_type": 2})"}) {
    SCOPED_TRACE(record);
    client.Answer(models::login::kGetSwitchRecord, Map(record));
    Join(1);
    EXPECT_FALSE(HandleSwitchAccountWhenShowInvitedMemberOnlyDialog("123", "corp"));
    EXPECT_FALSE(after_switch);
  }
}

TEST_F(AccountSwitch, LogOmitsSecrets) {
  // Secrets are planted at the top level and inside the nested meeting item, so removing just the
  // outer members would not be enough.
  join["password"] = join["user_token"] = join["meeting_item"]["pwd"] = "secret";
  Join(1);
  const auto log = client.TakeLog();
  // The meeting code must still be logged; otherwise an empty log would satisfy the loop below.
  EXPECT_NE(log.at(0).find("123"), std::string::npos);
  for (const std::string& line : log) EXPECT_EQ(line.find("secret"), std::string::npos) << line;
}

TEST_F(AccountSwitch, AttendeeConfirmsLeavingTheMeeting) {
  framework::Resource::InitInstance();
  client.texts = {{0x45990B83_id, "title"}, {0xC181C1B9_id, "text"}, {0xDA60E1FB_id, "leave"}, {0x11DB0FCF_id, "no"}};
  client.Answer(in_meeting::kIsInMeeting, true);
  Join(1);
  EXPECT_EQ(client.alerts.back().settings,
            Map(R"({"SetTitle": "title", "SetContent": "text", "SetPositiveText": "leave",
      "SetNegativeText": "no", "SetPriority": 75006, "SetTopMost": true, "setAlignment": 0, "SetType": 5,
      "SetShowCloseBtn": true, "SetCloseBtnClickNegative": true, "SetContentColor": "4E5461"})"));
  EXPECT_EQ(client.events.back().properties,
            (std::map<std::string, std::string>{{"cross_account_remind_meeting", "1"},
                                                {"cross_account_remind_recording", "0"},
                                                {"cross_account_remind_sharing", "0"},
                                                {"cross_account_remind_out_recording", "0"},
                                                {"cross_account_remind_type", "call"}}));
  client.alerts.back().Press(UIViewModel::kClose);
  EXPECT_TRUE(client.Calls(in_meeting::kLeaveMeeting).empty());

  Join(4);
  // The request is cleared while the alert is open, so the button handler must work on its own
  // copy. A pointer to the caller's request would yield an empty pending join.
  join = {};
  client.alerts.back().Press(UIViewModel::kPositive);
  EXPECT_EQ(client.Calls(models::pre_meeting::kSetPendingJoin), Variants{Map(R"({"join_meeting_code": "123",
      "switch_crop_id": "corp", "join_meeting_id": "42", "join_invite_id": "i", "cross_account_type": 4,
      "should_switch_crop": true})")});
  EXPECT_EQ(client.Calls(in_meeting::kLeaveMeeting), Variants{Map(R"({"reason_code": 1})")});
  EXPECT_EQ(Events(), "call#exposure call_cancel#click call#exposure call_go#click ");
  // The exposure event above carries the remind type, but the click event must not.
  EXPECT_EQ(client.events.back().properties.count("cross_account_remind_type"), 0u);
  // No callback is registered here, because the pending join takes over once the meeting is left.
  EXPECT_FALSE(after_switch);
}

TEST_F(AccountSwitch, HostMayEndTheMeetingInstead) {
  framework::Resource::InitInstance();
  client.texts = {{0x565FD4AD_id, "booking"}, {0xD38E7A09_id, "end"}};
  client.Answer(in_meeting::kIsInMeeting, true);
  client.Answer(models::self_info::kIsHostOrCoHost, true);
  // The create type doubles as the index of the recorded end request: 0 finds the first call and 1
  // the second. It also decides whether the meeting is deleted, which happens for 1 but not for 0.
  for (int create_type : {0, 1}) {
    client.Answer(in_meeting::kGetMeetingInformation,
                  VariantMap{{"meeting_item", VariantMap{{"create_type", create_type}}}});
    Join(2);
    EXPECT_EQ(client.alerts.back().settings["SetTitle"], "booking");
    EXPECT_EQ(client.alerts.back().settings["SetNeutralText"], "end");
    client.alerts.back().Press(UIViewModel::kNeutral);
    EXPECT_EQ(
        client.Calls(in_meeting::kEndMeeting).at(create_type),
        (VariantMap{{"create_type", create_type}, {"delete_meeting", create_type != 0}, {"remove_all_users", true}}));
  }
  EXPECT_EQ(client.Calls(models::pre_meeting::kSetPendingJoin).size(), 2u);
  EXPECT_TRUE(client.Calls(in_meeting::kLeaveMeeting).empty());
}

// The pre-meeting model switches the account when the meeting is over, so it needs the pending join by then.
TEST_F(AccountSwitch, PendingJoinIsSetBeforeTheMeetingIsLeftOrEnded) {
  std::string steps;
  const auto record = [&](auto function, const char* step) {
    // The log is captured by reference because it outlives the answers, while the step name is a
    // parameter of the outer lambda and has to be copied.
    client.Answer(function, [&steps, step](const Variant*, Variant*) {
      steps += step;
      return true;
    });
  };
  record(models::pre_meeting::kSetPendingJoin, "pending ");
  record(in_meeting::kLeaveMeeting, "leave ");
  record(in_meeting::kEndMeeting, "end ");
  EnterMeeting(5);
  client.Answer(models::self_info::kIsHostOrCoHost, true);
  // The positive button leaves and the neutral one ends. The scripted answers keep the user in
  // meeting 5, so the second join raises an alert as well.
  for (int button : {UIViewModel::kPositive, UIViewModel::kNeutral}) {
    Join(1);
    client.alerts.back().Press(button);
  }
  EXPECT_EQ(steps, "pending leave pending end ");
  EXPECT_EQ(Scene(), "");
}

TEST_F(AccountSwitch, MeetingGoesOnIfThePendingJoinIsRefused) {
  framework::Resource::InitInstance();
  client.texts = {{0xDF5B367F_id, "failed"}};
  client.Answer(models::pre_meeting::kSetPendingJoin, false);
  client.Answer(models::self_info::kIsHostOrCoHost, true);
  EnterMeeting(5);
  for (int button : {UIViewModel::kPositive, UIViewModel::kNeutral}) {
    // Earlier calls are dropped so that the toast and the quit count belong to the current button.
    client.calls.clear();
    Join(1);
    client.alerts.back().Press(button);
    // The refusal has to be noticed before the meeting is quit; otherwise the user would lose the
    // meeting without getting into the other one.
    EXPECT_EQ(QuitRequests(), 0u);
    EXPECT_EQ(client.Last("UIViewModel::ShowToast")["text"], "failed");
  }
}

TEST_F(AccountSwitch, FormerHostOnlyLeavesTheMeeting) {
  EnterMeeting(5);
  client.Answer(models::self_info::kIsHostOrCoHost, true);
  Join(1);
  // The role is lost while the alert is open. The neutral button was offered to a host, but it
  // falls back to leaving because the role is read again on the press.
  client.Answer(models::self_info::kIsHostOrCoHost, false);
  client.alerts.back().Press(UIViewModel::kNeutral);
  EXPECT_EQ(client.Calls(in_meeting::kLeaveMeeting), Variants{Map(R"({"reason_code": 1})")});
  EXPECT_TRUE(client.Calls(in_meeting::kEndMeeting).empty());
}

TEST_F(AccountSwitch, QuickRecordingGoesOnWithoutAnAccount) {
  client.Answer(models::recording::kIsQuickRecordRunning, true);
  join["corp_id"] = "unknown";
  Join(1);
  client.alerts.back().Press(UIViewModel::kPositive);
  // The account is looked up before the recording model is told, so a failed lookup leaves the
  // recording untouched and shows a toast.
  EXPECT_TRUE(client.Calls(models::recording::kCrossAccountJoinConfirmed).empty());
  EXPECT_EQ(client.Calls("UIViewModel::ShowToast").size(), 1u);
}

TEST_F(AccountSwitch, QuickRecordingNeedsConfirmation) {
  framework::Resource::InitInstance();
  client.texts = {{0x83021238_id, "recording"}};
  client.Answer(models::recording::kIsQuickRecordRunning, true);
  Join(1);
  EXPECT_EQ(client.alerts.back().settings["SetContent"], "recording");
  client.alerts.back().Press(UIViewModel::kNegative);
  EXPECT_FALSE(after_switch);

  // The check runs inside the answer, at the moment the model is called. An empty scene there,
  // followed by a set scene at registration, fixes the order: recording model, switch page,
  // callback.
  client.Answer(models::recording::kCrossAccountJoinConfirmed, [this](const Variant*, Variant*) {
    EXPECT_EQ(Scene(), "") << "The recording model must be told before the switch.";
    return true;
  });
  Join(1);
  client.alerts.back().Press(UIViewModel::kPositive);
  EXPECT_EQ(client.Calls(models::recording::kCrossAccountJoinConfirmed).size(), 1u);
  EXPECT_EQ(scene_at_registration, "switch_account_scene_cross_account_record");
  // The declined alert adds its exposure but no click; the second alert adds both.
  EXPECT_EQ(Events(), "call#exposure call#exposure call_go#click ");
  CompleteSwitch();
  EXPECT_EQ(Pushed("parameters")["meeting_code"], "123");
}

TEST_F(AccountSwitch, AsksAgainIfConfirmedInAnotherMeeting) {
  client.Answer(models::recording::kIsQuickRecordRunning, true);
  const struct {
    uint64_t raised_in;
    int button;
  } cases[] = {{5, UIViewModel::kNeutral}, {5, UIViewModel::kPositive}, {0, UIViewModel::kPositive}};
  // In the third case the alert is raised outside a meeting, where the running quick recording is
  // what makes it appear. The two others are raised in meeting 5, and the user is in meeting 6
  // when the button is pressed.
  for (const auto& [raised_in, button] : cases) {
    SCOPED_TRACE(testing::Message() << "meeting " << raised_in << ", button " << button);
    client.calls.clear();
    client.alerts.clear();
    EnterMeeting(raised_in);
    Join(1);
    EnterMeeting(6);
    client.alerts.at(0).Press(button);
    EXPECT_EQ(QuitRequests(), 0u);
    EXPECT_TRUE(client.Calls(models::pre_meeting::kSetPendingJoin).empty());
    EXPECT_TRUE(client.Calls(models::recording::kCrossAccountJoinConfirmed).empty());
    EXPECT_FALSE(after_switch);

    // The first press has no effect other than a second alert, which now refers to meeting 6.
    // Confirming that one quits, since the meeting has not changed again.
    ASSERT_EQ(client.alerts.size(), 2u);
    client.alerts[1].Press(UIViewModel::kPositive);
    EXPECT_EQ(QuitRequests(), 1u);
    // The invite id must survive the second round of asking.
    EXPECT_EQ(client.Calls(models::pre_meeting::kSetPendingJoin).at(0)["join_invite_id"], "i");
  }
}

TEST_F(AccountSwitch, SwitchesAtOnceIfConfirmedAfterTheMeetingEnded) {
  EnterMeeting(5);
  // Two alerts are raised from the same state, so declining and confirming can both be tried after
  // the meeting has ended.
  Join(1);
  Join(1);
  EnterMeeting(0);
  client.alerts[0].Press(UIViewModel::kNegative);
  EXPECT_FALSE(after_switch);
  client.alerts[1].Press(UIViewModel::kPositive);
  EXPECT_TRUE(after_switch);
  EXPECT_EQ(QuitRequests(), 0u);
  EXPECT_TRUE(client.Calls(models::pre_meeting::kSetPendingJoin).empty());
}

TEST_F(AccountSwitch, BreakoutRoomCountsAsItsMainMeeting) {
  EnterMeeting(5);
  Join(1);
  EnterMeeting(51, 5);
  // Room 51 has 5 as its main meeting, so the comparison with the meeting of the alert still
  // matches and no second alert is needed.
  client.alerts[0].Press(UIViewModel::kPositive);
  EXPECT_EQ(QuitRequests(), 1u);
  EXPECT_EQ(client.alerts.size(), 1u);
}

// Leaving would fail, and the pending join would wait until the meeting ends.
TEST_F(AccountSwitch, AsksAgainWhileTheUserJoinsOrSwitchesRooms) {
  const std::function<void(bool)> kTransitions[] = {
      [&](bool on) { client.Answer(models::room_switch::kIsSwitching, on); },
      [&](bool on) { client.Answer(in_meeting::kIsJoining, on); },
  };
  for (const auto& set_transition : kTransitions) {
    SCOPED_TRACE(&set_transition - kTransitions);
    client.alerts.clear();
    client.calls.clear();
    EnterMeeting(5);
    Join(1);
    // The user is in no meeting for the moment, which by itself would allow an immediate switch.
    // The transition flag is what must hold it back.
    EnterMeeting(0);
    set_transition(true);
    // Each press during the transition replaces the answered alert with a new one: the first press
    // brings the count to 2, the second to 3. The third alert is then confirmed back in meeting 5
    // and adds no further one.
    for (size_t alerts = 1; alerts <= 2; ++alerts) {
      ASSERT_EQ(client.alerts.size(), alerts);
      client.alerts.back().Press(UIViewModel::kPositive);
      EXPECT_EQ(QuitRequests(), 0u);
      EXPECT_TRUE(client.Calls(models::pre_meeting::kSetPendingJoin).empty());
      EXPECT_FALSE(after_switch);
    }

    EnterMeeting(5);
    set_transition(false);
    client.alerts.back().Press(UIViewModel::kPositive);
    EXPECT_EQ(QuitRequests(), 1u);
    EXPECT_EQ(client.alerts.size(), 3u);
  }
}

TEST_F(AccountSwitch, AsksToLeaveTheWaitingRoomButNotToEndAJoin) {
  client.Answer(in_meeting::kIsJoining, true);
  // The waiting room is treated like a meeting even though the user still counts as joining, so
  // the alert appears and confirming it quits.
  client.Answer(in_meeting::kGetWaitingRoomState, 1);
  Join(1);
  ASSERT_EQ(client.alerts.size(), 1u);
  client.alerts[0].Press(UIViewModel::kPositive);
  EXPECT_EQ(QuitRequests(), 1u);

  client.Answer(in_meeting::kGetWaitingRoomState, 0);
  Join(1);
  // Outside the waiting room a join in progress calls for no alert, and the switch starts at once.
  EXPECT_TRUE(after_switch);
  EXPECT_EQ(client.alerts.size(), 1u);

  // Resetting the captured callback makes the later check depend on a new registration.
  after_switch = nullptr;
  client.Answer(models::recording::kIsQuickRecordRunning, true);
  Join(1);
  // The join was already in progress when this alert was raised, so confirming does not lead to
  // another question, unlike a join that begins while an alert is open.
  client.alerts.back().Press(UIViewModel::kPositive);
  EXPECT_TRUE(after_switch);
  EXPECT_EQ(client.alerts.size(), 2u) << "asks only about the recording";
}

TEST_F(AccountSwitch, InvitedOnlyMeetingShowsAToastWithoutAnInvitedAccount) {
  int declined = 0;
  // Without a request the function returns false and leaves the decline callback alone.
  EXPECT_FALSE(OnEventShowInvitedMemberOnlyDialog(nullptr, page.get(), nullptr, [&] { ++declined; }));
  EXPECT_TRUE(OnEventShowInvitedMemberOnlyDialog(&join, page.get(), nullptr, [&] { ++declined; }));
  // The request is still handled when there is no decline callback, so the count stays at 1.
  EXPECT_TRUE(OnEventShowInvitedMemberOnlyDialog(&join, page.get(), nullptr, nullptr));
  EXPECT_EQ(declined, 1);
  EXPECT_EQ(client.Last("UIViewModel::ShowToast")["flag"], 1);
  EXPECT_TRUE(client.alerts.empty());
}

TEST_F(AccountSwitch, InvitedOnlyMeetingIsJoinedWithTheInvitedAccount) {
  int declined = 0;
  join["is_exit_invited_account"] = true;
  client.Answer(in_meeting::kIsJoinPending, true);  // The page of the refused join is still open.
  // The two declining buttons come first, so the check at the top of the loop still finds no
  // callback when the third round begins.
  for (int button : {UIViewModel::kNegative, UIViewModel::kClose, UIViewModel::kPositive}) {
    EXPECT_FALSE(after_switch);
    OnEventShowInvitedMemberOnlyDialog(&join, page.get(), nullptr, [&] { ++declined; });
    client.alerts.back().Press(button);
  }
  EXPECT_EQ(declined, 2);
  EXPECT_EQ(Scene(), "switch_account_scene_invited_member_only");
  // The page is destroyed before the switch completes, so the callback must not depend on it.
  page.reset();
  CompleteSwitch();
  EXPECT_EQ(Pushed("parameters"), Map(R"({"meeting_code": "123", "join_from": 102})"));
}

TEST_F(AccountSwitch, InvitedOnlyAlertAsksBeforeItLeavesAMeeting) {
  join["is_exit_invited_account"] = true;
  client.Answer(in_meeting::kIsJoinPending, true);
  int declined = 0;
  for (const int button : {UIViewModel::kNegative, UIViewModel::kPositive}) {
    EnterMeeting(0);
    OnEventShowInvitedMemberOnlyDialog(&join, page.get(), nullptr, [&] { ++declined; });
    EnterMeeting(5);
    // The alert was raised outside a meeting, but the user is now in meeting 5. This press
    // therefore brings up a second alert and counts as neither a quit nor a refusal.
    client.alerts.back().Press(UIViewModel::kPositive);
    EXPECT_EQ(QuitRequests(), 0u);
    EXPECT_EQ(declined, 0);
    client.alerts.back().Press(button);
    // The exchange resets the counter, so the next pass starts from zero again. Two alerts per
    // pass give the four counted below.
    EXPECT_EQ(std::exchange(declined, 0), button == UIViewModel::kNegative);
  }
  EXPECT_EQ(client.alerts.size(), 4u);
  EXPECT_EQ(QuitRequests(), 1u);
  const Variant pending = client.Calls(models::pre_meeting::kSetPendingJoin).at(0);
  EXPECT_EQ(pending["join_meeting_code"], "123");
  EXPECT_EQ(pending["switch_crop_id"], "corp");
  EXPECT_FALSE(after_switch) << "The account is switched after the meeting.";

  EnterMeeting(0);
  client.Answer(models::room_switch::kIsSwitching, true);
  OnEventShowInvitedMemberOnlyDialog(&join, page.get(), nullptr, nullptr);
  // The fifth alert is confirmed during a room switch, which raises the sixth instead of starting
  // the account switch.
  client.alerts.back().Press(UIViewModel::kPositive);
  EXPECT_EQ(client.alerts.size(), 6u) << "asks again during a room switch";
  EXPECT_FALSE(after_switch);
}

}  // namespace
}  // namespace velmo_common::utils::join
