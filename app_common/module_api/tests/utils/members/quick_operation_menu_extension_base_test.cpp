/*
 * Checks how the menu base class chooses between its two visibility checks and which roles it
 * passes on. The test item stores a user id, runs ExtensionVisible and returns the tag left by the
 * override that was called. The tag is "self" for the local user, otherwise the local user's role
 * followed by the other user's.
 */
#include "module_api/utils/members/quick_operation_menu_extension_base.h"

#include <gmock/gmock.h>

#include "framework/models/self_info.h"
#include "testing/client.h"
#include "testing/people.h"

namespace velmo {
namespace {

// Records which of its two checks was called.
struct MenuItem : QuickOperationMenuExtensionBase {
  std::string Check(const std::string& user_id) {
    user_id_ = user_id;
    EXPECT_TRUE(ExtensionVisible());
    return tag_;
  }
  bool ExtensionVisibleForRole(int self, int user) override {
    tag_ = std::to_string(self) + " on " + std::to_string(user);
    return true;
  }
  bool ExtensionVisibleForSelf() override {
    tag_ = "self";
    return true;
  }
};

TEST(QuickOperationMenu, PassesTheHighestRoleOfBothUsers) {
  using platform_test::Map;
  platform_test::Client client;
  platform_test::People people(client);
  people[1] = Map(R"({"user_id": "me", "app_id": "app", "app_uid": "uid"})");
  people[2] = Map(R"({"user_id": "host", "host": true, "co_host": true})");
  people[3] = Map(R"({"user_id": "co-host", "co_host": true})");
  people[4] = Map(R"({"user_id": "attendee", "is_attendee": true})");
  client.LogIn();
  MenuItem item;
  EXPECT_EQ(item.Check("me"), "self");
  // Role numbers fall as rank rises: 0 for host, 1 for co-host, 2 for attendee and 3 for none of
  // these. This user is flagged as host and co-host, and the higher rank, 0, is passed.
  EXPECT_EQ(item.Check("host"), "3 on 0");
  client.Answer(models::self_info::kIsCoHost, true);
  EXPECT_EQ(item.Check("co-host"), "1 on 1");
  // The co-host answer is still in force, so the local user now has both roles and must be passed
  // as host.
  client.Answer(models::self_info::kIsHost, true);
  EXPECT_EQ(item.Check("attendee"), "0 on 2");
  // A user without a record gets 3 and still goes through the role check.
  EXPECT_EQ(item.Check("unknown"), "0 on 3");
}

}  // namespace
}  // namespace velmo
