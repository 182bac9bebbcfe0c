/*
 * Checks the way from an identity list to a switched account: whether the user may open the list,
 * which parameters the switch page gets, and how a chosen record is passed on to the guide page.
 * Rights and identities come from the kGetIdentities answer and a profile switch. The results are
 * read from recorded navigator calls, model calls and events.
 */
#include "module_api/utils/account/switch_account.h"

#include <gmock/gmock.h>

#include "framework/models/login.h"
#include "framework/navigator.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"

namespace velmo_common::utils::login {
namespace {

using platform_test::Map;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(SwitchAccount, RejectsIncompleteRecords) {
  platform_test::Client client;
  SwitchAccount(nullptr, "scene");
  // A record has to be a map with a non-empty "auth_code", and identity type 2 is rejected even
  // with a code.
  for (const char* json : {R"("text")", R"({"auth_code": ""})", R"({"auth_code": "c", "identity_type": 2})"}) {
    const Variant record = Map(json);
    SwitchAccount(&record, "scene");
  }
  EXPECT_THAT(client.Calls("Navigator::Push"), IsEmpty());
  // Each rejection leaves one log entry: one for the null record and three for the loop.
  EXPECT_EQ(client.TakeLog(1).size(), 4u);
}

TEST(SwitchAccount, OpensTheGuideAndPrefersTheSceneOfTheRecord) {
  // A scene in the record wins over the argument, but an empty one gives way to it. If neither
  // holds a scene, the parameter is left out instead of being set to an empty string.
  const struct {
    Variant in_record;
    const char* argument;
    Variant expected;
  } cases[] = {{"a", "b", "a"}, {"", "b", "b"}, {{}, "b", "b"}, {{}, "", {}}};
  for (const auto& c : cases) {
    platform_test::Client client;
    Variant record = Map(R"({"auth_code": "c", "identity_type": 1, "guide_visible": true, "other": 5})");
    // A null in the table means that the key is missing from the record, which differs from an
    // empty scene.
    if (!c.in_record.IsNull()) record.Set("switch_scene", c.in_record);
    SwitchAccount(&record, c.argument);

    EXPECT_THAT(client.Pages(framework::PageStack::kGuide), ElementsAre("velmo://page/guide"));
    const Variant parameters = client.Last("Navigator::Push")["parameters"];
    EXPECT_EQ(parameters["switch_scene"], c.expected);
    // The record says true here, so the value is overwritten, while unrelated keys such as "other"
    // pass through.
    EXPECT_EQ(parameters["guide_visible"], false);
    EXPECT_EQ(parameters["page_scheme"], "velmo://page/login_logic");
    EXPECT_EQ(parameters["other"], 5);
  }
}

TEST(SwitchAccountPage, NeedsTheRightToSwitchOrToCreateAnOrganization) {
  platform_test::Client client;
  const auto context = std::make_shared<framework::Context>();
  // The list does not contain "can_change_identity", so access depends on the right to create an
  // organization alone.
  const Variant identities = Map(R"({"org_button_type": 3, "create_org_limit_tip": "tip"})");
  client.Answer(models::login::kGetIdentities, identities);

  // The value 2 does not grant that right, although it is not zero; 1 does.
  client.SetSwitch("profile", "enable_create_organizations", 2);
  EXPECT_FALSE(GoToSwitchAccountPage("scene", context, {}));
  client.SetSwitch("profile", "enable_create_organizations", 1);
  // An empty scene is refused even when the right is there.
  EXPECT_FALSE(GoToSwitchAccountPage("", context, {}));
  EXPECT_THAT(client.Calls("Navigator::Push"), IsEmpty());

  EXPECT_TRUE(GoToSwitchAccountPage("scene", context, Map(R"({"switch_scene": "old", "x": 1})")));
  EXPECT_THAT(client.Calls(models::login::kRefreshIdentities), ElementsAre(identities));
  // The scene argument replaces "old" in the extra data, and "x" is kept. The button type and the
  // tip are copied to the top level, although the whole identity list is also passed as "corpid".
  Variant expected = Map(R"({"show_independent_window": true, "org_button_type": 3, "create_org_limit_tip": "tip",
      "extra_data": {"switch_scene": "scene", "x": 1, "loading_dependent_scheme": "velmo://page/guide"}})");
  expected.Set("corpid", identities);
  EXPECT_EQ(client.Last("Navigator::Push")["parameters"], expected);
}

TEST(SwitchAccountPage, OpensWithoutParametersIfThereIsNoIdentityList) {
  platform_test::Client client;
  // With no identity list the page still opens, but the extra data is dropped and no refresh is
  // requested.
  EXPECT_TRUE(GoToSwitchAccountPage("scene", std::make_shared<framework::Context>(), Map(R"({"x": 1})")));
  EXPECT_EQ(client.Last("Navigator::Push")["page"], "velmo://page/profile/switch_account");
  EXPECT_TRUE(client.Last("Navigator::Push")["parameters"].IsNull());
  EXPECT_THAT(client.Calls(models::login::kRefreshIdentities), IsEmpty());
}

TEST(IdentityList, ReportsTheClickAndExplainsARefusal) {
  platform_test::Client client;
  framework::Resource::InitInstance();
  client.texts = {{0xE43BF4CF_id, "first"}, {0x58A5F79E_id, "second"}, {0x6DD88476_id, "third"}};
  // Only a refusal changes the tip, and only for certain login types: 2 and 3 have their own
  // texts, and 4 and 7 share the third. For 0 and 8 the caller's text remains.
  const struct {
    bool can_change;
    int login_type;
    const char* tip;
  } cases[] = {{true, 1, "unchanged"}, {false, 0, "unchanged"}, {false, 2, "first"},    {false, 3, "second"},
               {false, 4, "third"},    {false, 7, "third"},     {false, 8, "unchanged"}};
  for (const auto& c : cases) {
    // The client is shared by all cases, so events of the previous case would break the exact
    // match below.
    client.events.clear();
    client.Answer(
        models::login::kGetIdentities,
        VariantMap{{"can_change_identity", c.can_change}, {"login_type", c.login_type}, {"corps_number", 12}});
    // The tip starts with a marker value, which shows whether the function wrote to it.
    std::string tip = "unchanged";
    Variant cache;
    EXPECT_EQ(GetCanRouteToIdentityList(tip, cache), c.can_change);
    EXPECT_EQ(tip, c.tip);
    EXPECT_EQ(cache["corps_number"], 12);
    // The click is reported for refusals as well, with numbers turned into strings, such as 12
    // into "12".
    EXPECT_THAT(client.events, ElementsAre(platform_test::Event{
                                   "event_switch_identity_click",
                                   {{"login_type", std::to_string(c.login_type)}, {"corps_number", "12"}}}));
  }
}

}  // namespace
}  // namespace velmo_common::utils::login
