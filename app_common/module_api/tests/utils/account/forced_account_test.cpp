/*
 * Checks how a device bound to one corporation by "force_account_id" judges accounts, and which
 * alert it shows for a refused login. The device policy decides whether any check applies, and the
 * records or the current profile supply the corporation to compare with it.
 */
#include "module_api/utils/account/forced_account.h"

#include <gmock/gmock.h>

#include "framework/models/account.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"
#include "utils/account/device_policy.h"

namespace velmo_common::utils::login {
namespace {

using platform_test::Map;

TEST(ForcedAccount, RejectsOtherCorporationsOnlyOnABoundDevice) {
  // This check takes no record, so the wrapper drops the argument to fit the table. The record
  // reaches it through the kGetProfile answer instead.
  const auto profile_is_invalid = [](const Variant*) { return IsCurrentProfileCorpInvalid(); };
  // Missing data is not treated alike. An authorizing record with an empty or non-string "corp_id"
  // passes, while a profile without "app_id" is invalid. For a login, an empty "corp_detail" array
  // is invalid, but an object in its place passes.
  const struct {
    bool (*is_invalid)(const Variant*);
    const char* record;
    bool expected;
  } cases[] = {
      {IsAuthorizingCorpInvalid, R"({"corp_id": "other"})", true},
      {IsAuthorizingCorpInvalid, R"({"corp_id": "own"})", false},
      {IsAuthorizingCorpInvalid, R"({"corp_id": ""})", false},
      {IsAuthorizingCorpInvalid, R"({"corp_id": 5})", false},
      {IsLoginingCorpInvalid, R"({"corp_detail": []})", true},
      {IsLoginingCorpInvalid, R"({"corp_detail": [1]})", false},
      {IsLoginingCorpInvalid, R"({"corp_detail": {}})", false},
      {profile_is_invalid, R"({"app_id": "other"})", true},
      {profile_is_invalid, "{}", true},
      {profile_is_invalid, R"({"app_id": "own"})", false},
  };
  for (const auto& c : cases) {
    platform_test::Client client;
    const Variant record = Map(c.record);
    SetDevicePolicy(client, R"({"force_account_id": "own"})");
    // This must come before kGetProfile is answered, so that the profile check also runs without a
    // profile.
    EXPECT_FALSE(c.is_invalid(nullptr));
    client.Answer(models::account::kGetProfile, record);
    EXPECT_EQ(c.is_invalid(&record), c.expected) << c.record;
    // Without a forced account, even the records rejected above are accepted.
    SetDevicePolicy(client, "{}");
    EXPECT_FALSE(c.is_invalid(&record)) << c.record;
  }
}

TEST(ForcedAccount, AlertNamesTheAccountIfItHasAName) {
  platform_test::Client client;
  framework::Resource::InitInstance();
  client.texts = {
      {0xE1634236_id, "Title"}, {0x96BB44CC_id, "Not allowed"}, {0xDE76FF23_id, "Use {name}"}, {0x6C654AE3_id, "OK"}};
  const auto page = std::make_shared<framework::StatefulViewModel>();
  client.Show(page);

  // No policy is set yet, so the alert falls back to the text without a name. The second call
  // finds "force_account_name" and fills {name}, which gives "Use Acme".
  ShowAlertIsNotAllowedCorpLogin(page.get());
  SetDevicePolicy(client, R"({"force_account_name": "Acme"})");
  ShowAlertIsNotAllowedCorpLogin(page.get());

  ASSERT_EQ(client.alerts.size(), 2u);
  EXPECT_EQ(client.alerts[0].settings["SetContent"], "Not allowed");
  EXPECT_TRUE(client.alerts[1].shown);
  EXPECT_EQ(client.alerts[1].settings, Map(R"({"SetType": 5, "SetTitle": "Title", "SetContent": "Use Acme",
      "SetPositiveText": "OK", "SetGlobalModalScheme": "velmo://page/guide", "SetGlobalModal": true,
      "SetRightButtonStyleWidthType": 2, "SetShowCloseBtn": true, "SetFrozenMode": true})"));
}

}  // namespace
}  // namespace velmo_common::utils::login
