/*
 * Checks how a user is matched to the host, creator or appointed host of a meeting item. A match
 * by account needs both the user id and the app id. The shorter creator overloads take the missing
 * user from the authorization query and the missing item from the current meeting, so the fake
 * client's answers decide their results.
 */
#include "module_api/utils/meeting/meeting_role.h"

#include <gtest/gtest.h>

#include "framework/models/authorization.h"
#include "framework/models/in_meeting.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

using models::authorization::kQueryAuthData;

// When both unique ids are present they decide alone, so a different unique id gives false
// although the account matches. If either is empty, the account pair is compared instead, and an
// empty user id never counts as a match.
TEST(MeetingRole, HostIsMatchedByUniqueIdOrElseByAccount) {
  const struct {
    const char *host_unique_id, *host_uid, *host_appid, *unique_id, *app_uid, *app_id;
    bool is_host;
  } cases[] = {
      {"h", "u", "a", "h", "other", "other", true},
      {"h", "u", "a", "other", "u", "a", false},
      {"", "u", "a", "h", "u", "a", true},
      {"h", "u", "a", "", "u", "a", true},
      {"", "u", "a", "", "u", "other", false},
      {"", "", "a", "", "", "a", false},
      {"", "", "", "", "", "", false},
  };
  platform_test::Client client;
  for (const auto& it : cases) {
    // The trace holds the index of the failing case.
    SCOPED_TRACE(&it - cases);
    const Variant item =
        VariantMap{{"host_unique_id", it.host_unique_id}, {"host_uid", it.host_uid}, {"host_appid", it.host_appid}};
    const Variant user = VariantMap{{"unique_id", it.unique_id}, {"app_uid", it.app_uid}, {"app_id", it.app_id}};
    EXPECT_EQ(IsMeetingHost(&item, &user), it.is_host);
    EXPECT_EQ(IsMeetingHost(&item, it.app_uid, it.app_id, it.unique_id), it.is_host);
  }
}

TEST(MeetingRole, CreatorIsMatchedByAccount) {
  platform_test::Client client;
  const Variant item = VariantMap{{"creator_uid", "u"}, {"creator_appid", "a"}};
  const Variant user = VariantMap{{"app_uid", "u"}, {"app_id", "a"}};
  // Has a user id on both sides but no app ids, so comparing it with itself must fail: two missing
  // app ids are not a match.
  const Variant nobody = VariantMap{{"creator_uid", "u"}, {"app_uid", "u"}};
  EXPECT_TRUE(IsMeetingCreator(&item, &user));
  EXPECT_FALSE(IsMeetingCreator(&item, &nobody));
  EXPECT_FALSE(IsMeetingCreator(&nobody, &nobody));

  // No login data has been answered yet, so there is no user to compare with.
  EXPECT_FALSE(IsMeetingCreator(&item));
  client.Answer(kQueryAuthData, user);
  EXPECT_TRUE(IsMeetingCreator(&item));
  EXPECT_FALSE(IsMeetingCreator(&nobody));
  EXPECT_FALSE(IsMeetingCreator());
  client.Answer(models::in_meeting::kGetCurrentMeeting, VariantMap{{"meeting_item", item}});
  EXPECT_TRUE(IsMeetingCreator());
}

TEST(MeetingRole, AppointedHostMustMatchBothIds) {
  const VariantArray hosts{VariantMap{{"app_uid", "u"}, {"app_id", "a"}},
                           VariantMap{{"app_uid", "v"}, {"app_id", "b"}}};
  const Variant item = VariantMap{{"appointed_host_list", hosts}}, other = VariantMap();
  EXPECT_TRUE(IsMeetingAppointedHost(&item, "v", "b"));
  // "u" belongs to the first entry and "b" to the second; both ids must match within one entry.
  EXPECT_FALSE(IsMeetingAppointedHost(&item, "u", "b"));
  EXPECT_FALSE(IsMeetingAppointedHost(&other, "", ""));
  EXPECT_FALSE(IsMeetingAppointedHost(nullptr, "u", "a"));
}

TEST(MeetingRole, NobodyHasARoleIfTheItemOrUserIsNull) {
  platform_test::Client client;
  // These ids would match for both roles, so the null argument alone causes each false result.
  const Variant item = VariantMap{{"host_uid", "u"}, {"host_appid", "a"}, {"creator_uid", "u"}, {"creator_appid", "a"}};
  const Variant user = VariantMap{{"app_uid", "u"}, {"app_id", "a"}};
  EXPECT_FALSE(IsMeetingHost(nullptr, &user));
  EXPECT_FALSE(IsMeetingHost(&item, nullptr));
  EXPECT_FALSE(IsMeetingHost(nullptr, "u", "a", ""));
  EXPECT_FALSE(IsMeetingCreator(nullptr, &user));
  EXPECT_FALSE(IsMeetingCreator(&item, nullptr));
  EXPECT_FALSE(IsMeetingCreator(nullptr));
}

}  // namespace
}  // namespace velmo_common::utils
