/*
 * Exercises the tips, enabled state, red dots and click reports of icons that live in an extension
 * host. Calls on an icon end up as property writes in its view, commands recorded by the host or
 * model calls recorded by the client, and the tests compare these records. Both icons share one
 * host that relays tips synchronously, so a single Tip call can pass through both icons before it
 * returns. A shown tip also blocks immersive mode, and ImmersiveRefusal uses this to find out
 * which icon holds one.
 */
#include <gmock/gmock.h>

#include "framework/models/app_box.h"
#include "framework/models/event_bus.h"
#include "framework/models/in_app_config.h"
#include "framework/models/in_meeting.h"
#include "framework/models/self_info.h"
#include "framework/models/tip_texts.h"
#include "framework/models/web_app_tool_box.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/viewmodel/extensions/module_icon_ability_view_model.h"
#include "viewmodel/extensions/extension_test_host.h"

namespace velmo {
namespace {

using platform_test::Map;
using platform_test::View;
using testing::AllOf;
using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

// Property ids handed to the view model's constructor. The tests read the same ids back from the
// views.
constexpr int kTips = 1, kEnable = 2;

struct Icon : ModuleIconAbilityViewModel {
  Icon() : ModuleIconAbilityViewModel(kTips, kEnable, false) {}
  // "on" and "why" name extra keys in the kEnable map that repeat the values of "enable" and
  // "disable_tips". The default constructor names none, so icon b writes neither.
  explicit Icon(const std::string& ability) : ModuleIconAbilityViewModel(kTips, kEnable, ability, "on", "why", true) {}

  using ModuleIconAbilityViewModel::DidSelect, ModuleIconAbilityViewModel::ExtensionIconClickReport,
      ModuleIconAbilityViewModel::FireRedDotUpdateEvent, ModuleIconAbilityViewModel::HandleHideAllItemTips,
      ModuleIconAbilityViewModel::HideAppbox, ModuleIconAbilityViewModel::HideTipsIfNeed,
      ModuleIconAbilityViewModel::IsInAppConfig, ModuleIconAbilityViewModel::ShowIcon,
      ModuleIconAbilityViewModel::ShowSmallRedDotOnMoreIcon, ModuleIconAbilityViewModel::ShowSmallRedDotOnToolBoxIcon,
      ModuleIconAbilityViewModel::UpdateDisableStateOnJoin;

  void Tip(const std::string& json) {
    Variant tips = Map(json);
    ShowTips(&tips, nullptr);
  }
  bool CanEnterImmersive() override { return allows_immersive || ModuleIconAbilityViewModel::CanEnterImmersive(); }
  void HideTips(const Variant* payload) override {
    ++hidden_tips;
    // Hiding the icon hides its tip as well, so this calls back into the tip code while a tip is
    // being hidden. The counter shows whether that leads to a second HideTips call.
    if (is_hidden_with_tip) ShowIcon(false);
    ModuleIconAbilityViewModel::HideTips(payload);
  }

  bool allows_immersive = false;
  bool is_hidden_with_tip = false;
  int hidden_tips = 0;
};

// Two icons, "a" and "b". When one hands a tip on, the host offers it to the other before the command returns.
struct ModuleIcons : testing::Test {
  ModuleIcons() {
    host.RegisterCommandHandler("ShowTipsToTarget", [this](const Variant* params) {
      host.Send(params->GetString("extension_id") == "a" ? "b" : "a", "OnShowTipsEvent", Variant(*params));
    });
  }

  void MakeViewsRefuseTips() {
    client.Answer(&framework::ViewModel::SetPropValueForResult, [](int, Variant, auto reply) {
      // A property write may come without a reply callback, so it is checked before it is called.
      if (reply) reply(false);
    });
  }

  // Returns why immersive mode is refused, or an empty string.
  std::string ImmersiveRefusal() {
    Variant payload = Map(R"({"can_enter_immersive_mode": true})");
    const bool entered = client.Fire(models::event_bus::kEnterImmersiveMode, payload);
    // A refusal shows up twice, as a false return from Fire and as a reason written into the
    // payload, and the two must agree.
    EXPECT_EQ(entered, !payload.Has("reason"));
    return payload.GetString("reason");
  }

  std::vector<Variant> BusRequests() { return client.Calls(models::event_bus::kSendEvent); }

  // The bus requests that the tests see when a tip is hidden (kEnter) and when one is shown
  // (kLeave).
  const Variant kEnter = Map(R"({"event_id": 12, "delay": true})");
  const Variant kLeave = Map(R"({"event_id": 13, "request_with_no_timer": false, "request_with_delay": false})");

  // Members are initialized in this order: the client must exist before the host and the icons use
  // its models, and the views need both an icon and the item returned by Load. The views are
  // references to objects obtained from the client.
  platform_test::Client client;
  TestHost host;
  std::shared_ptr<Icon> a = std::make_shared<Icon>("vote"), b = std::make_shared<Icon>();
  View& view_a = client.Show(a, host.Load("a"));
  View& view_b = client.Show(b, host.Load("b"));
};

TEST_F(ModuleIcons, FollowTheirAbilityOnJoining) {
  client.texts[0xA30A2688_id] = "Unavailable";
  client.Answer(models::tip_texts::kGetTipText, [](const Variant* index, Variant* text) {
    // Index 9 leaves the text unset, which makes the icon fall back to the localized
    // "Unavailable".
    if (index->AsInteger() < 5) *text = "tip " + index->ToString();
    return true;
  });
  using namespace models::in_meeting;
  // The order of the steps matters. State 0 disables the icon when a tip index comes with it, as
  // in the third step. Without an index, in the fourth, the icon is enabled and keeps "tip 3" from
  // the step before.
  const struct {
    Event event;
    std::string ability;
    bool enabled;
    const char* tip;
  } steps[] = {
      {kJoinCompleted, R"({"ability_state": 1, "tips_res_index": 2})", true, "tip 2"},
      {kMovedToMeetingRoom, R"({"ability_state": 2, "tips_res_index": 9})", false, "Unavailable"},
      {kJoinCompleted, R"({"ability_state": 0, "tips_res_index": 3})", false, "tip 3"},
      {kJoinCompleted, R"({"ability_state": 0})", true, "tip 3"},
  };
  for (const auto& step : steps) {
    client.Answer(kGetAbilities, Map(R"({"ability_map": {"vote": )" + step.ability + "}}"));
    client.Fire(step.event);
    EXPECT_EQ(view_a[kEnable], Variant(VariantMap{{"enable", step.enabled},
                                                  {"on", step.enabled},
                                                  {"disable_tips", step.tip},
                                                  {"why", step.tip},
                                                  {"is_internal_meeting", false}}));
  }

  // The joins above wrote nothing to b's view, so its state is updated by a direct call. A
  // media_set_type of 1 becomes is_internal_meeting true.
  EXPECT_THAT(view_b.writes, IsEmpty());
  client.Answer(kGetMeetingInformation, Map(R"({"result": 0, "meeting_item": {"media_set_type": 1}})"));
  b->UpdateDisableStateOnJoin(nullptr);
  EXPECT_EQ(view_b[kEnable], Map(R"({"enable": true, "disable_tips": "tip 1", "is_internal_meeting": true})"));
  // The model must be handed an empty map to fill, not a null value.
  EXPECT_EQ(client.InitialResults(kGetMeetingInformation).back(), Map("{}"));
}

TEST_F(ModuleIcons, StayEnabledWithoutTheTipTextModel) {
  client.Answer(models::in_meeting::kGetAbilities,
                Map(R"({"ability_map": {"vote": {"ability_state": 0, "tips_res_index": 3}}})"));
  // The same ability, state 0 with index 3, disables the icon when tip texts are available.
  client.SetModel(models::kTipTexts, nullptr);
  client.Fire(models::in_meeting::kJoinCompleted);
  EXPECT_EQ(view_a[kEnable]["enable"], true);
}

TEST_F(ModuleIcons, AreConfiguredPerRole) {
  client.Answer(models::in_app_config::kGetAppsForRole, Map(R"(["vote"])"));
  // The list already contains "vote", but the role is unknown. The first recorded request carries
  // role 2, so the configuration was not queried before the role was known.
  EXPECT_FALSE(a->IsInAppConfig("vote"));
  client.Answer(models::self_info::kGetRoleType, 2);
  EXPECT_TRUE(a->IsInAppConfig("vote"));
  EXPECT_FALSE(a->IsInAppConfig("chat"));
  EXPECT_EQ(client.Calls(models::in_app_config::kGetAppsForRole).at(0), Map(R"({"role": 2})"));
  EXPECT_EQ(client.InitialResults(models::in_app_config::kGetAppsForRole).at(0), Map("[]"));
}

TEST_F(ModuleIcons, SendClicksAndRedDotsWhileTheirExtensionExists) {
  const auto act = [this] {
    a->DidSelect();
    a->FireRedDotUpdateEvent(3);
    a->ShowSmallRedDotOnMoreIcon(true, nullptr);
    // An explicit id replaces the icon's own in this command, while the tool box call below still
    // reports "a".
    a->ShowSmallRedDotOnMoreIcon(false, "other");
    a->ShowSmallRedDotOnToolBoxIcon(true, "other");
    a->HandleHideAllItemTips(nullptr);
    a->ShowIcon(false);
    a->HideAppbox();
  };
  act();
  host.UnLoadExtension("a", true);
  // The second round runs without the extension, so it must add no host command and no tool box
  // call. The bus request and the app box call do not depend on the extension and appear once per
  // round.
  act();
  EXPECT_THAT(
      host.commands,
      ElementsAre(
          IsCommand("HideMoreMenuCommand", R"({"from_extension_id": "a"})"),
          IsCommand("ReportWebinarOperation", R"({"from_extension_id": "a"})"),
          IsCommand("UpdateRedDotNumberCommand", R"({"red_dot_number": 3, "from_entension_id": "a"})"),
          IsCommand("RedFeatureImageNotify", R"({"from_extension_id": "a", "is_show_red_feature_tag": true})"),
          IsCommand("RedFeatureImageNotify", R"({"from_extension_id": "other", "is_show_red_feature_tag": false})"),
          IsCommand("HideItemTipCommand", R"({"from_extension_id": "a"})"),
          IsCommand("UpdateItemStatus", R"({"visible": false, "extension_id": "a", "contributes_id": "host"})")));
  EXPECT_THAT(client.Calls(models::web_app_tool_box::kShowToolBoxRedDot),
              ElementsAre(Map(R"({"show": true, "extension_id": "a"})")));
  EXPECT_THAT(BusRequests(), ElementsAre(kEnter, kEnter));
  EXPECT_THAT(client.Calls(models::app_box::kHide), SizeIs(2));
}

TEST_F(ModuleIcons, ReportToolBoxClicks) {
  Variant click = Map(R"({"classify": "tools", "name": "Vote", "status": "on"})");
  // A click without data is not reported, so two calls yield one event. The missing sdkapp_id is
  // sent as an empty string.
  a->ExtensionIconClickReport(nullptr);
  a->ExtensionIconClickReport(&click);
  EXPECT_THAT(client.events, ElementsAre(platform_test::Event{"e#meeting_more#toolbox#click",
                                                              {{"classify", "tools"},
                                                               {"application_name", "Vote"},
                                                               {"sdkapp_id", ""},
                                                               {"status", "on"},
                                                               {"is_share_screen", "0"},
                                                               {"c_cpu_arch", "x86"}}}));
}

TEST_F(ModuleIcons, LogTipsAndClicksWithoutUrlQueries) {
  // The percent sign checks that logged text comes through unchanged and is not taken for a format
  // specifier.
  const std::string json = R"({"links": [{"url": "https://notes.example/p?c_token=secret"}], "text": "Why? 100%"})";
  Variant click = Map(json);
  a->ExtensionIconClickReport(&click);
  a->Tip(json);
  const auto log = client.TakeLog();
  EXPECT_THAT(log, Each(Not(HasSubstr("secret"))));
  // One entry comes from the click and one from the tip. The view must still get the full link,
  // since the query is cut from the log alone.
  EXPECT_THAT(log, Contains(AllOf(HasSubstr("notes.example"), HasSubstr("Why? 100%"))).Times(2));
  EXPECT_EQ(view_a[kTips]["links"], Map(json)["links"]);
}

TEST_F(ModuleIcons, HoldOffImmersiveModeAndOtherTipsUntilTheTipIsHidden) {
  // Nothing is shown yet, so this must not send a bus request. The list at the end of the test
  // would otherwise start with an extra one.
  a->HideTipsIfNeed();
  a->Tip(R"({"text": "first"})");
  a->Tip(R"({"text": "second"})");
  // The second tip is dropped while the first is on display.
  EXPECT_THAT(view_a.writes, SizeIs(1));
  EXPECT_EQ(ImmersiveRefusal(), "tips_shown = a");
  // An event without a payload is let through even though the tip is still shown.
  EXPECT_TRUE(client.Fire(models::event_bus::kEnterImmersiveMode));
  a->allows_immersive = true;
  EXPECT_EQ(ImmersiveRefusal(), "");
  a->allows_immersive = false;

  host.Send("a", "HideItemTipEvent");
  // Hiding rewrites the stored tip with tips_show false and tips_type -1 and keeps its text.
  EXPECT_EQ(view_a[kTips], Map(R"({"text": "first", "show_to_next": false, "tips_show": false, "tips_type": -1})"));
  EXPECT_EQ(ImmersiveRefusal(), "");
  EXPECT_THAT(BusRequests(), ElementsAre(kLeave, kEnter));
}

TEST_F(ModuleIcons, HideTheirTipOnDetaching) {
  a->Tip(R"({"text": "first", "tips_show": true})");
  // Detaching hides a's tip and requests immersive mode again. Icon b shows no tip, so the same
  // steps must leave its view and the bus alone.
  for (View* view : {&view_a, &view_b}) {
    view->Detach();
    view->Attach();
  }
  EXPECT_EQ(view_a[kTips]["tips_show"], false);
  EXPECT_THAT(view_b.writes, IsEmpty());
  EXPECT_THAT(BusRequests(), ElementsAre(kLeave, kEnter));
  EXPECT_EQ(ImmersiveRefusal(), "");
  EXPECT_EQ(a->hidden_tips, 0);  // The derived class has already released what its override uses.

  // The icon must be able to show tips again once it is reattached.
  a->Tip(R"({"text": "second"})");
  EXPECT_EQ(view_a[kTips]["text"], "second");
}

TEST_F(ModuleIcons, HideTheirTipWhenTheyAreHidden) {
  a->Tip(R"({"text": "first", "tips_show": true})");
  a->ShowIcon(true);
  EXPECT_EQ(ImmersiveRefusal(), "tips_shown = a");
  // This path hides the tip without calling the virtual HideTips, so the counter stays at 0.
  a->ShowIcon(false);
  EXPECT_EQ(view_a[kTips]["tips_show"], false);
  EXPECT_EQ(ImmersiveRefusal(), "");
  EXPECT_EQ(a->hidden_tips, 0);

  a->is_hidden_with_tip = true;
  a->Tip(R"({"text": "second"})");
  // The event does go through the override, which hides the icon from within. The count of 1
  // proves that HideTips is not entered again.
  host.Send("a", "HideItemTipEvent");
  EXPECT_EQ(a->hidden_tips, 1);
}

TEST_F(ModuleIcons, LeaveTheHostsEventsToANewerView) {
  const auto newer = std::make_shared<Icon>();
  View& newer_view = client.Show(newer, host.Item("a"));
  // Both views were given the parameters of item "a". The older one must not remove the handlers
  // that the newer one registered for that id.
  view_a.Detach();
  host.Send("a", "OnShowTipsEvent", Map(R"({"tips": {"text": "new"}})"));
  EXPECT_EQ(newer_view[kTips]["text"], "new");
}

TEST_F(ModuleIcons, ShowOnlyNewTipsInTheNextView) {
  host.Send("a", "DisableTipsShown", true);
  // Disabling tips ends with the view, so the tip sent to the next view is shown.
  view_a.Detach();
  View& next_a = client.Show(a);
  a->Tip(R"({"text": "new"})");
  EXPECT_EQ(next_a[kTips]["text"], "new");

  MakeViewsRefuseTips();
  b->Tip(R"({"text": "refused"})");
  view_b.Detach();
  // A refused tip must not be stored and replayed to the view that follows.
  EXPECT_THAT(client.Show(b).writes, IsEmpty());
}

TEST_F(ModuleIcons, HandATipOnToItsTarget) {
  a->Tip(R"({"target_extension": "b"})");
  // Icon a passes the tip on without writing to its own view and names itself as the start, which
  // lets icons further along recognize where the chain began.
  EXPECT_THAT(host.commands, ElementsAre(IsCommand("ShowTipsToTarget", R"({"source": {"start_extension": "a"},
      "tips": {"target_extension": "b", "show_to_next": false}, "extension_id": "a"})")));
  EXPECT_THAT(view_a.writes, IsEmpty());
  EXPECT_THAT(view_b.writes, SizeIs(1));
  EXPECT_EQ(ImmersiveRefusal(), "tips_shown = b");
  b->HideTipsIfNeed();
  EXPECT_EQ(ImmersiveRefusal(), "");
}

TEST_F(ModuleIcons, ForceATipThatReturnsInsideTheCommand) {
  MakeViewsRefuseTips();
  // Icon a's view refuses, so the tip goes to b, whose view refuses too and sends it back to a.
  // There it meets its own start id while a's command is still running, so a sets force_show and
  // counts the tip as shown despite the refusal.
  a->Tip(R"({"text": "new"})");
  EXPECT_EQ(view_a[kTips]["force_show"], true);
  EXPECT_FALSE(view_b[kTips].Has("force_show"));
  EXPECT_EQ(ImmersiveRefusal(), "tips_shown = a");

  // Here a's command has long returned, so the matching start id does not force the tip in.
  host.Send("a", "OnShowTipsEvent", Map(R"({"tips": {"text": "late"}, "source": {"start_extension": "a"}})"));
  EXPECT_EQ(view_a[kTips]["text"], "new");
}

TEST_F(ModuleIcons, DropATipWhoseStartingIconIsGone) {
  MakeViewsRefuseTips();
  host.Send("a", "OnShowTipsEvent", Map(R"({"tips": {}, "source": {"start_extension": "gone"}})"));
  // Icon a refuses and sends the first command, b refuses and sends the second, and a then ends
  // the chain. Neither icon is the start, so the tip is not forced.
  EXPECT_THAT(host.commands, SizeIs(2));
  EXPECT_EQ(ImmersiveRefusal(), "");
}

TEST_F(ModuleIcons, WithTipsDisabledEndTheChain) {
  host.Send("b", "DisableTipsShown", true);
  // Neither a missing payload nor a null one may switch tips back on.
  host.Send("b", "DisableTipsShown");
  host.FireP2PExtensionEvent("b", "DisableTipsShown", &Variant::Null(), nullptr);
  host.Send("b", "OnShowTipsEvent");
  a->Tip(R"({"show_to_next": true})");
  // The single command is a's. Icon b neither shows the tip nor hands it on.
  EXPECT_THAT(host.commands, SizeIs(1));
  EXPECT_THAT(view_a.writes, IsEmpty());
  EXPECT_THAT(view_b.writes, IsEmpty());
  EXPECT_EQ(ImmersiveRefusal(), "");
}

TEST_F(ModuleIcons, IgnoreEventsOnceDetachedOrDestroyed) {
  view_a.Detach();
  view_b.model.reset();
  // The view and the fixture each held a reference, so b is destroyed here while the host still
  // knows its id.
  b.reset();
  for (const char* id : {"a", "b"}) host.Send(id, "OnShowTipsEvent", Map(R"({"tips": {}})"));
  EXPECT_THAT(BusRequests(), IsEmpty());
  host.UnActivateExtensions();
  EXPECT_THAT(client.Subscriptions(), IsEmpty());
}

}  // namespace
}  // namespace velmo
