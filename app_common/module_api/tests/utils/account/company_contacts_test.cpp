/*
 * Checks who may see the contacts tab and which windows the contact functions open. A client that
 * has not logged in stands for a personal user, and LogIn turns it into a corporation user. The
 * window tests call a function with a new context and read the page, parent page and parameters
 * back from the last recorded Navigator::Push.
 */
#include "module_api/utils/account/company_contacts.h"

#include <gmock/gmock.h>

#include "module_api/utils/foundation/variant.h"
#include "testing/client.h"

namespace velmo_common::utils::company_contacts {
namespace {

TEST(CompanyContacts, PersonalUsersNeedPersonalContacts) {
  platform_test::Client client;
  EXPECT_FALSE(IsContactsTabVisible("tab"));
  EXPECT_FALSE(IsPersonalShowInviteFrame());
  client.SetSwitch("company_contacts", "enable_personal_contacts", true);
  EXPECT_TRUE(IsContactsTabVisible("tab"));
  EXPECT_TRUE(IsPersonalShowInviteFrame());
  // The tab switch has not been set before this line, yet the tab was visible, so an unset switch
  // counts as on. Turning it off hides the tab even though personal contacts stay enabled.
  client.SetSwitch("company_contacts", "tab", false);
  EXPECT_FALSE(IsContactsTabVisible("tab"));
}

TEST(CompanyContacts, CorporationUsersNeedOnlyTheTabSwitch) {
  platform_test::Client client;
  client.LogIn();
  EXPECT_TRUE(IsContactsTabVisible("tab"));
  client.SetSwitch("company_contacts", "tab", false);
  EXPECT_FALSE(IsContactsTabVisible("tab"));
}

TEST(CompanyContacts, InvitationWindowDependsOnTheUserAndTheParentPage) {
  const struct {
    bool corp_user;
    const char *parent, *url_part;
    int width, height, shadow;
  } cases[] = {
      {true, "velmo://page/home", "/v2/organization/invite-member?wv_ui_style=0", 420, 448, 0},
      {false, "velmo://page/quick_record/video_share_view", "/j/invite?wv_ui_style=0", 316, 390, 12},
  };
  for (const auto& c : cases) {
    // A new client for each case keeps the login of the first case out of the second, which needs
    // a personal user.
    platform_test::Client client;
    if (c.corp_user) client.LogIn();
    CompanyContactInviteMember(std::make_shared<framework::Context>(), c.parent);
    const Variant push = client.Last("Navigator::Push");
    EXPECT_EQ(push["page"], "velmo://page/company_contact_invite");
    EXPECT_EQ(push["parent_page"], c.parent);
    // Only a part of the URL is compared, so its host and any further parameters may vary.
    EXPECT_THAT(push["parameters"].GetString("url"), testing::HasSubstr(c.url_part));
    EXPECT_EQ(push["parameters"]["default_width"], c.width);
    EXPECT_EQ(push["parameters"]["default_height"], c.height);
    EXPECT_EQ(push["parameters"].GetInt32("parent_window_shadow_width"), c.shadow);
  }
}

TEST(CompanyContacts, ApplicationWindowShowsTheCallersUrlUnchanged) {
  platform_test::Client client;
  CompanyContactOrgApplyAccount(std::make_shared<framework::Context>(), "https://a.example/apply");
  const Variant push = client.Last("Navigator::Push");
  EXPECT_EQ(push["page"], "velmo://page/home_mask_webview");
  EXPECT_EQ(push["parent_page"], "velmo://page/home");
  EXPECT_EQ(push["parameters"]["url"], "https://a.example/apply");
  EXPECT_EQ(push["parameters"]["window_full_screen"], true);
}

}  // namespace
}  // namespace velmo_common::utils::company_contacts
