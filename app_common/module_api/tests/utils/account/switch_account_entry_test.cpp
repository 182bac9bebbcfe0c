/*
 * Checks when the entry for switching accounts is visible, when it carries a red dot, and how
 * identity lists and the last login are evaluated. Server replies are turned into settings, which
 * later calls read, while the device policy can still override them. The red dot of the entry is
 * derived from the dots of the single identities.
 */
#include "module_api/utils/account/switch_account_entry.h"

#include <gmock/gmock.h>

#include "framework/models/account.h"
#include "framework/models/application.h"
#include "framework/models/login.h"
#include "framework/models/red_dots.h"
#include "framework/models/settings.h"
#include "testing/client.h"
#include "utils/account/device_policy.h"

namespace velmo_common::utils::account {
namespace {

using platform_test::Map;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

TEST(SwitchAccountEntry, FollowsTheServerAndWritesOnlyChanges) {
  platform_test::Client client;
  const Variant reply = Map(R"({"code": 200, "biz_code": 0, "can_change_identity": true, "is_register": true})");
  EXPECT_FALSE(IsSwitchAccountVisible());
  EXPECT_TRUE(OnUpdateSwitchAccountState(&reply));
  // The return value tells whether anything changed, so the same reply gives false the second time
  // and causes no second write.
  EXPECT_FALSE(OnUpdateSwitchAccountState(&reply));
  EXPECT_THAT(client.Calls(models::settings::kWriteSettingsB),
              ElementsAre(Map(R"({"personal_meeting.enable_switch_account": true})")));
  EXPECT_TRUE(IsSwitchAccountVisible());

  // The server's permission is still stored, but a forced account takes precedence over it.
  SetDevicePolicy(client, R"({"force_account_id": "own"})");
  EXPECT_FALSE(IsSwitchAccountVisible());
}

TEST(SwitchAccountEntry, AFailedReplyForbidsEverything) {
  const Variant success = Map(R"({"code": 200, "biz_code": 0, "can_change_identity": true, "can_create_org": true})");
  // A reply counts as a success only with code 200 and a "biz_code" of 0. A missing "biz_code" is
  // a failure too.
  for (const char* json :
       {R"({"code": 500, "biz_code": 0})", R"({"code": 200, "biz_code": 1})", R"({"code": 200})", "null"}) {
    platform_test::Client client;
    OnUpdateSwitchAccountState(&success);
    // The settings must exist before the failure arrives, or the loop over them below would have
    // nothing to check.
    ASSERT_EQ(client.settings.size(), 3u);
    const Variant failure = Map(json);
    EXPECT_TRUE(OnUpdateSwitchAccountState(platform_test::OrNone(failure)));
    for (const auto& [key, value] : client.settings) EXPECT_EQ(value, false) << json << key;
  }
}

TEST(SwitchAccountEntry, HasARedDotIfAnIdentityHasOne) {
  const std::string entry = "home://app.profile.switch_account";
  // An identity's path ends in its app id and uid, such as "#a_1". Identity b has status type 5,
  // so its dot is looked up under "account.activate", while a's dot counts only under "account".
  // The third identity has no app id, and "#_3" is not accepted for it. In the last case the entry
  // itself has a dot that no identity accounts for, which is reported as a mismatch.
  const struct {
    std::string shown, expected;
    size_t errors = 0;
  } cases[] = {
      {"home://app.profile.account#a_1", entry},
      {"home://app.profile.account.activate#a_1", ""},
      {"home://app.profile.account.activate#b_2", entry},
      {"home://app.profile.account#_3", ""},
      {entry, "", 1},
  };
  for (const auto& c : cases) {
    platform_test::Client client;
    client.Answer(models::red_dots::kIsShown, [&](const Variant* parameter, Variant* result) {
      result->Set("is_show", parameter->GetString("path") == c.shown);
      return true;
    });
    // Without an identity list the entry has no dot, whatever path is shown.
    EXPECT_EQ(GetSwitchAccountRedDotPath(), "");
    client.Answer(models::login::kGetIdentities, Map(R"({"corp_detail": [{"red_dot_app_id": "a", "app_uid": "1"},
        {"red_dot_app_id": "b", "app_uid": "2", "account_status_type": 5}, {"app_uid": "3"}]})"));
    EXPECT_EQ(GetSwitchAccountRedDotPath(), c.expected) << c.shown;
    // The count covers both calls above, so only one of them may report the mismatch.
    EXPECT_EQ(client.Calls(models::application::kReportRedDotMismatch).size(), c.errors);
    EXPECT_EQ(client.events.size(), c.errors);

    const Variant event = VariantMap{{"path", c.shown}};
    // An event path is recognized by its form alone, so even "#_3", which sets no dot, concerns
    // the entry.
    EXPECT_TRUE(IsIncludeSwitchAccountRedDot(&event));
  }
  const Variant other = Map(R"({"path": "home://app.profile.account"})");
  EXPECT_FALSE(IsIncludeSwitchAccountRedDot(&other));
  // An event without data is treated as one that may concern the entry.
  EXPECT_TRUE(IsIncludeSwitchAccountRedDot(nullptr));
}

TEST(IdentityList, IncludesOnlyTheCorporationsInItsArray) {
  platform_test::Client client;
  const Variant list = Map(R"({"corp_detail": [{}, {"corp_id": "a"}]})");
  EXPECT_TRUE(IsIdentityListIncludeCorp(list, "a"));
  // Ids are compared with case. The empty id below must not match the first element, which has no
  // "corp_id", and a "corp_detail" that is an object is not searched.
  EXPECT_FALSE(IsIdentityListIncludeCorp(list, "A"));
  EXPECT_FALSE(IsIdentityListIncludeCorp(list, ""));
  EXPECT_FALSE(IsIdentityListIncludeCorp(Map(R"({"corp_detail": {"corp_id": "a"}})"), "a"));
}

TEST(IdentityList, IsLoggedWithoutAuthCodes) {
  platform_test::Client client;
  // One code sits at the top level and one is nested, so both depths must be cleaned before the
  // list is logged.
  IsIdentityListIncludeCorp(
      Map(R"({"auth_code": "secret1", "corp_detail": {"corp_id": "acme", "auth_code": "secret2"}})"), "acme");
  EXPECT_THAT(client.TakeLog(),
              ElementsAre(AllOf(HasSubstr("list is : "), HasSubstr("acme"), Not(HasSubstr("secret")))));
}

TEST(LastLogin, IsRememberedWhileLoggedInAndRecognizedAfterwards) {
  platform_test::Client client;
  // Nothing is remembered yet, and the empty id must not match that state.
  EXPECT_FALSE(CheckIfLastLogin(""));
  client.LogIn();
  client.Answer(models::account::kGetProfile, Map(R"({"user_type": "1"})"));
  EXPECT_FALSE(CheckIfSelectCurrentLogin("other"));
  EXPECT_TRUE(CheckIfSelectCurrentLogin("uid"));
  // While the user is logged in, even their own id does not count as a last login.
  EXPECT_FALSE(CheckIfLastLogin("uid"));

  // An empty profile plays the logged-out state. The id picked up before is now the last login and
  // no longer the current one.
  client.Answer(models::account::kGetProfile, Map("{}"));
  EXPECT_TRUE(CheckIfLastLogin("uid"));
  EXPECT_FALSE(CheckIfLastLogin("other"));
  EXPECT_FALSE(CheckIfSelectCurrentLogin("uid"));
}

}  // namespace
}  // namespace velmo_common::utils::account
