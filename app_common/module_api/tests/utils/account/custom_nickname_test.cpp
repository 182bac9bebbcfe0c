/*
 * Checks that only a nickname from the server reaches the settings and that no nickname, whether
 * stored, passed in or received, appears in the log.
 */
#include "module_api/utils/account/custom_nickname.h"

#include <gmock/gmock.h>

#include "framework/models/settings.h"
#include "testing/client.h"

namespace velmo_common::utils::account {
namespace {

TEST(CustomNickname, IsStoredOnlyFromTheServerAndNeverLogged) {
  platform_test::Client client;
  client.settings["meeting.custom_nickname"] = "Alexandra";
  const Variant params = VariantMap{{"nickname", "Charlotte"}};
  UpdateLocalCustomNicknameFromServer("Beatrice");
  UpdateLocalCustomNicknameIfNeed(&params, true);
  UpdateLocalCustomNicknameIfNeed(nullptr, true);

  EXPECT_THAT(client.Calls(models::settings::kWriteSettingsB),
              testing::ElementsAre(VariantMap{{"meeting.custom_nickname", "Beatrice"}}));
  const auto log = client.TakeLog();
  // The exact count matters because the check below would also pass for an empty log.
  EXPECT_EQ(log.size(), 4u);
  EXPECT_THAT(log, testing::Each(testing::Not(testing::ContainsRegex("Alexandra|Beatrice|Charlotte"))));
}

}  // namespace
}  // namespace velmo_common::utils::account
