/*
 * Drives a bar that shows one alarm at a time and turns clicks on its button into a promotion card
 * request or an upgrade page. A test sets the model's current alarm and fires its update; the bar
 * then publishes records, and the view reports the end of each animation, which moves the bar on
 * to its next record. Steps() condenses these records into short strings, so an expectation reads
 * as the sequence seen on screen. Steps(), TakeEvents() and the log readers hand over what has
 * gathered since the last call, so their order within a test matters.
 */
#include "module_api/viewmodel/in_meeting/meeting_alarm_view_model.h"

#include "framework/models/authorization.h"
#include "framework/models/event_bus.h"
#include "framework/models/in_meeting.h"
#include "framework/models/in_meeting_alarm.h"
#include "framework/models/main_window.h"
#include "framework/models/meeting_mode.h"
#include "framework/models/meeting_time_limit.h"
#include "viewmodel/page_test.h"

namespace velmo {
namespace {

namespace alarms = models::in_meeting_alarm;
namespace in_meeting = models::in_meeting;
using platform_test::Map;
using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

// The bar publishes its record under the first id. The other two are actions that the view sends
// back.
constexpr int kAlarmInfo = 1066128, kAnimationEnd = 268817, kClick = 742071;

class Bar : public MeetingAlarmViewModel {
 public:
  using MeetingAlarmViewModel::immersive_;

  Bar() { from_entrance_ = "top"; }
  void UpdateVisible() override {
    visible_ = allowed;
    // Copied at the moment of the decision. This shows whether the base class had brought
    // `immersive_` up to date before it asked.
    saw_immersive = immersive_;
  }

  // Takes effect at the next UpdateVisible(), so a test has to fire an event after changing it.
  bool allowed = true;
  bool saw_immersive = false;  // The value of `immersive_` during the last UpdateVisible().
};

// A view without animations. It reports their end while the record is still being published.
struct StillView : framework::IView {
  explicit StillView(Bar* bar) : bar(bar) {}
  void OnPropValue(int id, const Variant& value) override {
    // Type 0 is a record without animation, which has no end to report.
    if (id == kAlarmInfo && value.GetInt32("MeetingAlarmAlarmInfoFields_kIntegerAnimationType") != 0) {
      // Enters the bar again from inside its own write, before the code that published the record
      // has finished.
      static_cast<framework::ViewModel*>(bar)->HandleAction(kAnimationEnd, nullptr);
    }
  }
  void OnStatefulData(int, const Variant&) override {}

  Bar* bar;
};

struct AlarmBar : PageTest {
  AlarmBar() : PageTest({{0xCD099DA3_id, "Tips"}}) {
    client.LogIn();
    // The model's consent, without which the bar reports no exposure.
    client.Answer(alarms::kAlarmShown, true);
  }

  // The event carries no data, so the bar has to read the alarm, and the answer must be in place
  // first. "null" stands for no alarm.
  void SetAlarm(const std::string& json) {
    client.Answer(alarms::kGetCurrentAlarm, Map(json));
    client.Fire(alarms::kAlarmUpdated);
  }

  // Returns the records that the view received since the last call, as "<show or hide> <id> <animation type>".
  std::vector<std::string> Steps() {
    std::vector<std::string> steps;
    for (const Variant& record : TakeWrites(view, kAlarmInfo)) {
      // Alarm 5, shown without animation, becomes "show 5 0".
      steps.push_back((record.GetBoolean("MeetingAlarmAlarmInfoFields_kBooleanVisible") ? "show " : "hide ") +
                      record["id"].ToString() + " " +
                      record["MeetingAlarmAlarmInfoFields_kIntegerAnimationType"].ToString());
    }
    return steps;
  }

  void EndAnimation() {
    view.Act(kAnimationEnd);
    // The bar moves on in a later task, so the action alone wouldn't bring the next record.
    client.Run();
  }

  void Click() {
    // Sets this click apart from the one before it. Clicks without a pause between them count as
    // one.
    client.Run(300);
    view.Act(kClick);
  }

  // Must stay above `view`, whose initializer takes over the ownership: members are initialized in
  // the order of their declaration. Both also come before the constructor's body, so the bar is
  // attached before LogIn().
  Bar* bar = new Bar;
  platform_test::View& view = client.Show(std::shared_ptr<Bar>(bar));
};

TEST_F(AlarmBar, ShowsAnAlarmAndUpdatesItInPlace) {
  SetAlarm(R"({"id": 5, "category": 3, "stay_duration": 9, "title": "10 min left", "meeting_info_type": 4,
               "btn_type": 1, "btn_title": "Extend", "btn_tips": "Use a card", "btn_data": "x"})");
  EXPECT_EQ(view[kAlarmInfo], Map(R"({"id": 5, "category": 3, "stay_duration": 9, "btn_data": "x",
      "MeetingAlarmAlarmInfoFields_kBooleanVisible": true, "MeetingAlarmAlarmInfoFields_kIntegerAnimationType": 0,
      "MeetingAlarmAlarmInfoFields_kStringTitle": "10 min left", "MeetingAlarmAlarmInfoFields_kIntegerBtnType": 1,
      "MeetingAlarmAlarmInfoFields_kIntegerMeetingInfoType": 4, "MeetingAlarmAlarmInfoFields_kStringBtnTitle": "Extend",
      "MeetingAlarmAlarmInfoFields_kStringBtnTips": "Use a card"})"));
  EXPECT_THAT(TakeEvents(),
              ElementsAre(Event{"e#meeting#i_tips#exposure", {{"from_entrance", "top"}, {"alarm_type", "3"}}},
                          Event{"e#i_time_tips#time_card#exposure", {{"from_entrance", "top"}}}));

  SetAlarm(R"({"id": 5, "title": "9 min left", "animation_type": 2})");
  EXPECT_EQ(view[kAlarmInfo]["MeetingAlarmAlarmInfoFields_kStringTitle"], "9 min left");
  // The id is the same, so the alarm is updated where it stands. Its new animation type 2 is not
  // played, and the model isn't told a second time that the alarm was shown.
  EXPECT_THAT(Steps(), ElementsAre("show 5 0", "show 5 0"));
  EXPECT_THAT(client.Calls(alarms::kAlarmShown), ElementsAre(5));
  EXPECT_THAT(TakeEvents(), IsEmpty());
  EXPECT_EQ(view.stateless["tips"], "Tips");
}

TEST_F(AlarmBar, ReplacesAnAlarmOneAnimationAtATime) {
  // Immersive mode drops the animation when an alarm just ends, but not when another one takes its
  // place.
  client.Answer(models::main_window::kIsImmersive, true);
  SetAlarm(R"({"id": 1, "animation_type": 2})");
  SetAlarm(R"({"id": 2, "animation_type": 3})");
  // Alarm 2 has to wait until alarm 1 has finished appearing.
  EXPECT_THAT(Steps(), ElementsAre("show 1 2"));
  EXPECT_THAT(client.Calls(alarms::kAlarmShown), IsEmpty());
  EndAnimation();
  EXPECT_THAT(Steps(), ElementsAre("hide 1 1"));
  EndAnimation();
  EXPECT_THAT(Steps(), ElementsAre("show 2 3"));
  EndAnimation();
  EXPECT_THAT(Steps(), ElementsAre("show 2 0"));
  // Alarm 1 is handed over twice, for appearing and for disappearing, and alarm 2 once. The model
  // hears that an alarm was shown after its first animation, not at its start.
  EXPECT_THAT(client.Calls(alarms::kAnimatedAlarmHandedOver), ElementsAre(1, 1, 2));
  EXPECT_THAT(client.Calls(alarms::kAlarmShown), ElementsAre(1, 2));

  // One end too many must change nothing.
  EndAnimation();
  EXPECT_THAT(Steps(), IsEmpty());
  EXPECT_THAT(client.TakeLog(1), ElementsAre("current alarm need no animation"));
}

TEST_F(AlarmBar, ReplacesAnAlarmInAViewWithoutAnimations) {
  const auto still_view = std::make_shared<StillView>(bar);
  bar->SetView(still_view);
  for (const char* alarm : {R"({"id": 1, "animation_type": 2})", R"({"id": 2, "animation_type": 3})"}) {
    SetAlarm(alarm);
    // Each write of an animated record gets its answer at once, which could keep the bar busy
    // forever. The bound makes the test fail instead of hanging.
    for (int tasks = 0; client.Step(); ++tasks) ASSERT_LT(tasks, 5) << "The bar never comes to rest.";
  }
  EXPECT_EQ(bar->GetPropValue(kAlarmInfo)->Get("id"), 2);
  EXPECT_THAT(client.Calls(alarms::kAlarmShown), ElementsAre(1, 2));
}

TEST_F(AlarmBar, HidesAnEndedAlarmWithAnimationExceptInImmersiveMode) {
  // Three forms of "no alarm". The last one shows that an id of -1 counts as none, whatever else
  // the record holds.
  for (const char* none : {"null", "{}", R"({"id": -1, "animation_type": 1})"}) {
    for (const bool immersive : {false, true}) {
      SCOPED_TRACE(none);
      client.Answer(models::main_window::kIsImmersive, immersive);
      SetAlarm(R"({"id": 1})");
      SetAlarm(none);
      // Finishes the hiding, so that the next round starts with an empty bar.
      EndAnimation();
      EXPECT_THAT(Steps(), ElementsAre("show 1 0", immersive ? "hide 1 0" : "hide 1 1"));
    }
  }
}

TEST_F(AlarmBar, ReportsNoExposureIfTheModelDeclines) {
  client.Answer(alarms::kAlarmShown, false);
  SetAlarm(R"({"id": 1, "btn_type": 2})");
  EXPECT_THAT(Steps(), ElementsAre("show 1 0"));
  EXPECT_THAT(TakeEvents(), IsEmpty());
}

TEST_F(AlarmBar, ReportsTheShownAlarmEvenIfTheModelMovesOn) {
  client.Answer(models::main_window::kIsImmersive, true);
  // The model drops the alarm while the bar is still telling it that the alarm was shown. The
  // report that follows must describe the alarm that was on screen, not the model's current one.
  client.Answer(alarms::kAlarmShown, [this](const Variant*, Variant*) {
    SetAlarm("null");
    return true;
  });
  SetAlarm(R"({"id": 1, "category": 3})");
  EXPECT_EQ(TakeEvents().at(0).properties["alarm_type"], "3");
}

TEST_F(AlarmBar, FollowsTheDerivedClassesVisibility) {
  const std::function<void()> changes[] = {
      [&] { client.Fire(models::meeting_mode::kModeChanged); },
      [&] { client.Fire(models::main_window::kImmersiveModeChanged, true); },
      [&] { client.Fire(models::event_bus::kEnterImmersiveMode); },
      [&] { client.Fire(models::event_bus::kLeaveImmersiveMode); },
  };
  SetAlarm(R"({"id": 1, "animation_type": 2})");
  Steps();
  for (const auto& change : changes) {
    bar->allowed = false;
    change();
    // An update must not bring back an alarm that the derived class doesn't allow.
    client.Fire(alarms::kAlarmUpdated);
    EXPECT_THAT(Steps(), ElementsAre("hide 1 0"));
    EXPECT_EQ(bar->GetPropValue(kAlarmInfo), nullptr);
    bar->allowed = true;
    change();
    // Appears with its own animation again, like a new alarm.
    EXPECT_THAT(Steps(), ElementsAre("show 1 2"));
  }
}

TEST_F(AlarmBar, DerivedClassSeesTheImmersiveModeWhenItDecides) {
  EXPECT_FALSE(bar->saw_immersive);
  view.Detach();
  client.Answer(models::main_window::kIsImmersive, true);
  // The mode changed while the bar was detached, so Attach() has to read it before it asks the
  // derived class.
  view.Attach();
  EXPECT_TRUE(bar->saw_immersive);

  for (const bool immersive : {false, true}) {
    client.Fire(models::main_window::kImmersiveModeChanged, immersive);
    EXPECT_EQ(bar->saw_immersive, immersive);
  }
  view.Detach();
  EXPECT_FALSE(bar->immersive_);
}

TEST_F(AlarmBar, ShowsAlarmsOnlyInTheMeetingRoom) {
  client.Answer(alarms::kGetCurrentAlarm, Map(R"({"id": 1})"));
  view.Detach();
  view.Attach();
  client.Fire(in_meeting::kJoinCompleted, VariantMap{{"result", 3}});
  // Without a "result" the join doesn't count as successful here, just like the failed one before
  // it.
  client.Fire(in_meeting::kJoinCompleted);
  EXPECT_THAT(Steps(), IsEmpty());

  client.Fire(in_meeting::kJoinCompleted, VariantMap{{"result", 0}});
  client.Fire(in_meeting::kMovedToWaitingRoom);
  client.Fire(in_meeting::kMovedToMeetingRoom);
  client.Fire(in_meeting::kLeaveCompleted);
  // One record for each of the four events from the successful join on. No animation is involved,
  // as the alarm has none.
  EXPECT_THAT(Steps(), ElementsAre("show 1 0", "hide 1 0", "show 1 0", "hide 1 0"));
}

TEST_F(AlarmBar, StartsAfreshAfterDetaching) {
  // On attaching, the bar shows an alarm that the model already has if the media room is joined.
  // Without this answer the last step would be missing.
  client.Answer(in_meeting::kIsMediaRoomJoined, true);
  SetAlarm(R"({"id": 1, "animation_type": 2})");
  // Not followed by client.Run(), so the bar's next step is still pending when the view detaches
  // and has to be cancelled.
  view.Act(kAnimationEnd);
  view.Detach();
  EXPECT_EQ(client.Timers(), 0u);
  EXPECT_THAT(client.Subscriptions(), IsEmpty());
  view.Attach();
  EXPECT_EQ(Steps().back(), "show 1 2");
}

TEST_F(AlarmBar, MovedBarKeepsItsAlarm) {
  SetAlarm(R"({"id": 1, "btn_type": 1})");
  auto moved = std::make_shared<Bar>(std::move(*bar));
  client.Show(moved).Act(kClick);
  // The key is made from the object's address, so the request has to name the new bar as its
  // target, not the one it was moved from.
  EXPECT_EQ(client.Last("Model::P2PCall")["target"], framework::SubscriberKey(moved.get()));
}

TEST_F(AlarmBar, ButtonUsesAPromotionCardAndShowsOnlyErrors) {
  SetAlarm(R"({"id": 1, "btn_type": 1, "stay_duration": 30})");
  TakeEvents();
  view.Act(kClick, VariantMap{{"statistics_report_id", "clicked"}});
  // Follows at once and must lead neither to a second request nor to a second report.
  view.Act(kClick);
  ASSERT_EQ(client.Calls("Model::P2PCall").size(), 1u);
  const Variant request = client.Last("Model::P2PCall");
  EXPECT_EQ(request["model"], 714);
  EXPECT_EQ(request["function"], 1);
  EXPECT_EQ(request["parameter"], Map(R"({"from_entrance": "top"})"));
  EXPECT_THAT(TakeEvents(), ElementsAre(Event{"clicked", {}}, Event{"e#i_time_tips#time_card#click",
                                                                    {{"from_entrance", "top"}, {"tic_toc", "30"}}}));

  // Two malformed results, a success and an error. The user sees the last one alone; the others
  // are logged, with the token's value masked.
  for (const char* result :
       {"null", R"([{"token": "secret"}])", R"({"err_msg": ""})", R"({"err_msg": "No cards left"})"}) {
    client.Fire(models::meeting_time_limit::kPromotionCardUsed, Map(result));
  }
  EXPECT_THAT(Toasts(), ElementsAre("No cards left"));
  EXPECT_THAT(client.TakeLog(1),
              ElementsAre("result is invalid , nullptr", R"(result is invalid , [{"token":"***"}])", "no error msg"));
}

TEST_F(AlarmBar, ImpatientClicksUseOnlyOnePromotionCard) {
  const std::string alarm = R"({"id": 1, "btn_type": 1})";
  const std::pair<const char*, std::function<void()>> events[] = {
      {"no answer", [] {}},
      {"card used",
       [&] {
         // An empty message means success, which must not free the button: a further click would
         // use another card.
         client.Fire(models::meeting_time_limit::kPromotionCardUsed, VariantMap{{"err_msg", ""}});
       }},
      {"next alarm",
       [&] {
         SetAlarm(R"({"id": 2, "btn_type": 1})");
         EndAnimation();
       }},
      {"next meeting",
       [&] {
         client.Fire(in_meeting::kLeaveCompleted);
         client.Fire(in_meeting::kJoinCompleted, VariantMap{{"result", 0}});
       }},
      {"attached again",
       [&] {
         view.Detach();
         view.Attach();
         SetAlarm(alarm);
       }},
  };
  client.Answer(models::meeting_time_limit::kUsePromotionCard, true);
  SetAlarm(alarm);
  size_t requests = 0;
  for (const auto& [name, happen] : events) {
    SCOPED_TRACE(name);
    TakeEvents();
    Click();
    EXPECT_EQ(client.Calls("Model::P2PCall").size(), ++requests);
    happen();
    Click();
    // The third click comes 300 + 9000 + 300 = 9600 ms after the first and is still ignored. With
    // the extra second below, the next round's click comes after 10900 ms and is accepted, so the
    // button is locked for a time between the two.
    client.Run(9000);
    Click();
    EXPECT_EQ(client.Calls("Model::P2PCall").size(), requests);
    EXPECT_THAT(TakeEventNames(), Contains("e#i_time_tips#time_card#click").Times(1));
    client.Run(1000);
  }
}

TEST_F(AlarmBar, PromotionCardButtonWorksAgainAfterAnError) {
  SetAlarm(R"({"id": 1, "btn_type": 1})");
  // The call itself fails here, while further down the error arrives later as an event. Both have
  // to free the button at once.
  client.Answer(models::meeting_time_limit::kUsePromotionCard, false);
  Click();
  client.Answer(models::meeting_time_limit::kUsePromotionCard, true);
  Click();
  client.Fire(models::meeting_time_limit::kPromotionCardUsed, VariantMap{{"err_msg", "Try again"}});
  Click();
  EXPECT_EQ(client.Calls("Model::P2PCall").size(), 3u);
}

TEST_F(AlarmBar, NextViewDoesNotReceiveTheOldAlarm) {
  SetAlarm(R"({"id": 5})");
  view.Detach();
  // The alarm ends while no view is attached, so the bar can't hear of it and must not keep the
  // record for the next view.
  SetAlarm("null");
  EXPECT_THAT(client.Show(view.model).writes, IsEmpty());
}

TEST_F(AlarmBar, ButtonOpensTheUpgradePage) {
  // The mid is added with "?" to a page without a query and with "&" to one that has a query. A
  // page that brings its own mid stays as it is. Its value depends on whether the meeting is a
  // webinar.
  const struct {
    std::string page, suffix;
    bool webinar;
  } cases[] = {{"https://pay.test/a", "?mid=win.p.djs.sjbt", false},
               {"https://pay.test/a?token=secret", "&mid=win.p.djs.sjbt", false},
               {"https://pay.test/a?mid=own", "", false},
               {"https://pay.test/#/plans", "?mid=win.n.time.wbn_10min_i", true}};
  for (const auto& c : cases) {
    client.Answer(in_meeting::kIsWebinar, c.webinar);
    // The id stays 1 in all cases, so the click has to use the page of the latest update.
    SetAlarm(R"({"id": 1, "btn_type": 2, "btn_data": ")" + c.page + "\"}");
    Click();
    ExpectPayWindow(c.page + c.suffix, "default_instance_id");
  }
  const auto events = TakeEvents();
  EXPECT_THAT(events, Contains(Event{"e#i_time_tips#go_upgrade#exposure",
                                     {{"from_entrance", "top"}, {"mid", "win.p.djs.sjbt"}}}));
  EXPECT_EQ(events.back(), (Event{"e#i_time_tips#go_upgrade#click",
                                  {{"from_entrance", "top"}, {"tic_toc", "0"}, {"mid", "win.n.time.wbn_10min_i"}}}));
  // The address of the second page contains a token, which must not reach the log.
  EXPECT_THAT(client.TakeLog(), Each(Not(HasSubstr("secret"))));
}

TEST_F(AlarmBar, ButtonOpensNothingWithoutAnAlarmAPageOrAuthorization) {
  Click();
  SetAlarm(R"({"id": 1})");
  Click();
  SetAlarm(R"({"id": 1, "btn_type": 2})");
  Click();
  EXPECT_THAT(client.TakeLog(1),
              ElementsAre("cur_alarm is null", "alarm_id[1] unknown btn_type: 0", "alarm_id[1] has no upgrade page"));

  SetAlarm(R"({"id": 1, "btn_type": 2, "btn_data": "https://pay.test"})");
  client.Answer(models::authorization::kIsAuthorized, false);
  Click();
  // Comes without a pause, so it adds no second toast.
  view.Act(kClick);
  EXPECT_THAT(Toasts(), ElementsAre("Not connected"));
  EXPECT_THAT(client.Pages(framework::PageStack::kWindow), IsEmpty());
}

}  // namespace
}  // namespace velmo
