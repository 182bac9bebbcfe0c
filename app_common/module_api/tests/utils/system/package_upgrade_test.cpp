/*
 * Checks three upgrade helpers: one shows or hides the upgrade window unless an event subscriber
 * objects, one finds out whether an upgrade page is open, and one rewrites a version for display.
 * The first two run against a fake client that records model calls and returns prepared answers,
 * so the checks look at calls made and queries answered. The formatter needs no client.
 */
#include "module_api/utils/system/package_upgrade.h"

#include <gmock/gmock.h>

#include "framework/models/event_bus.h"
#include "framework/models/package_upgrade.h"
#include "framework/models/page_scheme.h"
#include "module_api/utils/foundation/model_events.h"
#include "testing/client.h"

namespace velmo_common::utils::package_upgrade {
namespace {

namespace calls = models::package_upgrade;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(PackageUpgrade, SubscribersCanHoldBackTheWindow) {
  platform_test::Client client;
  std::vector<bool> from_user;
  ModelEvents events(&from_user);
  events.Subscribe({{models::event_bus::kRequestShowUpgradeWindow, [&](const Variant* request) {
                       from_user.push_back(request->GetBoolean("from_user_operation"));
                       // The subscriber answers through the request itself: it writes can_show
                       // into the payload, and the helper has to read that back after firing the
                       // event.
                       Writable(request)->Set("can_show", false);
                     }}});
  ShowUpgradeCurrentStateWndIfNeeded(true, true, false);
  EXPECT_THAT(client.Calls(calls::kShowStateWindowAfterInterrupt), IsEmpty());
  ShowUpgradeCurrentStateWndIfNeeded(true, false, true);
  EXPECT_THAT(client.Calls(calls::kShowStateWindow), IsEmpty());

  ShowUpgradeCurrentStateWndIfNeeded(false, true, true);
  // Neither of the last two calls reaches the subscriber. Hiding asks nobody, and without an event
  // bus there is nobody to ask, so from_user keeps just the two vetoed entries.
  client.SetModel(models::kEventBus, nullptr);
  ShowUpgradeCurrentStateWndIfNeeded(true, true, true);
  EXPECT_THAT(from_user, ElementsAre(true, false));
  EXPECT_EQ(client.Calls(calls::kShowStateWindowAfterInterrupt).size(), 1u);
  EXPECT_THAT(client.Calls(calls::kShowStateWindow),
              ElementsAre(Variant(VariantMap{{"visible", false}}), Variant(VariantMap{{"visible", true}})));
}

TEST(PackageUpgrade, FindsAnyOpenUpgradePage) {
  platform_test::Client client;
  for (std::string page : {"upgrade_arch_conflict", "upgrade_app_desktop", "check_update", "home"}) {
    client.Answer(models::page_scheme::kIsSchemeOpen, [=](const Variant* query, Variant*) {
      // One scheme is reported open per round, so the helper must query all three upgrade pages.
      // The "home" round proves that other pages do not count.
      Writable(query)->Set("exist", query->GetString("scheme") == "velmo://page/" + page);
      return true;
    });
    EXPECT_EQ(CheckHasAboutUpgradeWndExist(), page != "home") << page;
  }
}

TEST(PackageUpgrade, FormatsOnlyVersionsWithFourNumbers) {
  const std::pair<std::string, const char*> cases[] = {
      {"10.20.30.40", "10.20.30(40)"}, {"1..2.3", "1..2(3)"},   {"...", "..()"}, {"", ""}, {"1.2.3", "1.2.3"},
      {"1.2.3.4.5", "1.2.3.4.5"},      {"v1.2.3.4", "v1.2.3.4"}};
  // Copies each pair because the formatter rewrites its argument in place and the table is const.
  for (auto [version, expected] : cases) {
    FormatOriginVersionToUiVersion(version);
    EXPECT_EQ(version, expected);
  }
}

}  // namespace
}  // namespace velmo_common::utils::package_upgrade
