/*
 * Checks home page state that combines account data, server switches and stored settings. The test
 * client supplies the answers and switches, then exposes the settings and calls that result.
 * Several values are kept after they are first read or stored, so the order of steps in each test
 * matters: a changed answer shows up only after the matching update call, or not at all.
 */
#include "module_api/utils/home/home_page.h"

#include <gmock/gmock.h>

#include "framework/models/account.h"
#include "framework/models/member_list.h"
#include "framework/models/settings.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

using models::account::kIsPersonalAccount;
using platform_test::Map;
using testing::ElementsAre;

TEST(HomePage, SizeModeIsReadOnFirstUseAndOnUpdates) {
  platform_test::Client client;
  client.Answer(kIsPersonalAccount, true);
  EXPECT_EQ(GetHomeUISizeMode(), 0u);
  // The first read has fixed the mode at 0, so this new answer has no effect until
  // UpdateHomeUISizeMode runs. It then gives 1, and a switch value of 2 replaces that.
  client.Answer(kIsPersonalAccount, false);
  EXPECT_EQ(GetHomeUISizeMode(), 0u);
  EXPECT_THAT(client.TakeLog(3), ElementsAre("[home_tab], s_home_ui_size_mode is not init"));
  UpdateHomeUISizeMode();
  EXPECT_EQ(GetHomeUISizeMode(), 1u);
  client.SetSwitch("pre-meeting", "home_ui_size_mode", 2);
  UpdateHomeUISizeMode();
  EXPECT_EQ(GetHomeUISizeMode(), 2u);

  EXPECT_EQ(home_page::GetDefaultWidth(velmo::Main::HomeUISizeMode{1}), 960);
  EXPECT_EQ(home_page::GetDefaultWidth(velmo::Main::HomeUISizeMode{2}), 520);
}

TEST(HomePage, Version4SwitchesThatAreOffKeepTheStoredValue) {
  platform_test::Client client;
  // The order matters: the first pass stores the values, and the second must leave them alone
  // although the switches are now off.
  for (bool on : {true, false}) {
    client.SetSwitch("pre-meeting", "home_page_version_4_switch_mode", on ? 2 : 0);
    client.SetSwitch("company_contacts", "enable_personal_contacts", on);
    UpdateHomePageUIVersion4Switch(true);
    EXPECT_EQ(client.settings["main.home_page_version_4.switch_mode"], 2);
    EXPECT_EQ(client.settings["main.home_page_version_4.org_account"], true);
    EXPECT_EQ(client.settings["main.home_page_version_4.personal_contacts"], true);
    EXPECT_EQ(client.Calls(models::settings::kReadSetting).size(), 3u);
  }
}

TEST(HomePage, ContactsTabFollowsTheServerUntilItIsStored) {
  platform_test::Client client;
  client.SetSwitch("company_contacts", "enable_personal_contacts", true);
  for (bool visible : {false, true}) {
    client.SetSwitch("company_contacts", "company_contacts_home_tab_switch", visible);
    // Passing false stores nothing, so the tab keeps following the switch and does not count as
    // inited.
    UpdateCompanyContactsTabSwitch(false);
    EXPECT_EQ(IsCompanyContactsTabSwitch(), visible);
    EXPECT_FALSE(IsCompanyContactsEnableInited());
  }
  // The loop ended with the switch on, so this stores true. Turning the switch off afterwards no
  // longer hides the tab.
  UpdateCompanyContactsTabSwitch(true);
  client.SetSwitch("company_contacts", "company_contacts_home_tab_switch", false);
  EXPECT_TRUE(IsCompanyContactsTabSwitch());
  EXPECT_THAT(client.Calls(models::settings::kWriteSettingsB),
              ElementsAre(Map(R"({"main.home_page.contacts_enable": true})"),
                          Map(R"({"main.home_page.contacts_enable.inited": true})")));

  client.Answer(models::member_list::kIsCompanyContactsShown, true);
  EXPECT_TRUE(IsInMeetingCompanyContactsShowing());
  EXPECT_THAT(client.Calls(models::member_list::kIsCompanyContactsShown),
              ElementsAre(Map(R"({"from_scheme": "velmo://page/inmeeting/member_list"})")));
}

TEST(HomePage, MeetingCodeTypeNeedsOnlyThePracticeCenterFlag) {
  platform_test::Client client;
  const Variant item = VariantMap{{"meeting_code_type", 3}};
  EXPECT_FALSE(IsPracticeCenterEnabled());
  // The practice center flag is on from the start, and it alone turns type 3 into 1.
  // IsPracticeCenterEnabled also needs a personal account, which is why it is still false here.
  EXPECT_EQ(GetMeetingCodeType(item), 1u);
  client.Answer(kIsPersonalAccount, true);
  EXPECT_TRUE(IsPracticeCenterEnabled());
  EnablePracticeCenter(false);
  EXPECT_FALSE(IsPracticeCenterEnabled());
  EXPECT_EQ(GetMeetingCodeType(item), 0u);
}

}  // namespace
}  // namespace velmo_common::utils
