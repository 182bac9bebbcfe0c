#include <gmock/gmock.h>

#include <functional>

#include "module_api/viewmodel/tabs/setting_tabs_base_extension.h"
#include "module_api/viewmodel/tabs/settings_tab_ability_view_model.h"
#include "viewmodel/extensions/extension_test_host.h"

namespace velmo {
namespace {

using platform_test::Map;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using Extension = TestExtension<SettingTabsBaseExtension>;

constexpr int kSelected = 1;

struct AudioTab : SettingsTabAbilityViewModel {
  AudioTab() : SettingsTabAbilityViewModel(kSelected, true) {}
  using SettingsTabAbilityViewModel::HandleSelfTabClickEvent, SettingsTabAbilityViewModel::IsUserAuthorized,
      SettingsTabAbilityViewModel::ShowIcon;
  void HandleInitParam(const Variant* params) override {
    heard.push_back("init " + params->ToString());
    if (on_init) on_init();
  }
  void HandleNavigatorParam(const Variant* params) override { heard.push_back("navigator " + params->ToString()); }

  std::vector<std::string> heard;
  std::function<void()> on_init;
};

struct SettingsTabs : testing::Test {
  void Click(const std::string& json) { host.Send("audio", "SettingTabClickEvent", Map(json)); }

  platform_test::Client client;
  TestHost host;
  std::shared_ptr<AudioTab> tab = std::make_shared<AudioTab>();
  platform_test::View& view = client.Show(tab, host.Load<Extension>("audio"));
};

TEST_F(SettingsTabs, AreHiddenWhenOpenedFromTheGuide) {
  const auto from = [](const char* page) { return VariantMap{{"router_params", VariantMap{{"from_scheme", page}}}}; };
  EXPECT_EQ(host.Item("audio")["visible"], true);
  EXPECT_EQ(host.Load<Extension>("video", from("velmo://page/home"))["visible"], true);
  EXPECT_EQ(host.Load<Extension>("account", from("velmo://page/guide"))["visible"], false);
}

TEST_F(SettingsTabs, PublishOnlyChangesOfTheirSelection) {
  Click(R"({"from_entension_id": "video", "params": 1})");
  Click(R"({"from_entension_id": "audio", "params": 2, "is_support_show": false})");
  Click(R"({"from_entension_id": "audio", "params": 3})");
  Click(R"({"from_entension_id": "audio"})");
  Click("null");
  view.Detach();
  Click(R"({"from_entension_id": "audio", "params": 4})");
  EXPECT_THAT(view.writes, ElementsAre(Pair(kSelected, true), Pair(kSelected, false)));
  EXPECT_THAT(tab->heard, ElementsAre("init 3"));
}

TEST_F(SettingsTabs, AreNotSelectedInTheNextView) {
  Click(R"({"from_entension_id": "audio"})");
  view.Detach();
  platform_test::View& next = client.Show(tab);
  EXPECT_THAT(next.writes, IsEmpty());
  Click(R"({"from_entension_id": "audio"})");
  EXPECT_EQ(next[kSelected], true);
}

TEST_F(SettingsTabs, LeaveTheHostsEventsToANewerView) {
  platform_test::View& newer = client.Show(std::make_shared<AudioTab>(), host.Item("audio"));
  view.Detach();
  Click(R"({"from_entension_id": "audio"})");
  EXPECT_EQ(newer[kSelected], true);
}

TEST_F(SettingsTabs, LeaveTheHostsEventsToAViewThatReplacesThemDuringAClick) {
  platform_test::View* newer = nullptr;
  tab->on_init = [&] {
    newer = &client.Show(std::make_shared<AudioTab>(), host.Item("audio"));
    view.Detach();
  };
  Click(R"({"from_entension_id": "audio", "params": 1})");
  Click(R"({"from_entension_id": "audio"})");
  EXPECT_EQ((*newer)[kSelected], true);
}

TEST_F(SettingsTabs, RespondToTheNavigator) {
  EXPECT_EQ(host.Send("audio", "GetSettingTabBtnInfo", Map(R"({"from_entension_id": "audio"})")),
            Map(R"({"main_btn_enable": true})"));
  EXPECT_TRUE(host.Send("audio", "GetSettingTabBtnInfo", Map(R"({"from_entension_id": "video"})")).IsNull());
  host.Send("audio", "NotifySettingTabNavigatorParamEvent");
  host.Send("audio", "NotifySettingTabNavigatorParamEvent", 5);
  EXPECT_THAT(tab->heard, ElementsAre("navigator 5"));
}

TEST_F(SettingsTabs, ReportToTheHostWhileTheirExtensionExists) {
  const Variant click = Map(R"({"item_params": 5, "other": 6})");
  tab->ShowIcon(false);
  EXPECT_EQ(host.Item("audio")["visible"], false);
  host.commands.clear();
  tab->HandleSelfTabClickEvent(&click);
  tab->HandleSelfTabClickEvent(nullptr);
  host.UnActivateExtensions();
  tab->HandleSelfTabClickEvent(&click);
  EXPECT_THAT(
      host.commands,
      ElementsAre(IsCommand("SettingTabClickCommand", R"({"from_entension_id": "audio", "item_params": 5})"),
                  IsCommand("SettingTabClickCommand", R"({"from_entension_id": "audio", "item_params": null})")));
}

TEST_F(SettingsTabs, TreatOnlyALoggedInUserAsAuthorized) {
  EXPECT_FALSE(tab->IsUserAuthorized());
  client.LogIn(Map(R"({"auth_type": 2})"));
  EXPECT_FALSE(tab->IsUserAuthorized());
  client.LogIn(Map(R"({"auth_state": 1})"));
  EXPECT_FALSE(tab->IsUserAuthorized());
  client.LogIn();
  EXPECT_TRUE(tab->IsUserAuthorized());
}

}  // namespace
}  // namespace velmo
