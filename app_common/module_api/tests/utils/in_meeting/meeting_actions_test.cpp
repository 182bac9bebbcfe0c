/*
 * Checks relaunching, the toast for join limits and the lookup of the top page. The scripted
 * client decides whether a meeting is running and what the settings are, and its record of calls
 * shows what the actions did.
 */
#include "module_api/utils/in_meeting/meeting_actions.h"

#include <gtest/gtest.h>

#include <memory>

#include "framework/models/in_meeting.h"
#include "framework/models/meeting_settings.h"
#include "framework/models/page_scheme.h"
#include "framework/models/relaunch.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

TEST(MeetingActions, RelaunchLeavesTheMeetingFirst) {
  platform_test::Client client;
  Relaunch();
  EXPECT_TRUE(client.Calls(models::relaunch::kPrepareRelaunch).empty());
  // Terminating has to be the last recorded call, since later work might not run any more.
  EXPECT_EQ(client.calls.back().operation, "system::Terminate");

  client.Answer(models::in_meeting::kIsInMeeting, true);
  Relaunch();
  EXPECT_EQ(client.Calls(models::relaunch::kPrepareRelaunch).size(), 1u);
  // Leaving carries reason code 1 and an empty message. Its order relative to the preparation is
  // not checked here.
  EXPECT_EQ(client.Calls(models::in_meeting::kLeaveMeeting).at(0),
            (VariantMap{{"reason_code", 1}, {"reason_msg", ""}}));
  EXPECT_EQ(client.calls.back().operation, "system::Terminate");
}

TEST(MeetingActions, ShowsAToastIfAJoinLimitDisablesMultiDeviceJoin) {
  platform_test::Client client;
  framework::Resource::InitInstance();
  client.texts = {{0x662B4288_id, "two"}, {0x347077C1_id, "three"}};
  const auto view_model = std::make_shared<framework::UIViewModel>();
  const auto toast_for = [&](unsigned int type) {
    // Clearing the record keeps a toast of an earlier type from being taken for the current one.
    // If none was shown, the text comes back empty.
    client.calls.clear();
    ShowJoinLimitAndMultiDeviceJoinToastIfNeeded(view_model.get(), type);
    return client.Last("UIViewModel::ShowToastAndDisposeExist").GetString("text");
  };
  // Type 2 alone is not enough: while multi-device join is not known to be allowed, there is
  // nothing to announce.
  EXPECT_EQ(toast_for(2), "");
  client.Answer(models::meeting_settings::kGetSettings, VariantMap{{"multi_device_join", VariantMap{{"allow", true}}}});
  // Joining the two texts checks both types at once, as the sum is empty only if neither showed a
  // toast.
  EXPECT_EQ(toast_for(1) + toast_for(4), "");
  EXPECT_EQ(toast_for(2), "two");
  EXPECT_EQ(toast_for(3), "three");
}

TEST(MeetingActions, QueryTopSchemeReturnsTheTopPagesUrl) {
  platform_test::Client client;
  client.Answer(models::page_scheme::kGetTopPage, "velmo://page/home");
  Variant page;
  QueryTopScheme(&page);
  EXPECT_EQ(page, "velmo://page/home");
}

}  // namespace
}  // namespace velmo_common::utils
