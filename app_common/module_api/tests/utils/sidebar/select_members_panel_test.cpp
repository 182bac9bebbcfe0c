/*
 * Checks that the member selection panel is pushed above the page that hosts the calling app,
 * which is found from the app's position among the opened apps.
 */
#include "module_api/utils/sidebar/select_members_panel.h"

#include <gmock/gmock.h>

#include "framework/models/sidebar_apps.h"
#include "framework/navigator.h"
#include "testing/client.h"

namespace velmo_common::utils::member {
namespace {

TEST(SelectMembersPanel, OpensAboveTheWindowOfItsApp) {
  platform_test::Client client;
  const auto context = framework::module::Navigator::application_context();
  // Without an app id nothing may be pushed.
  EXPECT_FALSE(OpenSelectMembersPanel(context, VariantMap{}));
  EXPECT_THAT(client.Calls("Navigator::PushModal"), testing::IsEmpty());

  const std::pair<uint32_t, std::string> cases[] = {
      {0, "velmo://page/inmeeting"},
      {1, "velmo://page/sidebar/independent_container_window"},
      {64, "velmo://page/sidebar/independent_multi_tab_container_window"},
  };
  for (const auto& [position, container] : cases) {
    // The other app comes first and sits elsewhere, so the position must come from the entry with
    // the matching id, not from the first one.
    client.Answer(models::sidebar_apps::kGetOpenedApps,
                  VariantArray{VariantMap{{"open_app_id", "other"}, {"position", 2u}},
                               VariantMap{{"open_app_id", "app"}, {"position", position}}});
    EXPECT_TRUE(OpenSelectMembersPanel(context, VariantMap{{"open_app_id", "app"}, {"max", 3}}));
    const Variant push = client.Last("Navigator::PushModal");
    EXPECT_EQ(push["page"], "velmo://page/inmeeting/member/select_members");
    EXPECT_EQ(push["parent_page"], container);
    // The caller's own parameters must reach the panel along with the page.
    EXPECT_EQ(push["parameters"]["max"], 3);
    EXPECT_EQ(client.Last("Navigator::PopOther")["page"], push["page"]);
  }
}

}  // namespace
}  // namespace velmo_common::utils::member
