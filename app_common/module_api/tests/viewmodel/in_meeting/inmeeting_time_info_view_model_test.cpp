/*
 * Drives a bar that shows either the time attended or the used part of a meeting's time limit, and
 * checks the records it writes to its view. The fixture plays the client: it answers the bar's
 * queries, fires model events and moves a simulated clock, and the tests then read the last record
 * or the log of writes. The choice between the two times lives in the fixture's `type`, so several
 * bars in one test share it. An answer has to be set before the event that makes the bar read it.
 * Much of the code is about one rule: a limit switches the bar over once per meeting, and after
 * that the user's choice holds.
 */
#include "module_api/viewmodel/in_meeting/inmeeting_time_info_view_model.h"

#include "framework/models/attendance.h"
#include "framework/models/event_bus.h"
#include "framework/models/in_meeting.h"
#include "framework/models/in_meeting_alarm.h"
#include "framework/models/meeting_settings.h"
#include "framework/models/meeting_time_limit.h"
#include "framework/models/room_switch.h"
#include "framework/models/time_type.h"
#include "viewmodel/page_test.h"

namespace velmo {
namespace {

namespace time_limit = models::meeting_time_limit;
namespace time_type = models::time_type;
using platform_test::Map;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

// Ids of what the bar writes to the view. The ids on the next line go the other way, as actions
// passed to Act().
constexpr int kTimeInfo = 747314, kMenuOpened = 1011160;
constexpr int kClick = 191578, kHover = 236410, kMiniMode = 746849;
// Values of "current_time_type" and of the record's show type: the attended time and the time of
// the limit.
constexpr unsigned kNormal = 1, kLimit = 2;
// In seconds, like the limit's start and end. SetClock() and Run() take milliseconds, hence the
// factor 1000 in the calls.
constexpr uint64_t kNow = 1700000000;

// Lets a test change the bar's answers while it is open. The overrides ask the base class and flip
// its reply, so the tests also pin down the base class's defaults.
class Bar : public InmeetingTimeInfoViewModel {
 public:
  int GetMenuPopupAlign() override { return 2; }
  bool NeedReportTimeInfo() override { return reports; }
  // With bools, `!=` is an exclusive or: the base's answer passes unchanged while `inverted` is
  // false and is reversed while it is true.
  bool NeedTimeInfoPrefix() override { return inverted != InmeetingTimeInfoViewModel::NeedTimeInfoPrefix(); }
  bool NeedResponseImmersiveMode() override {
    return inverted != InmeetingTimeInfoViewModel::NeedResponseImmersiveMode();
  }
  bool NeedResponseCountdownAlarm() override {
    return inverted != InmeetingTimeInfoViewModel::NeedResponseCountdownAlarm();
  }

  bool reports = true;
  bool inverted = false;  // Reverses the three defaults.
};

// A view that closes when the bar shows the limit.
struct ClosingView : framework::IView {
  explicit ClosingView(framework::ViewModel* model) : model(model) {}
  // Detaches the bar from within its own write, so the bar's code goes on in a detached state once
  // this call returns.
  void OnPropValue(int id, const Variant& value) override {
    if (id == kTimeInfo && value["InmeetingTimeInfoTimeInfoFields_kIntegerShowType"] == kLimit) model->OnViewDetached();
  }
  void OnStatefulData(int, const Variant&) override {}

  framework::ViewModel* model;
};

// Each test starts in meeting 5 with 75 attended seconds, no limit and the elapsed time setting
// on. The bar is shown last, when the answers it may ask for are in place.
struct TimeBar : PageTest {
  // The expected texts are put together from these strings: "Used ", "of " and "min" appear in
  // "Used 01:05(of 40min)".
  TimeBar()
      : PageTest({{0x5C0A70AF_id, "Attended "},
                  {0x48A830D9_id, "Your time"},
                  {0xA99E24FD_id, "Used "},
                  {0x3483284D_id, "of "},
                  {0xEA521743_id, "webinar {limit_time_str}"},
                  {0xC2BE28A3_id, "extended {limit_grade}"},
                  {0x4B754F15_id, "{limit_grade} for {limit_time_str}"},
                  {0x896C55CC_id, "h"},
                  {0xD8BD79CC_id, "min"}}) {
    client.LogIn();
    client.SetClock(kNow * 1000, kNow * 1000);
    client.Answer(models::in_meeting::kIsInMeeting, true);
    SetMeetingId(5);
    client.Answer(models::attendance::kGetAttendanceSeconds, 75);
    client.Answer(time_limit::kGetLimitInfo, Map(R"({"limit_end_time": 0})"));
    // Reads `type` on each call, so a test can change the stored choice without setting a new
    // answer.
    client.Answer(time_type::kGetTimeType, [this](const Variant*, Variant* result) {
      result->Set("current_time_type", type);
      return true;
    });
    // The bar's own switch takes the same path as a user's choice: `type` changes and the event
    // fires before this call returns to the bar.
    client.Answer(time_type::kSetTimeType, [this](const Variant* next, Variant*) {
      SetType(next->AsUint32());
      return true;
    });
    EnableSetting(true);
    auto owned = std::make_shared<Bar>();
    // Taken before the shared pointer is moved away. `bar` goes on meaning this first bar, even
    // after a test has pointed `view` at another one.
    bar = owned.get();
    view = &client.Show(std::move(owned));
  }

  // Fires no event, so an open bar isn't told about the new id.
  void SetMeetingId(uint64_t id) {
    client.Answer(models::in_meeting::kGetCurrentMeeting,
                  VariantMap{{"meeting_item", VariantMap{{"creator_uid", "uid"}, {"meeting_id", id}}}});
  }

  void SetType(unsigned next) {
    // std::exchange() stores the new value and returns the old one. The event therefore fires on a
    // real change alone, and `type` is already up to date when a bar reads it back.
    if (std::exchange(type, next) != next) client.Fire(time_type::kTimeTypeChanged);
  }

  void EnableSetting(bool on) {
    client.Answer(models::meeting_settings::kGetElapsedTimeSetting, VariantMap{{"is_elapsed_time_enabled", on}});
    client.Fire(models::meeting_settings::kElapsedTimeSettingChanged);
  }

  // Uses the same info for later reads and as the event's payload. The total is end minus start:
  // (kNow - 60, kNow + 2340) is a limit of 2400 s, or 40min, with 60 s used.
  void SetLimit(uint64_t start, uint64_t end, int cards = 0) {
    const Variant info = VariantMap{{"limit_start_time", start},
                                    {"limit_end_time", end},
                                    {"meeting_limit_grade", 3},
                                    {"used_promotion_card_num", cards}};
    client.Answer(time_limit::kGetLimitInfo, info);
    client.Fire(time_limit::kLimitInfoUpdated, info);
  }

  void FailLimitReads() {
    // Returning false makes the read itself fail. That differs from an end time of 0, which is a
    // valid answer saying that there is no limit. It lasts until SetLimit() or a test sets another
    // answer.
    client.Answer(time_limit::kGetLimitInfo, [](const Variant*, Variant*) { return false; });
  }

  // Attaches a new view to the same bar.
  void Reattach() {
    view->Detach();
    // Hands over the same object, so whatever the bar remembers takes part in the test. Showing a
    // new Bar is the counterpart without such memory.
    view = &client.Show(view->model);
  }

  // A leave and a successful join, with result 0. Unlike in SwitchRoom(), no room switch is under
  // way, so this counts as joining anew even if the meeting id stays the same.
  void Rejoin() {
    client.Fire(models::in_meeting::kLeaveCompleted);
    client.Fire(models::in_meeting::kJoinCompleted, VariantMap{{"result", 0}});
  }

  void SwitchRoom(const Variant& meeting_item) {
    // True just while the leave is fired. This is what tells a change of rooms from the end of the
    // meeting.
    client.Answer(models::room_switch::kIsSwitching, true);
    client.Fire(models::in_meeting::kLeaveCompleted);
    client.Answer(models::room_switch::kIsSwitching, false);
    // Has to come before the join, so that a bar that looks up the meeting then finds the new
    // room.
    client.Answer(models::in_meeting::kGetCurrentMeeting, VariantMap{{"meeting_item", meeting_item}});
    client.Fire(models::in_meeting::kJoinCompleted, VariantMap{{"result", 0}});
  }

  void Attend(uint64_t seconds) { client.Fire(models::attendance::kAttendanceSecondsChanged, seconds); }

  // The name includes the type word of the key: "StringTips" reads
  // InmeetingTimeInfoTimeInfoFields_kStringTips.
  Variant Field(const std::string& name) const {
    return (*view)[kTimeInfo]["InmeetingTimeInfoTimeInfoFields_k" + name];
  }
  Variant Text() const { return Field("StringTimeInfo"); }
  bool Visible() const { return Field("BooleanVisibility").AsBoolean(); }

  // The stored choice. Assigning to it directly changes it silently, while SetType() also tells
  // the bars.
  unsigned type = kNormal;
  Bar* bar = nullptr;
  platform_test::View* view = nullptr;
};

TEST_F(TimeBar, ShowsTheAttendanceTime) {
  EXPECT_EQ((*view)[kTimeInfo], Map(R"({
      "InmeetingTimeInfoTimeInfoFields_kBooleanVisibility": true,
      "InmeetingTimeInfoTimeInfoFields_kBooleanSettingVisibility": true,
      "InmeetingTimeInfoTimeInfoFields_kBooleanShowArrowIcon": false,
      "InmeetingTimeInfoTimeInfoFields_kBooleanSelected": false,
      "InmeetingTimeInfoTimeInfoFields_kIntegerShowType": 1,
      "InmeetingTimeInfoTimeInfoFields_kStringTimeInfo": "01:15",
      "InmeetingTimeInfoTimeInfoFields_kStringTips": "Your time"})"));
  // The hours appear from 3600 s on and may exceed two digits: 360061 is 100 * 3600 + 60 + 1.
  const std::pair<uint64_t, const char*> cases[] = {
      {0, "00:00"}, {59, "00:59"}, {3599, "59:59"}, {3600, "01:00:00"}, {360061, "100:01:01"}};
  for (const auto& [seconds, text] : cases) {
    Attend(seconds);
    EXPECT_EQ(Text(), text);
  }
  bar->inverted = true;
  Attend(9);
  EXPECT_EQ(Text(), "Attended 00:09");
  // 3 is neither of the two known types. The record then stays as it was, so the tenth second
  // doesn't appear.
  SetType(3);
  Attend(10);
  EXPECT_EQ(Text(), "Attended 00:09");
}

TEST_F(TimeBar, ShowsNothingOutsideAMeetingUntilTheUserHasEnteredIt) {
  for (const auto entered : {models::in_meeting::kJoinCompleted, models::in_meeting::kMovedToMeetingRoom}) {
    SCOPED_TRACE(entered);
    client.Answer(models::in_meeting::kIsInMeeting, false);
    view->Detach();
    // A leftover choice, set without an event. As the meeting has no limit, the bar has to put it
    // back to kNormal on entering.
    type = kLimit;
    view = &client.Show(std::make_shared<Bar>());
    // Outside a meeting the bar writes nothing at all, not even a hidden record.
    EXPECT_THAT(view->writes, IsEmpty());
    client.Answer(models::in_meeting::kIsInMeeting, true);
    // A join that comes without a "result" counts as successful here.
    client.Fire(entered);
    EXPECT_EQ(type, kNormal);
    EXPECT_EQ(Text(), "01:15");
  }
}

// By default an alarm hides the bar and immersive mode doesn't. `inverted` swaps the two.
TEST_F(TimeBar, HidesForAlarmsAndImmersiveModeAsTheDerivedClassWishes) {
  for (const bool inverted : {false, true}) {
    bar->inverted = inverted;
    for (const bool showing : {true, false}) {
      client.Answer(models::in_meeting_alarm::kIsAlarmShowing, showing);
      client.Fire(models::in_meeting_alarm::kAlarmUpdated);
      EXPECT_EQ(Visible(), inverted || !showing);
    }
    // The loop above ends without an alarm, so if the bar is hidden now, immersive mode is the
    // sole cause.
    client.Fire(models::event_bus::kEnterImmersiveMode);
    EXPECT_EQ(Visible(), !inverted);
    client.Fire(models::event_bus::kLeaveImmersiveMode);
    EXPECT_TRUE(Visible());
  }
}

TEST_F(TimeBar, FollowsTheSettingAndMiniMode) {
  view->writes.clear();
  // None of these three changes anything: the setting is on already, the first action carries no
  // data, and mini mode was already off. A write would be a needless update of the view.
  EnableSetting(true);
  view->Act(kMiniMode);
  view->Act(kMiniMode, VariantMap{{"mini_ui", false}});
  EXPECT_THAT(view->writes, IsEmpty());

  EnableSetting(false);
  EXPECT_FALSE(Visible());
  EXPECT_EQ(Field("BooleanSettingVisibility"), false);
  view->Act(kMiniMode, VariantMap{{"mini_ui", true}});
  // Mini mode still hides the bar, but the setting has a field of its own, so the two fields
  // differ here.
  EnableSetting(true);
  EXPECT_FALSE(Visible());
  EXPECT_EQ(Field("BooleanSettingVisibility"), true);
  EXPECT_THAT(TakeEvents(), IsEmpty());

  // The exposure is reported when the bar really appears, not when the setting was turned on
  // behind mini mode.
  view->Act(kMiniMode, VariantMap{{"mini_ui", false}});
  EXPECT_TRUE(Visible());
  EXPECT_THAT(TakeEvents(), ElementsAre(Event{"e#meeting#attend_time#exposure",
                                              {{"is_limit", "0"}, {"is_creator", "1"}, {"attend_time", "75"}}}));
}

TEST_F(TimeBar, NextViewDoesNotStartInMiniMode) {
  view->Act(kMiniMode, VariantMap{{"mini_ui", true}});
  view->Detach();
  view = &client.Show(view->model);
  EXPECT_TRUE(Visible());
  // Asking for mini mode again must have an effect. A bar that still held the old value would take
  // this for no change and stay visible.
  view->Act(kMiniMode, VariantMap{{"mini_ui", true}});
  EXPECT_FALSE(Visible());
}

TEST_F(TimeBar, StaysVisibleWithoutASettingsModel) {
  client.SetModel(models::kMeetingSettings, nullptr);
  // Makes the bar work out its visibility anew with no settings model to ask. It then has to act
  // as if the setting were on.
  client.Fire(models::in_meeting_alarm::kAlarmUpdated);
  EXPECT_TRUE(Visible());
}

TEST_F(TimeBar, SwitchesToTheFirstLimitOnce) {
  SetLimit(kNow - 60, kNow + 2340);
  EXPECT_THAT(client.Calls(time_type::kSetTimeType), ElementsAre(kLimit));
  EXPECT_EQ(client.Timers(), 1u);
  client.Run(2000);
  // The attendance goes on while the limit is shown and must not replace its text, which is 60 s
  // used before plus 2 s on the clock.
  Attend(1);
  EXPECT_EQ(Text(), "01:02(of 40min)");
  EXPECT_EQ(Field("BooleanShowArrowIcon"), true);
  EXPECT_EQ(Field("IntegerShowType"), kLimit);

  SetType(kNormal);
  // The same limit arrives again. The bar has already switched once in this meeting, so the user's
  // return to the attended time stands.
  SetLimit(kNow - 60, kNow + 2340);
  client.Run(3000);
  EXPECT_EQ(Text(), "01:15");
  TakeEvents();
  bar->inverted = true;
  SetType(kLimit);
  // The used time went on while it wasn't shown: 60 + 2 + 3 = 65 s.
  EXPECT_EQ(Text(), "Used 01:05(of 40min)");
  EXPECT_THAT(TakeEvents(),
              ElementsAre(Event{"e#meeting#time_bar#click", {{"is_limit", "1"}, {"change_tiem", "meeting_time"}}},
                          Event{"e#meeting#meeting_time#exposure",
                                {{"is_limit", "1"}, {"is_creator", "1"}, {"meeting_time", "65"}}}));
}

TEST_F(TimeBar, ReattachedBarKeepsTheChosenTimeUntilTheNextMeeting) {
  // Attaching without a limit must not use up the one switch, so the limit that follows still
  // brings it.
  Reattach();  // The meeting has no limit yet.
  SetLimit(kNow - 60, kNow + 540);
  EXPECT_EQ(type, kLimit);

  SetType(kNormal);
  Reattach();
  EXPECT_EQ(type, kNormal);
  EXPECT_EQ(Text(), "01:15");
  EXPECT_EQ(Field("BooleanShowArrowIcon"), true);

  view->Detach();
  // Nobody is attached to hear the leave, yet it ends the meeting: the next Attach() switches to
  // the limit again.
  client.Fire(models::in_meeting::kLeaveCompleted);
  view->Attach();
  EXPECT_EQ(type, kLimit);
}

TEST_F(TimeBar, KeepsTheChosenTimeDuringTheMeeting) {
  // In each case the user stays in the same meeting or doesn't get into another one, so the bar
  // must not switch by itself in either direction.
  const std::pair<const char*, std::function<void()>> events[] = {
      {"attached again", [this] { Reattach(); }},
      {"another window", [this] { view = &client.Show(std::make_shared<Bar>()); }},
      {"breakout room",
       [this] {
         client.Answer(models::in_meeting::kGetBreakoutRoomType, VariantMap{{"breakout_room_type", 1}});
         // The room has an id of its own, and "main_meeting_id" ties it to meeting 5. Going by 77
         // alone, the bar would take it for a new meeting.
         SwitchRoom(VariantMap{{"meeting_id", 77}, {"main_meeting_id", 5}});
       }},
      {"main room",
       [this] {
         client.Answer(models::in_meeting::kGetBreakoutRoomType, VariantMap{});
         SwitchRoom(VariantMap{{"meeting_id", 5}});
       }},
      {"out of the waiting room", [this] { client.Fire(models::in_meeting::kMovedToMeetingRoom); }},
      {"limit update in the waiting room",
       [this] {
         client.Answer(models::in_meeting::kIsInMeeting, false);
         SetLimit(kNow - 60, kNow + 540);
         client.Answer(models::in_meeting::kIsInMeeting, true);
       }},
      {"failed join",
       [this] {
         client.Fire(models::in_meeting::kJoinCompleted, VariantMap{{"result", 3}});
       }},
      {"unknown meeting",
       [this] {
         // An unknown id of 0 must not pass for a different meeting.
         SetMeetingId(0);
         Reattach();
       }},
  };
  // This bar is detached when the limit arrives and another bar makes the switch. On attaching it
  // must still respect the user's choice, so the fact that the switch has been made can't be kept
  // in a single bar.
  auto& detached_bar = client.Show(std::make_shared<Bar>());
  detached_bar.Detach();
  SetLimit(kNow - 60, kNow + 540);
  SetType(kNormal);
  detached_bar.Attach();
  EXPECT_EQ(type, kNormal);
  for (const unsigned chosen : {kNormal, kLimit}) {
    // The last event leaves the id at 0, so the second round has to set it again.
    SetMeetingId(5);
    SetType(chosen);
    for (const auto& [name, happen] : events) {
      SCOPED_TRACE(name);
      happen();
      EXPECT_EQ(type, chosen);
      EXPECT_EQ(Text(), chosen == kLimit ? "01:00(of 10min)" : "01:15");
      EXPECT_EQ(Field("BooleanShowArrowIcon"), true);
    }
  }
}

TEST_F(TimeBar, SwitchesToTheLimitAgainAfterEachJoin) {
  const std::pair<const char*, std::function<void()>> joins[] = {
      {"same meeting, with two open bars",
       [this] {
         // Both bars hear the same leave and join, and the switch must come out right although
         // they share `type`.
         auto& second = client.Show(std::make_shared<Bar>());
         Rejoin();
         second.Detach();
       }},
      {"same meeting, without an open bar",
       [this] {
         view->Detach();
         // No bar is open during the leave and the join, so the bar has to find out on Attach()
         // that this is a new stay in the meeting.
         Rejoin();
         view->Attach();
       }},
      {"ended and restarted meeting",
       [this] {
         client.Fire(models::in_meeting::kDismissCompleted);
         client.Fire(models::in_meeting::kJoinCompleted);
       }},
      {"new start of the client",
       [this] {
         view->Detach();
         // The meeting is the same as before, but the memory of the switch doesn't outlive the
         // client.
         client.Shutdown();
         view = &client.Show(std::make_shared<Bar>());
       }},
  };
  SetLimit(kNow - 60, kNow + 540);
  for (const auto& [name, join] : joins) {
    SCOPED_TRACE(name);
    // Undoes the previous switch, so that the join alone can be what sets kLimit.
    SetType(kNormal);
    join();
    EXPECT_EQ(type, kLimit);
    EXPECT_EQ(Text(), "01:00(of 10min)");
  }
}

TEST_F(TimeBar, OpenBarForgetsTheLimitOfThePreviousMeeting) {
  SetLimit(kNow - 60, kNow + 540, /*cards=*/1);
  // No update is fired for this answer. The bar has to drop the old limit when it joins meeting 6.
  client.Answer(time_limit::kGetLimitInfo, Map(R"({"limit_end_time": 0})"));
  SetMeetingId(6);
  Rejoin();
  EXPECT_EQ(Text(), "01:15");
  EXPECT_EQ(Field("BooleanShowArrowIcon"), false);
  EXPECT_EQ(client.Timers(), 0u);

  // Has neither a grade nor a card count. A grade kept from the last meeting would show as 3
  // instead of 0, and a kept card would give "extended".
  const Variant limit = VariantMap{{"limit_start_time", kNow}, {"limit_end_time", kNow + 2400}};
  client.Answer(time_limit::kGetLimitInfo, limit);
  client.Fire(time_limit::kLimitInfoUpdated, limit);
  EXPECT_EQ(Field("StringTips"), "0 for 40min");
}

TEST_F(TimeBar, ShowsTheUsedTimeAtOnce) {
  // The cases build on each other: the first sets the limit that the later ones find.
  const std::pair<const char*, std::function<void()>> cases[] = {
      {"first limit", [this] { SetLimit(kNow - 60, kNow + 540); }},
      {"attached again", [this] { Reattach(); }},
      {"new bar", [this] { view = &client.Show(std::make_shared<Bar>()); }},
      {"chosen after attaching again",
       [this] {
         SetType(kNormal);
         Reattach();
         SetType(kLimit);
       }},
  };
  for (const auto& [name, show_limit] : cases) {
    SCOPED_TRACE(name);
    show_limit();
    EXPECT_EQ(Text(), "01:00(of 10min)");
    // Checks each write, not just the last. A record with 00:00 that is corrected a moment later
    // would flicker in the view.
    for (const Variant& time_info : TakeWrites(*view, kTimeInfo)) {
      EXPECT_NE(time_info["InmeetingTimeInfoTimeInfoFields_kStringTimeInfo"], "00:00(of 10min)");
    }
  }
}

TEST_F(TimeBar, ExplainsTheLimit) {
  // A total of 3600 s is still given as 60min, 7200 s as 2h, and 5430 s loses its odd 30 s. A used
  // card changes the text to "extended", but in a webinar the webinar's text wins.
  const struct {
    uint64_t total;
    int cards;
    bool webinar;
    const char* tips;
  } cases[] = {{3600, 0, false, "3 for 60min"},
               {5430, 0, false, "3 for 90min"},
               {7200, 0, false, "3 for 2h"},
               {2400, 1, false, "extended 3"},
               {2400, 1, true, "webinar 40min"}};
  for (const auto& c : cases) {
    client.Answer(models::in_meeting::kIsWebinar, c.webinar);
    SetLimit(kNow, kNow + c.total, c.cards);
    client.Run(1000);
    EXPECT_EQ(Field("StringTips"), c.tips);
  }
}

TEST_F(TimeBar, StopsCountingWhenTheLimitIsReachedOrPassed) {
  // 58 of 60 s are used, so the count has to stop after 2 of the next 10 s instead of reaching
  // 01:08.
  SetLimit(kNow - 58, kNow + 2);
  client.Run(10000);
  EXPECT_EQ(Text(), "01:00(of 1min)");

  // A bar opened after the end shows the full limit as well, not the time that has passed since.
  view = &client.Show(std::make_shared<Bar>());
  client.Run(10000);
  EXPECT_EQ(Text(), "01:00(of 1min)");

  // Extends the limit to 120 s, and the count has to resume. The clock is 20 s past kNow by now,
  // so 58 + 20 + 3 = 81 s, or 01:21.
  SetLimit(kNow - 58, kNow + 62);
  client.Run(3000);
  EXPECT_EQ(Text(), "01:21(of 2min)");
}

TEST_F(TimeBar, SurvivesAWrongSecondOfServerTime) {
  SetLimit(kNow - 60, kNow + 2340);
  // Moves the server's time alone, by 8 hours. Taken at face value, this would be past the end:
  // the bar would show 40:00 and stop counting.
  client.SetClock(kNow * 1000, (kNow + 8 * 3600) * 1000);
  client.Run(1000);
  EXPECT_EQ(Text(), "01:00(of 40min)");
  // The server's time is plausible again, and the bar picks it up: 60 + 2 + 1 = 63 s.
  client.SetClock(kNow * 1000, (kNow + 2) * 1000);
  client.Run(1000);
  EXPECT_EQ(Text(), "01:03(of 40min)");
}

TEST_F(TimeBar, NeverShowsNegativeTimes) {
  // Starts 100 s from now. The times are unsigned, so a plain subtraction would wrap round to a
  // huge number.
  SetLimit(kNow + 100, kNow + 700);
  client.Run(1000);
  EXPECT_EQ(Text(), "00:00(of 10min)");
  // Ends before it starts, so the total must not wrap round either.
  SetLimit(kNow, kNow - 1);
  client.Run(1000);
  EXPECT_EQ(Text(), "00:00(of 0min)");
}

TEST_F(TimeBar, ReturnsToTheAttendanceTimeWhenTheLimitEnds) {
  SetLimit(kNow, kNow + 600);
  // An end time of 0 takes the limit away. The attended time comes in by events, so no timer may
  // be left running.
  SetLimit(0, 0);
  EXPECT_EQ(Text(), "01:15");
  EXPECT_EQ(Field("BooleanShowArrowIcon"), false);
  EXPECT_EQ(client.Timers(), 0u);
}

TEST_F(TimeBar, KeepsTheLimitIfReadingItFails) {
  FailLimitReads();
  // The event brings the limit along, and the bar has to make do with it when its own read fails.
  client.Fire(time_limit::kLimitInfoUpdated, VariantMap{{"limit_start_time", kNow}, {"limit_end_time", kNow + 600}});
  client.Run(1000);
  EXPECT_EQ(Text(), "00:01(of 10min)");
  EXPECT_THAT(client.TakeLog(1), ElementsAre("get meeting limit info failed"));
  EXPECT_EQ(client.Calls(time_limit::kGetLimitInfo).back(), Map(R"({"force_refresh": false})"));
}

TEST_F(TimeBar, WaitsForALimitThatCannotBeReadYet) {
  const std::pair<const char*, std::function<void()>> cases[] = {
      {"attached again", [this] { Reattach(); }},
      {"new bar", [this] { view = &client.Show(std::make_shared<Bar>()); }},
      {"next meeting", [this] { Rejoin(); }},
  };
  const Variant limit = VariantMap{{"limit_start_time", kNow - 60}, {"limit_end_time", kNow + 540}};
  // Stays open through the cases, so the return to kNormal and the later switch must work with two
  // bars sharing `type`.
  client.Show(std::make_shared<Bar>());
  for (const auto& [name, happen] : cases) {
    SCOPED_TRACE(name);
    SetLimit(kNow - 60, kNow + 540);
    FailLimitReads();
    happen();
    // It was the bar that went back to the attended time, not the user. The limit that arrives
    // below may therefore switch it over again.
    EXPECT_EQ(type, kNormal);
    EXPECT_EQ(Text(), "01:15");
    EXPECT_EQ(Field("BooleanShowArrowIcon"), false);

    client.Fire(time_limit::kLimitInfoUpdated, limit);
    EXPECT_EQ(type, kLimit);
    EXPECT_EQ(Text(), "01:00(of 10min)");
  }

  // The user's choice holds, also if the limit arrives late.
  SetType(kNormal);
  // Reads still fail, so the bar attaches without a limit. The late event brings back the arrow
  // but must not override the choice.
  Reattach();
  client.Fire(time_limit::kLimitInfoUpdated, limit);
  Attend(76);
  EXPECT_EQ(Text(), "01:16");
  EXPECT_EQ(Field("BooleanShowArrowIcon"), true);
}

TEST_F(TimeBar, SwitchesBackToTheKnownLimitIfReadingItFails) {
  // The limit runs out and is extended while the attendance time is shown. The update leaves out what hasn't changed.
  SetLimit(kNow - 59, kNow + 1);
  client.Run(1000);
  SetType(kNormal);
  // Gives the new end alone. The start stays at kNow - 59, which makes the total 59 + 61 = 120 s.
  client.Fire(time_limit::kLimitInfoUpdated, VariantMap{{"limit_end_time", kNow + 61}});
  FailLimitReads();
  SetType(kLimit);
  // The clock reaches kNow + 61, exactly the new end, so the full 2min are used. The grade 3 in
  // the tips also comes from the first update.
  client.Run(60000);
  EXPECT_EQ(Text(), "02:00(of 2min)");
  EXPECT_EQ(Field("StringTips"), "3 for 2min");
}

TEST_F(TimeBar, ReattachedBarForgetsTheLimitIfTheServerSwitchIsOff) {
  for (const bool read_fails : {false, true}) {
    SCOPED_TRACE(read_fails);
    // The first round leaves the switch off, and without it the limit would be ignored.
    client.SetSwitch("inmeeting", "enable_change_inmeeting_limit_time_type", true);
    SetLimit(kNow - 60, kNow + 540);
    SetType(kLimit);
    client.SetSwitch("inmeeting", "enable_change_inmeeting_limit_time_type", false);
    if (read_fails) FailLimitReads();
    // The bar still holds the limit from before and has to drop it, whether or not the model can
    // be read.
    Reattach();
    EXPECT_EQ(Text(), "01:15");
    EXPECT_EQ(Field("BooleanShowArrowIcon"), false);
  }
}

TEST_F(TimeBar, DoesNotCountWithoutTheServerSwitchOrAStartTime) {
  client.SetSwitch("inmeeting", "enable_change_inmeeting_limit_time_type", false);
  SetLimit(kNow, kNow + 600);
  EXPECT_EQ(type, kNormal);
  client.SetSwitch("inmeeting", "enable_change_inmeeting_limit_time_type", true);
  // A start of 0 counts as missing. The bar still switches to the limit, but it has nothing to
  // count from, so the total also stays at 0min.
  SetLimit(0, kNow + 600);
  EXPECT_EQ(type, kLimit);
  EXPECT_EQ(client.Timers(), 0u);
  EXPECT_THAT(client.TakeLog(1), Contains("limit_start_time_ error"));
  EXPECT_EQ(Text(), "00:00(of 0min)");
}

TEST_F(TimeBar, MenuOpensOnlyInALimitedMeetingAndStaysSelected) {
  const Variant click = VariantMap{{"menu_x", 120}, {"menu_y", 48}};
  view->Act(kClick, click);
  EXPECT_THAT(client.Calls("Navigator::Push"), IsEmpty());

  SetLimit(kNow, kNow + 600);
  view->Act(kClick, click);
  EXPECT_EQ(client.Last("Navigator::Push")["page"], "velmo://page/meeting_elapsedtime");
  EXPECT_EQ(client.Last("Navigator::Push")["parameters"], Map(R"({"menu_x": 120, "menu_y": 48, "popup_align": 1,
      "is_top_most": true, "from_entrance": "inmeeting_status_bar"})"));
  // One write for two clicks, since the first click found no limit and opened nothing.
  EXPECT_EQ(TakeWrites(*view, kMenuOpened).size(), 1u);
  // A tick writes a new record, which must not lose the selection while the menu is open.
  client.Run(1000);
  EXPECT_EQ(Field("BooleanSelected"), true);
  client.Fire(time_type::kTimeMenuClosed);
  EXPECT_EQ(Field("BooleanSelected"), false);

  view->Act(kClick);
  EXPECT_EQ(client.Last("Navigator::Push")["parameters"]["menu_x"], 0);
}

TEST_F(TimeBar, SilentBarStillReportsHovering) {
  bar->reports = false;
  SetLimit(kNow, kNow + 600);
  // `reports` silences what the bar reports for the limit above, but neither the id sent by the
  // view nor the hover event.
  view->Act(kHover, VariantMap{{"statistics_report_id", "hovered"}});
  EXPECT_THAT(TakeEventNames(), ElementsAre("hovered", "e#meeting#meeting_duration_hover#exposure"));
}

TEST_F(TimeBar, StartsAfreshInTheNextMeeting) {
  bar->inverted = true;
  SetLimit(kNow - 60, kNow + 540, /*cards=*/1);
  client.Run(1000);
  view->Act(kClick);
  // Hides the bar because `inverted` is set. No matching leave event follows, so being visible in
  // meeting 6 proves that the bar reset this itself.
  client.Fire(models::event_bus::kEnterImmersiveMode);
  view->Detach();

  client.Answer(models::in_meeting::kIsInMeeting, false);
  client.Fire(models::in_meeting::kLeaveCompleted);
  view = &client.Show(view->model);
  EXPECT_THAT(view->writes, IsEmpty());
  SetMeetingId(6);
  client.Fire(models::in_meeting::kJoinCompleted);
  EXPECT_TRUE(Visible());
  EXPECT_EQ(Field("BooleanShowArrowIcon"), false);
  EXPECT_EQ(Field("BooleanSelected"), false);

  const Variant limit = VariantMap{{"limit_start_time", kNow}, {"limit_end_time", kNow + 2400}};
  client.Answer(time_limit::kGetLimitInfo, limit);
  client.Fire(time_limit::kLimitInfoUpdated, limit);
  // The clock is 1 s past kNow since the run in the first meeting.
  EXPECT_EQ(Text(), "Used 00:01(of 40min)");
  EXPECT_EQ(Field("StringTips"), "0 for 40min");
}

TEST_F(TimeBar, MovedBarCountsAfterTheOldOneIsDestroyed) {
  SetLimit(kNow - 60, kNow + 540, /*cards=*/1);
  client.Run(1000);
  view->Detach();
  auto moved = std::make_shared<Bar>(std::move(*bar));
  // Destroys the old bar before the clock moves on. A timer callback still bound to it would now
  // reach a dead object.
  view->model.reset();
  view = &client.Show(moved);
  client.Run(1000);
  EXPECT_EQ(Text(), "01:02(of 10min)");
  EXPECT_EQ(Field("StringTips"), "extended 3");
}

TEST_F(TimeBar, StopsWhenDetachedOrDestroyed) {
  SetLimit(kNow, kNow + 600);
  view->Detach();
  EXPECT_EQ(client.Timers(), 0u);
  client.Fire(models::in_meeting::kLeaveCompleted);  // The bars share subscriptions that last until then.
  EXPECT_THAT(client.Subscriptions(), IsEmpty());
  view->Attach();
  EXPECT_EQ(client.Timers(), 1u);
  // This time the bar is destroyed while attached, so its destruction has to stop the timer.
  view->model.reset();
  EXPECT_EQ(client.Timers(), 0u);
}

TEST_F(TimeBar, StaysStoppedIfDetachedDuringAnUpdate) {
  SetLimit(kNow, kNow + 600);
  // Detaches the view in the middle of the update that the join sets off. The rest of that update
  // must neither start a timer nor publish a record.
  client.Answer(models::attendance::kGetAttendanceSeconds, [this](const Variant*, Variant* seconds) {
    view->Detach();
    *seconds = 75;
    return true;
  });
  Rejoin();
  EXPECT_EQ(client.Timers(), 0u);
  EXPECT_FALSE(bar->GetPropValue(kTimeInfo));
}

TEST_F(TimeBar, StaysStoppedIfTheViewClosesInResponse) {
  const auto closing_view = std::make_shared<ClosingView>(view->model.get());
  view->model->SetView(closing_view);
  type = kLimit;  // As it was in the last meeting.
  // Leads to the first record with the limit, upon which the view closes. Back from that write,
  // the bar must notice that it is detached before it starts the timer.
  SetLimit(kNow, kNow + 600);
  EXPECT_EQ(client.Timers(), 0u);
  EXPECT_FALSE(bar->GetPropValue(kTimeInfo));
}

}  // namespace
}  // namespace velmo
