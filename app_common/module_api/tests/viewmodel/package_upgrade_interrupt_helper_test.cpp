/*
 * Tests a helper that keeps the upgrade window from being shown while it is enabled. It answers
 * each request by changing the request's own fields, giving its identifier as the reason, and can
 * tell the upgrade module about changes through a call that runs later.
 */
#include "module_api/viewmodel/package_upgrade_interrupt_helper.h"

#include <gmock/gmock.h>

#include "framework/models/event_bus.h"
#include "framework/models/package_upgrade.h"
#include "testing/client.h"

namespace velmo {
namespace {

using models::package_upgrade::kInterruptChanged;
using testing::ElementsAre;
using testing::IsEmpty;

// Requests the upgrade window. Returns the reason why it is suppressed, or an empty string if it is not.
std::string Reason(platform_test::Client& client, bool from_user) {
  Variant request = VariantMap{{"can_show", true}, {"from_user_operation", from_user}};
  // The handler changes the request in place, so the answer is read from the same variable
  // afterwards.
  client.Fire(models::event_bus::kRequestShowUpgradeWindow, request);
  EXPECT_EQ(request.GetBoolean("can_show"), request.GetString("reason").empty());
  return request.GetString("reason");
}

TEST(PackageUpgradeWindowInterruptHelper, SuppressesTheWindowWhileEnabled) {
  platform_test::Client client;
  PackageUpgradeWindowInterruptHelper helper("editor");
  EXPECT_EQ(Reason(client, false), "");
  // The second argument is false, so no kInterruptChanged call may follow, even after
  // client.Run().
  helper.SetInterrupt(true, false);
  EXPECT_EQ(Reason(client, false), "editor");
  EXPECT_EQ(Reason(client, true), "editor");
  // Requests made by the user now pass, while automatic ones remain suppressed.
  helper.SetInterruptUserOpertion(false);
  EXPECT_EQ(Reason(client, false), "editor");
  EXPECT_EQ(Reason(client, true), "");
  client.Run();
  EXPECT_THAT(client.Calls(kInterruptChanged), IsEmpty());
}

TEST(PackageUpgradeWindowInterruptHelper, NotifiesTheUpgradeModuleAsynchronously) {
  platform_test::Client client;
  {
    PackageUpgradeWindowInterruptHelper helper("editor");
    // The helper is destroyed while enabled. That lifts the suppression at once and queues a
    // second notification, with interrupt set to false, which is delivered after the helper is
    // gone.
    helper.SetInterrupt(true, true);
  }
  EXPECT_EQ(Reason(client, false), "");
  EXPECT_THAT(client.Calls(kInterruptChanged), IsEmpty());
  client.Run();
  EXPECT_THAT(client.Calls(kInterruptChanged), ElementsAre(VariantMap{{"interrupt", true}, {"identifier", "editor"}},
                                                           VariantMap{{"interrupt", false}, {"identifier", "editor"}}));
}

}  // namespace
}  // namespace velmo
