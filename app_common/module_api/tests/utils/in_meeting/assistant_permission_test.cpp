/*
 * Feeds operation data to the permission report and compares the complete event that the fake
 * client records. Outside a meeting nothing is sent. Inside one, the event combines a field taken
 * from the data with a role worked out from the meeting item and the host queries.
 */
#include "module_api/utils/in_meeting/assistant_permission.h"

#include <gmock/gmock.h>

#include "framework/models/in_meeting.h"
#include "framework/models/self_info.h"
#include "testing/client.h"

namespace velmo_common::utils::permission {
namespace {

using platform_test::Event;
using platform_test::Map;

TEST(AssistantPermission, ReportsTheHighestRole) {
  platform_test::Client client;
  client.LogIn();
  client.Answer(models::in_meeting::kIsInMeeting, false);
  ApplyAssistantPermissionDataReport("e#apply", nullptr);
  EXPECT_THAT(client.events, testing::IsEmpty());

  client.Answer(models::in_meeting::kIsInMeeting, true);
  const Variant data = Map(R"({"operation_button": "allow", "other": "x"})");
  // Several flags can hold at once, and the order creator, appointed host, host decides. The first
  // row sets all three and gives "1"; without creator the second gives "3". A co-host gets no role
  // property.
  const struct {
    bool creator, appointed, host, co_host;
    const char* role;
  } cases[] = {{true, true, true, false, "1"},
               {false, true, true, false, "3"},
               {false, false, true, false, "4"},
               {false, false, false, false, "2"},
               {false, false, false, true, nullptr}};
  for (const auto& row : cases) {
    Variant item = VariantMap{{"creator_appid", "app"}, {"creator_uid", row.creator ? "uid" : "other"}};
    if (row.appointed) item["appointed_host_list"].Add(Map(R"({"app_id": "app", "app_uid": "uid"})"));
    client.Answer(models::in_meeting::kGetCurrentMeeting, VariantMap{{"meeting_item", item}});
    client.Answer(models::self_info::kIsHost, row.host);
    client.Answer(models::self_info::kIsHostOrCoHost, row.host || row.co_host);
    client.events.clear();
    ApplyAssistantPermissionDataReport("e#apply", &data);
    // The "other" field of the data is absent here, so passing it through would fail the
    // comparison.
    Event expected{"e#apply", {{"operation_button", "allow"}, {"c_cpu_arch", "x86"}}};
    if (row.role) expected.properties["aihelper_role_type"] = row.role;
    EXPECT_THAT(client.events, testing::ElementsAre(expected));
  }
}

}  // namespace
}  // namespace velmo_common::utils::permission
