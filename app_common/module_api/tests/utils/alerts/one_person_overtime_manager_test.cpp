/*
 * Shows the overtime alert by a model event or a direct call, moves a fake clock forward, presses
 * buttons, and checks what the delegate, the model and the event log received. The manager under
 * test calls back into the fixture, which records each notification as a word, so an expected text
 * such as "begin,end,quit" checks order as well as number. Reading the notifications also clears
 * them, so each check covers only what happened since the one before. Time passes only through
 * client.Run(), which takes milliseconds, so the ten-second countdown can be tested to the last
 * one.
 */
#include "module_api/utils/alerts/one_person_overtime_manager.h"

#include <algorithm>
#include <functional>
#include <string>

#include "framework/models/in_meeting.h"
#include "framework/models/members.h"
#include "framework/models/one_person_overtime.h"
#include "manager_fixture.h"
#include "module_api/utils/foundation/localized_text.h"

namespace velmo {
namespace {

namespace overtime = models::one_person_overtime;
using framework::UIViewModel;
using platform_test::Event;
using platform_test::Map;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

const std::string kEventPrefix = "meetingpage_endoftimeoutalert_null_null_null_";

struct OnePersonOvertime
    : ManagerFixture<ShowOnePersonOvertimeAlertManager, IShowOnePersonOvertimeAlertManagerDelegate> {
  // The user count of 1 makes the user alone, so an undisturbed countdown ends in "quit". A test
  // for company must override this answer.
  OnePersonOvertime() {
    client.texts = {{0x5EC5055B_id, "Leave ({time_count})"}, {0x31810C0D_id, "Stay"}, {0x88E9AB71_id, "Never ask"}};
    client.Answer(models::members::kGetUserCount, 1);
  }

  void OnePersonOvertimeQuitMeeting() override { Notify("quit"); }
  void OnePersonOvertimeUpdateAlertUI(int64_t id, Variant* update) override { page->UpdateAlert(id, update); }
  // The flag is inverted relative to the alert: hiding the dialog (false) marks the begin, showing
  // it again (true) marks the end. on_begin runs before "begin" is recorded, so a test can change
  // the manager's state while it is still announcing the alert.
  void OnePersonOvertimeNeedShowBottomExitMeetingDialog(bool show) override {
    if (!show && on_begin) on_begin();
    Notify(show ? "end" : "begin");
  }

  // Takes the route of a model event, which notifies "begin" and "end". A direct call of
  // ShowOnePersonOvertimeAlert() doesn't, so tests that use it expect at most "quit".
  void Announce() {
    client.Fire(overtime::kShowAlert, Map(R"({"alert_title": "Alone", "alert_content_raw": "{time_minutes} min"})"));
  }
  std::string LeaveButton() const { return LastAlert().settings.GetString("SetPositiveText"); }

  std::function<void()> on_begin;
};

// The duration is rounded down to whole minutes: 150 seconds become "2 min". The button changes
// once a second, so after 1000 + 8999 = 9999 ms it still reads 1, and the next millisecond ends
// the countdown. An automatic leave is reported with operation_type "2", a pressed button with
// "1".
TEST_F(OnePersonOvertime, CountsDownAndLeavesIfTheUserIsStillAlone) {
  client.abilities["one-person-overtime-duration"] = 150;
  Announce();
  EXPECT_TRUE(LastAlert().shown);
  EXPECT_EQ(LastAlert().settings, Map(R"json({"SetTitle": "Alone", "SetContent": "2 min", "SetTopMost": true,
      "SetContentColor": "vel_color_text_secondary", "SetType": 2, "SetPositiveText": "Leave (10)",
      "SetNegativeText": "Stay", "SetCheckBoxText": "Never ask", "SetCheckBoxChecked": false,
      "SetAutoDismiss": true})json"));
  client.Run(1000);
  EXPECT_EQ(LeaveButton(), "Leave (9)");
  client.Run(8999);
  EXPECT_EQ(LeaveButton(), "Leave (1)");
  EXPECT_EQ(TakeNotifications(), "begin");

  client.Run(1);
  EXPECT_EQ(TakeNotifications(), "end,quit");
  EXPECT_THAT(client.events, ElementsAre(Event{kEventPrefix + "null_explore", {}},
                                         Event{kEventPrefix + "quit_click", {{"operation_type", "2"}}}));
  EXPECT_EQ(client.Timers(), 0u);
}

// The count changes to 2 only after the alert is shown, so the manager has to ask for it again
// later. The single event is the one for showing the alert; no quit_click follows.
TEST_F(OnePersonOvertime, OnlyClosesTheAlertIfSomebodyHasJoined) {
  Announce();
  client.Answer(models::members::kGetUserCount, 2);
  client.Run(20000);
  EXPECT_EQ(TakeNotifications(), "begin,end");
  EXPECT_TRUE(LastAlert().closed);
  EXPECT_THAT(client.events, SizeIs(1));
}

TEST_F(OnePersonOvertime, PositiveButtonLeaves) {
  Announce();
  Variant answer = Map(R"({"checkbox_state": true})");
  LastAlert().Press(UIViewModel::kPositive, &answer);
  // Running well past ten seconds proves that the press also stopped the countdown, which would
  // otherwise add a second "quit".
  client.Run(20000);
  EXPECT_EQ(TakeNotifications(), "begin,end,quit");
  EXPECT_EQ(client.events.back(),
            (Event{kEventPrefix + "quit_click", {{"check_type_sub", "1"}, {"operation_type", "1"}}}));
  EXPECT_THAT(client.Calls(overtime::kSetOvertime), IsEmpty());
}

// The checked box is passed on inverted: checked gives enable_overtime false and no
// kContinueMeeting call, unchecked gives true and one call. Closing the alert counts as
// continuing, just like the negative button.
TEST_F(OnePersonOvertime, ContinuingPassesTheCheckBoxToTheModel) {
  for (const auto& [button, checked] : {std::pair(UIViewModel::kNegative, true), {UIViewModel::kClose, false}}) {
    client.calls.clear();
    Announce();
    Variant answer = VariantMap{{"checkbox_state", checked}};
    LastAlert().Press(button, &answer);
    client.Run(20000);
    EXPECT_EQ(TakeNotifications(), "begin,end");
    EXPECT_THAT(client.Calls(overtime::kSetOvertime),
                ElementsAre(Variant(VariantMap{{"enable_overtime", !checked}, {"is_user_selected", true}})));
    EXPECT_THAT(client.Calls(overtime::kContinueMeeting), SizeIs(checked ? 0 : 1));
    EXPECT_EQ(client.events.back(),
              (Event{kEventPrefix + "continue_click", {{"check_type_sub", checked ? "1" : "0"}}}));
  }
}

// The second alert appears at 6 s. At 15 s the first countdown would be long over, but the new one
// has run for 9 s and shows 1. The press on the replaced alert must be ignored, and replacing it
// sends no "end".
TEST_F(OnePersonOvertime, NewAlertReplacesTheOldOneAndRestartsTheCountdown) {
  Announce();
  client.Run(6000);
  Announce();
  EXPECT_TRUE(client.alerts[0].closed);
  client.alerts[0].Press(UIViewModel::kPositive);
  client.Run(9000);
  EXPECT_EQ(LeaveButton(), "Leave (1)");
  EXPECT_EQ(TakeNotifications(), "begin,begin");
  client.Run(1000);
  EXPECT_EQ(TakeNotifications(), "end,quit");
}

// The first alert's end callback opens a second one while the first is still being finished. That
// cleanup must not stop the new countdown, which runs its full 10 s and quits.
TEST_F(OnePersonOvertime, EndCallbackMayShowAnotherAlert) {
  manager->ShowOnePersonOvertimeAlert(nullptr, [this] { manager->ShowOnePersonOvertimeAlert(nullptr, nullptr); });
  LastAlert().Press(UIViewModel::kNegative);
  client.Run(10000);
  EXPECT_THAT(client.alerts, SizeIs(2));
  EXPECT_EQ(TakeNotifications(), "quit");
}

// Both ways stop the timer without an "end". They differ in the alert: a dismissal closes it, a
// removed delegate leaves it open.
TEST_F(OnePersonOvertime, DismissalAndRemovedDelegateStopTheCountdown) {
  Announce();
  client.Fire(overtime::kDismissAlert);
  EXPECT_TRUE(LastAlert().closed);
  EXPECT_EQ(client.Timers(), 0u);

  Announce();
  manager->SetDelegate(nullptr);
  EXPECT_FALSE(LastAlert().closed);
  EXPECT_EQ(client.Timers(), 0u);
  EXPECT_EQ(TakeNotifications(), "begin,begin");
}

TEST_F(OnePersonOvertime, ADetachDoesNotStopTheCountdown) {
  Announce();
  client.Run(3000);
  manager->SetViewDetached();
  EXPECT_FALSE(LastAlert().closed);
  EXPECT_EQ(TakeNotifications(), "begin");
  manager->SetViewAttached();
  client.Run(7000);
  EXPECT_EQ(TakeNotifications(), "end,quit");
}

// An alert stays open as long as it has a view or a countdown, and closes when it loses the second
// of the two, in either order.
TEST_F(OnePersonOvertime, NoAlertIsLeftWithoutAViewAndACountdown) {
  for (const bool detaches_first : {false, true}) {
    SCOPED_TRACE(detaches_first);
    manager->SetViewAttached();
    Announce();
    if (detaches_first) manager->SetViewDetached();
    client.Run(10000);
    EXPECT_EQ(TakeNotifications(), "begin,end,quit");
    EXPECT_EQ(LastAlert().closed, detaches_first);
    manager->SetViewDetached();
    EXPECT_TRUE(LastAlert().closed);
  }
}

TEST_F(OnePersonOvertime, DismissalStopsTheCountdownAfterADetach) {
  Announce();
  manager->SetViewDetached();
  client.Fire(overtime::kDismissAlert);
  EXPECT_TRUE(LastAlert().closed);
  manager->SetViewAttached();
  client.Run(10000);
  EXPECT_EQ(TakeNotifications(), "begin");
}

// Each round tries two paths out of meeting 7: a button pressed after the view was detached and
// attached again, and a countdown that runs on without a detach. Neither may send "end" or "quit",
// since both would affect the wrong meeting.
TEST_F(OnePersonOvertime, EndsWithTheMeeting) {
  constexpr int kNone = 0, kJoining = -1;  // The id of the meeting that is being joined isn't known yet.
  const auto enter = [&](int meeting_id) {
    client.Answer(models::in_meeting::kIsInMeeting, meeting_id > 0);
    client.Answer(models::in_meeting::kIsJoining, meeting_id == kJoining);
    client.Answer(models::in_meeting::kGetCurrentMeeting,
                  VariantMap{{"meeting_item", VariantMap{{"meeting_id", std::max(meeting_id, 0)}}}});
  };
  for (const int next_meeting : {kNone, 8, kJoining}) {
    SCOPED_TRACE(next_meeting);
    enter(7);
    Announce();
    manager->SetViewDetached();
    enter(next_meeting);
    manager->SetViewAttached();
    LastAlert().Press(UIViewModel::kNegative);
    LastAlert().Press(UIViewModel::kPositive);
    enter(7);
    Announce();
    enter(next_meeting);
    client.Run(20000);
    EXPECT_TRUE(LastAlert().closed);
    EXPECT_EQ(TakeNotifications(), "begin,begin");
    EXPECT_THAT(client.Calls(overtime::kSetOvertime), IsEmpty());
  }
}

// The meeting state changes inside the end callback, so it must be checked again between that
// callback and the quit.
TEST_F(OnePersonOvertime, DoesNotQuitAnotherMeetingAfterTheEndCallback) {
  manager->ShowOnePersonOvertimeAlert(nullptr, [this] { client.Answer(models::in_meeting::kIsInMeeting, true); });
  client.Run(10000);
  EXPECT_EQ(TakeNotifications(), "");
}

TEST_F(OnePersonOvertime, ShowsNothingIfTheViewDetachesWhileTheAlertIsAnnounced) {
  on_begin = [this] { manager->SetViewDetached(); };
  Announce();
  client.Run(10000);
  EXPECT_THAT(client.alerts, IsEmpty());
  EXPECT_EQ(TakeNotifications(), "begin");
}

// The nested loop runs 15 s inside the callback, longer than a whole countdown. A timer still
// alive at that point would end the alert again; the check for the first call keeps such a failure
// from nesting without limit.
TEST_F(OnePersonOvertime, QuitsOnceIfTheEndCallbackRunsANestedMessageLoop) {
  int ends = 0;
  manager->ShowOnePersonOvertimeAlert(nullptr, [&] {
    if (++ends == 1) client.Run(15000);
  });
  client.Run(10000);
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(TakeNotifications(), "quit");
}

// The two announcements together yield one "begin", and neither creates an alert or starts a
// countdown that could quit.
TEST_F(OnePersonOvertime, ShowsNothingWithoutAViewModelOrAfterDetaching) {
  manager->SetViewModel(nullptr);
  Announce();
  manager->SetViewModel(page.get());
  manager->SetViewDetached();
  Announce();
  client.Run(20000);
  EXPECT_THAT(client.alerts, IsEmpty());
  EXPECT_EQ(TakeNotifications(), "begin");
}

TEST_F(OnePersonOvertime, DelegateMayDestroyTheManager) {
  for (const bool presses : {false, true}) {
    for (const auto& [last, all] : {std::pair("begin", "begin"), {"end", "begin,end"}, {"quit", "begin,end,quit"}}) {
      // The previous round destroyed its manager inside a notification, so each round builds and
      // connects a new one.
      manager = std::make_unique<ShowOnePersonOvertimeAlertManager>();
      manager->SetViewModel(page.get());
      manager->SetDelegate(this);
      manager->SetViewAttached();
      destroy_on = last;
      Announce();
      // If "begin" destroyed the manager, this round has no alert and the press hits one left from
      // an earlier round, which must do nothing. The rounds without presses come first, so such an
      // alert exists.
      if (presses) LastAlert().Press(UIViewModel::kPositive);
      client.Run(20000);
      EXPECT_EQ(TakeNotifications(), all) << presses;
      EXPECT_THAT(client.Subscriptions(), IsEmpty());
    }
  }
}

}  // namespace
}  // namespace velmo
