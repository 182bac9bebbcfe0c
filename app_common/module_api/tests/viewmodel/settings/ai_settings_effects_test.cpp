/*
 * Checks how the AI settings page keeps beauty levels, filters, the switches, the theme and the
 * join-page entries in step with a fake engine. A test prepares the engine, stored settings or
 * canned answers, opens a page, sends it actions or fires model events, and then compares
 * published properties, engine state and recorded calls. What is set before the opening acts as
 * stored state, what is set after it as a change made elsewhere. Engine item n is type n + 1 in
 * the view, where type 0 means no beauty, so engine item 2 at level 6 shows up as type 3.
 */
#include "framework/models/app_theme.h"
#include "framework/models/authorization.h"
#include "framework/models/in_meeting.h"
#include "viewmodel/settings/ai_settings_test.h"

namespace velmo {
namespace {

namespace beauty_engine = models::beauty_engine;
using namespace ai_settings;
using platform_test::Map;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Levels = FakeBeautyEngine::Levels;
using Filter = FakeBeautyEngine::Filter;

// The setting holds the number that the view uses: choosing type 3 stores 3, although the engine
// knows that item as 2. A stored 0 means that no item is selected.
constexpr char kCurrentItem[] = "video.ai.beauty.item.current.type";

struct AiEffects : AiSettingsTest {
  // The two switch properties have to carry the same value, so a call also checks that they have
  // not drifted apart. A mismatch is a non-fatal failure, and the answer then comes from the first
  // property.
  bool SwitchOn() const {
    EXPECT_EQ(Prop(kPropSwitch), Prop(kPropSecondSwitch));
    return Prop(kPropSwitch).GetBoolean("is_switch_on");
  }

  // Builds the complete property, so that a comparison covers type, level and slider together.
  // With "filter", 12, 6.5 and false it gives filter_current_type 12, filter_current_level 6.5 and
  // filter_slider_hidden false.
  static Variant Info(const std::string& kind, int type, double level, bool slider_hidden) {
    return VariantMap{
        {kind + "_current_type", type}, {kind + "_current_level", level}, {kind + "_slider_hidden", slider_hidden}};
  }

  // Reads the recorded calls in order without clearing them, so the names add up over the steps of
  // a test.
  std::vector<std::string> Timeline() const {
    std::vector<std::string> names;
    for (const Variant& call : client.Calls("ITimeLineService::LogEventImmediatelyWithRetry")) {
      names.push_back(call.GetString("name"));
    }
    return names;
  }
};

// Empty settings count as first use and bring beauty type 1 at level 4 and filter type 1. The
// second opening finds the settings that the first one left, so an engine that has been emptied in
// the meantime stays off.
TEST_F(AiEffects, AppliesTheDefaultsOnlyOnFirstUse) {
  client.settings.clear();
  Open("null", /*keep_records=*/true);
  EXPECT_TRUE(SwitchOn());
  EXPECT_EQ(Prop(kPropBeauty), Info("beauty", 1, 4, false));
  EXPECT_EQ(Prop(kPropFilter)["filter_current_type"], 1);
  EXPECT_EQ(Prop(kPropBeautyIsDefault), true);
  // One request for the default pendant is expected, and the result that it starts out with is an
  // empty map, not null.
  EXPECT_THAT(client.InitialResults(models::pendants::kApplyDefaultPendant), ElementsAre(VariantMap{}));

  engine.levels = {};
  engine.SetFilter(0, 0);
  Open();
  EXPECT_FALSE(engine.IsOn());
  EXPECT_FALSE(SwitchOn());
  // With nothing set, the page still points at beauty type 1 with a visible slider at 0, but at
  // filter 0 with the slider hidden. In both lists the mark falls back to entry 0.
  EXPECT_EQ(Prop(kPropBeauty), Info("beauty", 1, 0, false));
  EXPECT_EQ(Prop(kPropFilter), Info("filter", 0, 0, true));
  EXPECT_THAT(InUse("beauty_list"), ElementsAre(0));
  EXPECT_THAT(InUse("filter_list"), ElementsAre(0));
}

TEST_F(AiEffects, RestoresStoredEffects) {
  // These are the eye scale, the face slimming, the chin, and two levels that are too low to be marked.
  engine.levels = {{3, 2.0}, {4, 1.0}, {7, -3.0}, {9, 0.0}, {21, 0.1}};
  engine.SetFilter(12, 6.5);
  client.settings[kCurrentItem] = 8;
  pendant = 6;
  Open("null", /*keep_records=*/true);

  // Restoring and marking have different limits: item 21 at 0.1 is sent to the engine but gets no
  // mark below, while item 9 at 0.0 is not even sent.
  EXPECT_THAT(client.Calls(beauty_engine::kSetItemLevel),
              ElementsAre(Map(R"({"type": 3, "level": 2.0})"), Map(R"({"type": 4, "level": 1.0})"),
                          Map(R"({"type": 7, "level": -3.0})"), Map(R"({"type": 21, "level": 0.1})")));
  EXPECT_THAT(client.Calls(beauty_engine::kSetStyle), ElementsAre(Map(R"({"style": 1})")));
  EXPECT_THAT(client.Calls(beauty_engine::kSetFilter), ElementsAre(Map(R"({"type": 12, "level": 6.5})")));
  EXPECT_TRUE(SwitchOn());
  EXPECT_EQ(Prop(kPropBeauty), Info("beauty", 8, -3, false));
  EXPECT_EQ(Prop(kPropFilter), Info("filter", 12, 6.5, false));
  EXPECT_EQ(Prop(kPropPendant), Map(R"({"pendant_current_type": 6})"));
  // The marks follow the order of the list, not of the numbers, so type 5 comes before type 4. The
  // first marked entry is also the initial selection checked below, even though the selected item
  // is 8.
  EXPECT_THAT(InUse("beauty_list"), ElementsAre(5, 4, 8));
  EXPECT_THAT(InUse("filter_list"), ElementsAre(12));
  EXPECT_EQ(Prop(kPropPanel)["filter_list"][12]["current_level"], 6.5);
  EXPECT_EQ(Prop(kPropInitialSelection), Map(R"({"beauty_default_click_type": 5, "filter_default_click_type": 12})"));
}

// A filter type alone does not count as an effect. With strength 0 the page still shows type 3 and
// its slider, but the switch is off and nothing is sent to the engine.
TEST_F(AiEffects, StoredFilterWithoutStrengthStaysOff) {
  engine.SetFilter(3, 0);
  Open("null", /*keep_records=*/true);
  EXPECT_EQ(Prop(kPropFilter), Info("filter", 3, 0, false));
  EXPECT_FALSE(SwitchOn());
  EXPECT_THAT(client.Calls(beauty_engine::kSetFilter), IsEmpty());
}

// An empty answer about the camera's abilities leaves the panel null. The two join-page entries
// are published all the same, as they do not depend on the panel.
TEST_F(AiEffects, ShowsNoPanelIfTheCameraCannotBeautify) {
  client.Answer(models::media_devices::kGetBeautyAbility, VariantMap{});
  Open();
  EXPECT_TRUE(Prop(kPropPanel).IsNull());
  EXPECT_EQ(Prop(kPropJoinPageEntries).Size(), 2u);
}

// The engine's answer holds a single flag, which must reach the panel, while the other flags come
// from the page itself. Three of them depend on the kind of engine and are off for the lite one;
// the rest are the same for both.
TEST_F(AiEffects, PanelFlagsFollowTheEngine) {
  client.Answer(beauty_engine::kGetShowFlags, VariantMap{{"is_pendant_list_show", false}});
  for (const bool lite : {false, true}) {
    engine.lite = lite;
    Open();
    const Variant& panel = Prop(kPropPanel);
    EXPECT_EQ(panel["is_pendant_list_show"], false);
    EXPECT_EQ(panel["is_filter_switch_show"], true);
    EXPECT_EQ(panel["is_beauty_switch_enable"], true);
    EXPECT_EQ(panel["pendant_list_load_more_enable"], true);
    EXPECT_EQ(panel["beauty_reset_title"], "Reset");
    for (const char* key : {"is_filter_switch_enable", "is_pendant_switch_enable", "is_video_decoration_list_enable"}) {
      EXPECT_EQ(panel[key], !lite) << key;
    }
  }
}

// Follows one item from choice to slider to repeated choice. Choosing type 3 stores the selection
// but sets no style and logs nothing, because the item has no strength yet.
TEST_F(AiEffects, ChoosesAndAdjustsBeautyItems) {
  client.Answer(models::in_meeting::kIsInMeeting, true);
  Open(R"({"operation_report": 1})");
  Act(kActionSetBeautyType, R"({"beauty_current_type": 3})");
  EXPECT_EQ(Prop(kPropBeauty), Info("beauty", 3, 0, false));
  EXPECT_EQ(client.settings[kCurrentItem], 3);
  EXPECT_THAT(client.Calls(beauty_engine::kSetStyle), IsEmpty());
  EXPECT_THAT(Timeline(), IsEmpty());

  Act(kActionSetBeautyLevel, R"({"beauty_current_type": 1, "beauty_current_level": 7.5})");
  // Type 1 is engine item 0 and gets the 7.5. Engine item 2, which is the type 3 chosen before, is
  // present at 0 and therefore is not marked as in use.
  EXPECT_EQ(engine.levels, (Levels{{0, 7.5}, {2, 0}}));
  EXPECT_EQ(Prop(kPropBeauty), Info("beauty", 1, 7.5, false));
  // Moving a slider shows its item but does not store it as the selected one, so the setting keeps
  // the 3 from the earlier choice.
  EXPECT_EQ(client.settings[kCurrentItem], 3);
  EXPECT_TRUE(SwitchOn());
  EXPECT_THAT(InUse("beauty_list"), ElementsAre(1));
  EXPECT_THAT(TakeEvents(), IsEmpty());

  Act(kActionSetBeautyType, R"({"beauty_current_type": 1, "is_user_action": true})");
  EXPECT_EQ(Prop(kPropBeauty), Info("beauty", 1, 7.5, false));
  EXPECT_EQ(client.Calls(beauty_engine::kSetStyle).size(), 1u);
  // The timeline was empty after the first choice, so the two entries come from the slider move
  // and the repeated choice. The click events below appear only now, with the action that is
  // marked as the user's. They name the item by its engine number, item0, but give the view's type
  // 1 as its id.
  EXPECT_THAT(Timeline(), ElementsAre("event_beauty_face_operation", "event_beauty_face_operation"));
  EXPECT_THAT(
      TakeEvents(),
      ElementsAre(
          Event{"e#beauty_setting#use_beauty#click", {{"in_meeting", "1"}}},
          Event{"facebeauty_feature_click", {{"in_meeting", "1"}, {"facebeauty_name", "item0"}}},
          Event{"e#beauty_setting#select_beaty_scene#click",
                {{"in_meeting", "1"}, {"beauty_name", "item0"}, {"beauty_id", "1"}, {"beauty_level", "7.500000"}}}));
}

// Choosing type 0 sets the present items to 0 and adds no entries for others: {0: 4, 21: 2}
// becomes {0: 0, 21: 0}.
TEST_F(AiEffects, NoBeautyClearsOnlyTheItemsThatWereSet) {
  engine.levels = {{0, 4}, {21, 2}};
  Open();
  Act(kActionSetBeautyType, R"({"beauty_current_type": 0, "is_user_action": true})");
  EXPECT_EQ(engine.levels, (Levels{{0, 0}, {21, 0}}));
  // Unlike the state after the master switch has been turned off, this property has no
  // beauty_current_level at all, so Info() cannot be used here.
  EXPECT_EQ(Prop(kPropBeauty), Map(R"({"beauty_current_type": 0, "beauty_slider_hidden": true})"));
  EXPECT_FALSE(SwitchOn());
  auto events = TakeEvents();
  EXPECT_EQ(events.at(0).name, "e#beauty_setting#not_use#click");
  EXPECT_EQ(
      events.at(2).properties,
      (Properties{{"in_meeting", "0"}, {"beauty_name", "None"}, {"beauty_id", "0"}, {"beauty_level", "0.000000"}}));
  EXPECT_THAT(Timeline(), IsEmpty());
}

// Engine item 0 at level 4 is what the page regards as the default. Turning beauty off differs
// from it, so the flag must change to false and leave something to restore.
TEST_F(AiEffects, NoBeautyIsNotTheDefault) {
  engine.levels = {{0, 4}};
  Open();
  ASSERT_EQ(Prop(kPropBeautyIsDefault), true);
  Act(kActionSetBeautyType, R"({"beauty_current_type": 0})");
  EXPECT_EQ(Prop(kPropBeautyIsDefault), false);
}

// The flag depends on the current level, not on whether the slider was touched: 7.5 clears it and
// a move back to 4.0 sets it again.
TEST_F(AiEffects, SliderMovesAwayFromTheDefaultAndBack) {
  engine.levels = {{0, 4}};
  Open();
  for (const auto& [level, is_default] : {std::pair(7.5, false), std::pair(4.0, true)}) {
    view->Act(kActionSetBeautyLevel, VariantMap{{"beauty_current_type", 1}, {"beauty_current_level", level}});
    EXPECT_EQ(Prop(kPropBeautyIsDefault), is_default) << level;
  }
}

// The page remembers a level per filter. Filter 12 is set to 9.5, filter 2 then brings its own 8,
// and a return to filter 12 finds 9.5 again although that action carries no level.
TEST_F(AiEffects, EachFilterKeepsItsOwnLevel) {
  Open(R"({"operation_report": 1})");
  Act(kActionSetFilterLevel, R"({"filter_current_type": 12, "filter_current_level": 9.5})");
  EXPECT_EQ(engine.filter, Filter(12, 9.5));
  EXPECT_EQ(Prop(kPropFilter), Info("filter", 12, 9.5, false));
  Act(kActionSetFilterType, R"({"filter_current_type": 2})");
  EXPECT_EQ(engine.filter, Filter(2, 8));
  EXPECT_EQ(Prop(kPropFilter), Info("filter", 2, 8, false));
  EXPECT_THAT(InUse("filter_list"), ElementsAre(2));

  Act(kActionSetFilterType, R"({"filter_current_type": 12, "is_user_action": true})");
  EXPECT_EQ(Prop(kPropFilter), Info("filter", 12, 9.5, false));
  EXPECT_THAT(Timeline(), ElementsAre("event_beauty_filter_operation", "event_beauty_filter_operation"));
  // Three actions were sent, but the click events stem from the last one, the only one marked as
  // the user's.
  EXPECT_THAT(TakeEvents(),
              ElementsAre(Event{"facefilter_feature_click", {{"in_meeting", "0"}, {"filter_name", "filter12"}}},
                          Event{"e#beauty_setting#select_filter_scene#click",
                                {{"in_meeting", "0"}, {"filter_name", "filter12"}, {"filter_level", "9.500000"}}}));
}

// Turning the switch off clears the engine, so the page has to keep levels, filter and selected
// item to be able to bring them back. Negative levels such as -2 must survive this as well.
TEST_F(AiEffects, MasterSwitchBringsBackWhatItTurnedOff) {
  const Levels levels = {{0, 4}, {2, 6}, {7, -2}};
  engine.levels = levels;
  engine.SetFilter(12, 6.5);
  client.settings[kCurrentItem] = 3;
  Open();

  Act(kActionSwitchEffects, "false");
  EXPECT_FALSE(engine.IsOn());
  EXPECT_FALSE(SwitchOn());
  EXPECT_EQ(Prop(kPropBeauty), Info("beauty", 0, 0, true));
  EXPECT_EQ(Prop(kPropFilter), Info("filter", 0, 0, true));
  EXPECT_EQ(Prop(kPropPanel)["force_reload"], true);
  // A second "off" must not replace the remembered levels with the zeros now in the engine. It is
  // logged as an invalid call, and the event list at the end shows no report for it.
  Act(kActionSwitchEffects, "false");
  EXPECT_THAT(client.TakeLog(1), Contains("invalid call.").Times(1));

  // The join page has an action of its own for the switch. It must restore the same remembered
  // state as the action of the settings page that turned the effects off.
  Act(kActionSwitchEffectsOnJoinPage, "true");
  EXPECT_EQ(engine.levels, levels);
  EXPECT_EQ(engine.filter, Filter(12, 6.5));
  EXPECT_TRUE(SwitchOn());
  EXPECT_EQ(Prop(kPropBeauty), Info("beauty", 3, 6, false));
  EXPECT_EQ(Prop(kPropFilter), Info("filter", 12, 6.5, false));
  EXPECT_THAT(TakeEvents(), ElementsAre(Event{"facebeauty_global_switch", {{"enable", "0"}}},
                                        Event{"facebeauty_global_switch", {{"enable", "1"}}}));
}

// The page has seen 6.5 when it opened, but the engine holds 2 by the time the switch goes off.
// The engine's value at that moment is the one to bring back.
TEST_F(AiEffects, MasterSwitchKeepsAFilterLevelFromAnotherPage) {
  engine.SetFilter(12, 6.5);
  Open();
  engine.SetFilter(12, 2);
  Act(kActionSwitchEffects, "false");
  Act(kActionSwitchEffects, "true");
  EXPECT_EQ(engine.filter, Filter(12, 2));
  EXPECT_EQ(Prop(kPropFilter), Info("filter", 12, 2, false));
}

// The selected item is 0 here although engine item 2 has a level. What is restored depends on the
// levels, not on the selection.
TEST_F(AiEffects, MasterSwitchBringsBackItemsEvenIfNoneIsSelected) {
  engine.levels = {{2, 6}};
  client.settings[kCurrentItem] = 0;
  Open();
  Act(kActionSwitchEffects, "false");
  Act(kActionSwitchEffects, "true");
  EXPECT_EQ(engine.levels, (Levels{{2, 6}}));
}

// The levels put aside by the switch have to outlive the page and belong to a user. A case expects
// {2: 6} if they are still valid for the later page and the default {0: 4} if they are not.
TEST_F(AiEffects, LaterPageBringsBackWhatTheSwitchTurnedOff) {
  // The id is empty before the automatic login has ended and while the client is offline.
  const auto log_in = [this](const char* app_uid) {
    // Logging out first makes the change of user visible to the code under test, also when the new
    // id is empty.
    client.Fire(models::authorization::kLoggedOut);
    client.LogIn(VariantMap{{"app_uid", app_uid}});
  };
  // The function runs while no page is attached. The remembered levels survive a login after an
  // empty id, a change to an empty id, and a visit by another user in between; a new level set
  // elsewhere makes them stale.
  const struct {
    const char* name;
    const char* first_user;
    std::function<void()> between_pages;
    Levels levels;
  } cases[] = {
      {"same user", "ann", [] {}, {{2, 6}}},
      {"after a new choice elsewhere", "ann", [this] { engine.levels[4] = 2; }, {{0, 4}}},
      {"another user", "ann", [&] { log_in("bob"); }, {{0, 4}}},
      {"off before the login", "", [&] { log_in("ann"); }, {{2, 6}}},
      {"on again while offline", "ann", [&] { log_in(""); }, {{2, 6}}},
      {"after another user's visit",
       "ann",
       [&] {
         log_in("bob");
         Open();
         view->Detach();
         log_in("ann");
       },
       {{2, 6}}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.name);
    log_in(c.first_user);
    engine.levels = {{2, 6}};
    Open();
    Act(kActionSwitchEffects, "false");
    view->Detach();
    c.between_pages();
    Open();
    // Choosing no beauty must not discard the remembered levels. It also clears the level that one
    // case has set elsewhere, so that turning the switch on is a real change in that case too.
    Act(kActionSetBeautyType, R"({"beauty_current_type": 0})");
    Act(kActionSwitchEffects, "true");
    EXPECT_EQ(engine.levels, c.levels);
    view->Detach();
  }
}

// Two pages share one engine, and both have to show the same state whichever of them made the
// change.
TEST_F(AiEffects, SecondWindowFollowsEveryChange) {
  engine.levels = {{0, 4}};
  engine.SetFilter(12, 6.5);
  client.settings[kCurrentItem] = 1;
  Open();
  // Open() lets view point to the new page, so the first one is kept by reference.
  platform_test::View& other = *view;
  Open();

  other.Act(kActionSwitchEffects, false);
  EXPECT_FALSE(SwitchOn());
  EXPECT_EQ(Prop(kPropBeauty), Info("beauty", 0, 0, true));
  EXPECT_EQ(Prop(kPropFilter), Info("filter", 0, 0, true));
  EXPECT_EQ(Prop(kPropBeautyIsDefault), false);
  Act(kActionSwitchEffects, "true");
  EXPECT_EQ(engine.levels, (Levels{{0, 4}}));
  EXPECT_EQ(other[kPropBeauty], Info("beauty", 1, 4, false));
  EXPECT_EQ(other[kPropBeautyIsDefault], true);
  EXPECT_EQ(other[kPropFilter], Info("filter", 12, 6.5, false));

  other.Act(kActionSetFilterLevel, Map(R"({"filter_current_type": 12, "filter_current_level": 2.5})"));
  other.Act(kActionSetBeautyLevel, Map(R"({"beauty_current_type": 1, "beauty_current_level": 1.5})"));
  // With the record emptied, the checks below show that a page refreshes itself on this event
  // without writing levels or filters back to the engine, which could otherwise set off further
  // changes.
  client.calls.clear();
  client.Fire(beauty_engine::kSwitchChanged);
  EXPECT_EQ(Prop(kPropFilter), Info("filter", 12, 2.5, false));
  EXPECT_EQ(Prop(kPropBeauty), Info("beauty", 1, 1.5, false));
  EXPECT_THAT(client.Calls(beauty_engine::kSetFilter), IsEmpty());
  EXPECT_THAT(client.Calls(beauty_engine::kSetItemLevel), IsEmpty());
  // This window last had filter 12 at 6.5 by itself. Choosing the filter again must use the 2.5
  // from the other window.
  Act(kActionSetFilterType, R"({"filter_current_type": 12})");
  EXPECT_EQ(engine.filter, Filter(12, 2.5));
}

// A view whose switches report every change as a click, including those that the page itself makes.
struct EchoingPage : AiSettingsTest::Page, framework::IView {
  // The page becomes its own view before the base class attaches it, so that values published
  // during the attachment already arrive in OnPropValue(). The pointer shares ownership with the
  // page but points to its IView part, which requires that the page is itself held by a
  // shared_ptr.
  void OnViewAttached(const Variant* view_params) override {
    SetView(std::shared_ptr<framework::IView>(shared_from_this(), this));
    Page::OnViewAttached(view_params);
  }
  void OnPropValue(int id, const Variant& value) override {
    if (id == kPropSwitch) Toggle(kActionSwitchEffects, value.GetBoolean("is_switch_on"));
    if (id == kPropJoinPageEntries) Toggle(kActionSwitchEffectsOnJoinPage, value[0].GetBoolean("enable"));
  }
  void OnStatefulData(int, const Variant&) override {}

  // Passes on a value only if it differs from the last one seen. A switch not seen before counts
  // as off, so a first "on" is reported and a first "off" is not. The new value is stored before
  // the action is handled, because handling it can publish the same value again and would
  // otherwise recurse.
  void Toggle(int action, bool on) {
    const Variant argument = on;
    if (std::exchange(shown[action], on) != on) HandleAction(action, &argument);
  }
  std::map<int, bool> shown;
};

// Such a report must not be taken for a wish to turn effects on or off, which would replace {2: 6}
// or change the lite level.
TEST_F(AiEffects, OpeningAPageKeepsTheLevelsEvenIfTheViewReportsItsSwitchAsClicked) {
  for (const auto& [lite, lite_level] : {std::pair(false, 9), {true, 9}, {true, 0}}) {
    engine.lite = lite;
    engine.lite_level = lite_level;
    engine.levels = {{2, 6}};
    auto page = std::make_shared<EchoingPage>();
    // Starts the join-page switch in the opposite of its real state, so that the first published
    // value is certain to be reported as a click: off at level 9, on at level 0.
    page->shown[kActionSwitchEffectsOnJoinPage] = lite_level == 0;
    client.Show(page).Detach();
    EXPECT_EQ(engine.levels, (Levels{{2, 6}}));
    EXPECT_EQ(engine.lite_level, lite_level);
    EXPECT_THAT(client.Calls(beauty_engine::kSetLiteLevel), IsEmpty());
  }
}

// With no selected item and no levels, turning the switch on applies the default, engine item 0 at
// 4. The page must then select type 1, and a further round of off and on must end at the same
// level.
TEST_F(AiEffects, DefaultBeautyIsShownAndSurvivesTheMasterSwitch) {
  client.settings[kCurrentItem] = 0;
  Open();
  Act(kActionSwitchEffects, "true");
  EXPECT_EQ(Prop(kPropBeauty), Info("beauty", 1, 4, false));

  Act(kActionSwitchEffects, "false");
  Act(kActionSwitchEffects, "true");
  EXPECT_EQ(engine.levels, (Levels{{0, 4}}));
}

// The engine answers the reset with type 5. That fills an empty selection, but a selected type 3
// stays.
TEST_F(AiEffects, ResetSelectsTheEnginesItemOnlyIfNoneWasSelected) {
  client.Answer(beauty_engine::kApplyDefaultBeauty, VariantMap{{"beauty_current_type", 5}});
  for (const auto& [before, after] : {std::pair(0, 5), std::pair(3, 3)}) {
    client.settings[kCurrentItem] = before;
    Open();
    Act(kActionReset);
    client.alerts.back().Press(Page::kPositive);
    EXPECT_EQ(Prop(kPropBeauty)["beauty_current_type"], after);
  }
}

// Choosing filter 2 while the effects are off turns the switch on and makes the remembered {2: 6}
// obsolete. After filter 0 has turned it off again, the switch brings the defaults, not the old
// levels.
TEST_F(AiEffects, NewChoiceDiscardsWhatTheSwitchTurnedOff) {
  engine.levels = {{2, 6}};
  Open();
  Act(kActionSwitchEffects, "false");
  Act(kActionSetFilterType, R"({"filter_current_type": 2})");
  EXPECT_TRUE(SwitchOn());
  Act(kActionSetFilterType, R"({"filter_current_type": 0})");
  Act(kActionSwitchEffects, "true");
  EXPECT_EQ(engine.levels, (Levels{{0, 4}}));
  EXPECT_EQ(engine.filter, Filter(1, 3));
}

// After the confirmed reset, type 0 turns beauty off so that the switch can be turned on once
// more. The result must be the default {0: 4}, as the reset has replaced the remembered {2: 6}.
TEST_F(AiEffects, ResetDiscardsWhatTheSwitchTurnedOff) {
  engine.is_quiet = true;
  engine.levels = {{2, 6}};
  Open();
  Act(kActionSwitchEffects, "false");
  Act(kActionReset);
  client.alerts.back().Press(Page::kPositive);
  Act(kActionSetBeautyType, R"({"beauty_current_type": 0})");
  Act(kActionSwitchEffects, "true");
  EXPECT_EQ(engine.levels, (Levels{{0, 4}}));
}

// The other window selects type 3 last, but the slider action names type 5. This window has to
// show the item whose slider is being moved.
TEST_F(AiEffects, SliderStaysOnItsItemIfAnotherWindowHasChosenOne) {
  engine.is_quiet = true;
  Open();
  platform_test::View& other = *view;
  Open();
  Act(kActionSetBeautyType, R"({"beauty_current_type": 5})");
  other.Act(kActionSetBeautyType, Map(R"({"beauty_current_type": 3})"));
  Act(kActionSetBeautyLevel, R"({"beauty_current_type": 5, "beauty_current_level": 1.5})");
  EXPECT_EQ(Prop(kPropBeauty), Info("beauty", 5, 1.5, false));
}

// Events differ in how much they refresh. Without a payload the switches and join-page entries
// follow, but the marks in the list stay; a map that does not forbid it updates the marks too. The
// two events before that lead to a single request to sync the switch.
TEST_F(AiEffects, FollowsChangesMadeElsewhere) {
  Open();
  engine.levels = {{2, 6}};
  client.Fire(models::pendants::kSwitchChanged, VariantMap{{"need_update_beauty_items", false}});
  client.Fire(beauty_engine::kSwitchChanged);
  EXPECT_TRUE(SwitchOn());
  EXPECT_EQ(client.Calls(beauty_engine::kSyncSwitch).size(), 1u);
  EXPECT_EQ(Prop(kPropJoinPageEntries)[0]["enable"], true);
  EXPECT_THAT(InUse("beauty_list"), ElementsAre(0));
  client.Fire(beauty_engine::kSwitchChanged, VariantMap{});
  EXPECT_THAT(InUse("beauty_list"), ElementsAre(3));
}

// Opens three confirmations at once and answers them differently: the first is declined and
// changes nothing, the second resets to the default, and the third is answered after the page has
// gone.
TEST_F(AiEffects, ResetNeedsConfirmationAndALivePage) {
  engine.levels = {{2, 6}};
  Open();
  for (int i = 0; i < 3; ++i) Act(kActionReset);
  EXPECT_EQ(client.alerts.at(0).settings["SetTitle"], "Reset all?");
  client.alerts[0].Press(Page::kNegative);
  EXPECT_EQ(engine.levels, (Levels{{2, 6}}));

  client.alerts[1].Press(Page::kPositive);
  EXPECT_THAT(InUse("beauty_list"), ElementsAre(1));
  EXPECT_THAT(TakeEventNames(), ElementsAre("setting_null_null_backgroundandbeauty_videoscreen_reset_click",
                                            "e#beauty_setting#reset#click"));
  // The alert outlives the page and still holds its callback. Pressing it now must not start
  // another reset, so the count stays at the one from the second alert.
  view->Detach();
  view->model.reset();
  client.alerts[2].Press(Page::kPositive);
  EXPECT_EQ(client.Calls(beauty_engine::kPrepareReset).size(), 1u);
}

// The lite engine has one number instead of items. First use and reset both give 6, the join-page
// switch moves between 0 and 6, and the item levels stay empty throughout.
TEST_F(AiEffects, LiteEngineHasOneLevel) {
  engine.lite = true;
  client.settings.clear();
  // The shared report properties already contain a "level". The event must carry the level just
  // set, so "9" replaces "stale" while "role" is kept.
  client.Answer(models::in_meeting::kGetReportProperties, VariantMap{{"role", "host"}, {"level", "stale"}});
  Open("null", /*keep_records=*/true);
  EXPECT_EQ(client.Calls(beauty_engine::kLitePageOpened).size(), 1u);
  EXPECT_EQ(Prop(kPropLiteTexts)["beauty_reset_title"], "Reset");
  EXPECT_EQ(Prop(kPropLiteLevel), 6);

  Act(kActionSetLiteLevel, "9");
  EXPECT_EQ(Prop(kPropLiteLevel), 9);
  EXPECT_EQ(Prop(kPropBeautySupported), true);
  EXPECT_EQ(TakeEvents().back(), (Event{"ai_setting_face_level", {{"role", "host"}, {"level", "9"}}}));
  Act(kActionReset);
  client.alerts.back().Press(Page::kPositive);
  EXPECT_EQ(Prop(kPropLiteLevel), 6);
  EXPECT_THAT(TakeEvents(), IsEmpty());

  for (const bool on : {false, true}) {
    view->Act(kActionSwitchEffectsOnJoinPage, on);
    EXPECT_EQ(engine.lite_level, on ? 6 : 0);
    EXPECT_EQ(Prop(kPropJoinPageEntries)[0]["enable"], on);
  }
  engine.lite_level = 3;  // Set in another window.
  client.Fire(beauty_engine::kSwitchChanged);
  EXPECT_EQ(Prop(kPropLiteLevel), 3);
  EXPECT_THAT(engine.levels, IsEmpty());
}

// The join page was opened before the other window set level 5. Turning its switch on must adopt
// that 5 and not apply a level of its own.
TEST_F(AiEffects, LiteJoinPageTakesOverTheLevelOfAnotherWindow) {
  engine.lite = true;
  Open();
  platform_test::View& join_page = *view;
  Open();
  Act(kActionSetLiteLevel, "5");
  join_page.Act(kActionSwitchEffectsOnJoinPage, true);
  EXPECT_EQ(engine.lite_level, 5);
  EXPECT_EQ(join_page[kPropLiteLevel], 5);
  EXPECT_EQ(join_page[kPropJoinPageEntries][0]["enable"], true);
}

// The first entry needs auth type 1, server switch 1 and a supported device. The second needs
// beauty to be on as well, which is the difference between the first two cases.
TEST_F(AiEffects, JoinPageEntriesNeedAUserTheServerSwitchAndSupport) {
  const struct {
    int auth_type, server_switch;
    bool supported, beauty_on, first_shown, second_shown;
  } cases[] = {{1, 1, true, true, true, true},
               {1, 1, true, false, true, false},
               {2, 1, true, true, false, false},
               {1, 2, true, true, false, false},
               {1, 1, false, true, false, false}};
  for (const auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    client.LogIn(VariantMap{{"auth_type", c.auth_type}});
    client.SetSwitch("meeting", "joinmeeting-facebeauty", c.server_switch);
    client.Answer(beauty_engine::kIsBeautySupported, c.supported);
    engine.levels = {{0, c.beauty_on ? 4 : 0}};
    Open();
    EXPECT_EQ(Prop(kPropJoinPageEntries)[0]["is_show"], c.first_shown);
    EXPECT_EQ(Prop(kPropJoinPageEntries)[1]["is_show"], c.second_shown);
  }
}

// The server switch is set from the start, so the login is the one condition that changes while
// the page is open.
TEST_F(AiEffects, JoinPageEntriesAppearWithTheLogin) {
  client.SetSwitch("meeting", "joinmeeting-facebeauty", 1);
  Open();
  ASSERT_EQ(Prop(kPropJoinPageEntries)[0]["is_show"], false);
  client.LogIn();
  client.Fire(models::authorization::kAuthStateChangedForViews, Map(R"({"auth_state": 2})"));
  EXPECT_EQ(Prop(kPropJoinPageEntries)[0]["is_show"], true);
}

// A theme change rebuilds the lists with other icons, so the marks for beauty, filter and pendant
// have to be applied again to the new entries.
TEST_F(AiEffects, ThemeChangeKeepsTheMarksAndOutlastsTheNextRefresh) {
  engine.levels = {{2, 6}};
  engine.SetFilter(2, 8);
  pendant = 5;
  Open();
  client.Answer(models::app_theme::kIsMultiThemeEnabled, true);
  client.Answer(models::app_theme::kGetThemeType, 2);
  client.Fire(models::app_theme::kThemeChanged);
  EXPECT_EQ(Prop(kPropPanel)["is_clear"], true);
  EXPECT_THAT(InUse("beauty_list"), ElementsAre(3));
  EXPECT_THAT(InUse("filter_list"), ElementsAre(2));
  EXPECT_THAT(InUse("pendant_list"), ElementsAre(5));

  // This event builds lists again. They must take the icons of the current theme and not those
  // from when the page was opened.
  client.Fire(models::pendants::kListUpdated);
  for (const char* list : {"beauty_list", "filter_list", "pendant_list"}) {
    EXPECT_THAT(Prop(kPropPanel)[list][0].GetString("icon_path"), HasSubstr("_dark")) << list;
  }
  EXPECT_EQ(Prop(kPropPanel)["beauty_list"].Size(), 23u);
}

// A detached page has no subscriptions and misses the theme event, so it has to ask for the theme
// again when it is attached.
TEST_F(AiEffects, FollowsAThemeChangeThatHappenedWhileDetached) {
  Open();
  view->Detach();
  client.Answer(models::app_theme::kIsMultiThemeEnabled, true);
  client.Answer(models::app_theme::kGetThemeType, 2);
  view->Attach();
  for (const char* list : {"beauty_list", "filter_list", "pendant_list"}) {
    EXPECT_THAT(Prop(kPropPanel)[list][0].GetString("icon_path"), HasSubstr("_dark")) << list;
  }
}

}  // namespace
}  // namespace velmo
