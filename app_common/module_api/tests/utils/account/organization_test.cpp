/*
 * Checks the pages for creating an account or an organization. Both functions ask for the profile
 * first and open their page only when the client runs its pending work, so each test calls the
 * function, runs the client and then looks at the recorded calls. The bound phone decides the URL
 * and window size, and the last two tests make sure that a page which never opens in the app does
 * not hold up a later one.
 */
#include "module_api/utils/account/organization.h"

#include <gmock/gmock.h>

#include "framework/dispatcher.h"
#include "framework/models/account.h"
#include "module_api/utils/foundation/variant.h"
#include "testing/client.h"

namespace velmo_common::utils::account {
namespace {

using platform_test::Map;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(Organization, CreationPagesDependOnWhetherAPhoneIsBound) {
  // Without a phone both functions add "bind_phone=1" and use a window of 420 by 350. With a phone
  // each has its own size, such as 400 by 384 for an organization. The URL parts run up to
  // "app_lang", so an unexpected "select" or "bind_phone" before it fails the match.
  const struct {
    void (*create)(std::shared_ptr<const framework::Context>);
    const char *phone, *url_part;
    int width, height;
  } cases[] = {
      {CreateAccount, "1", "/authed/pc?select=1&app_lang", 420, 324},
      {CreateAccount, "", "/authed/pc?bind_phone=1&select=1&app_lang", 420, 350},
      {CreateOrganization, "1", "/authed/pc?app_lang", 400, 384},
      {CreateOrganization, "", "/authed/pc?bind_phone=1&app_lang", 420, 350},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.url_part);
    platform_test::Client client;
    client.Answer(models::account::kGetProfile, VariantMap{{"phone", c.phone}});
    // The context must stay alive until the client has run, because the page is dropped if its
    // context is gone by then.
    const auto context = std::make_shared<framework::Context>();
    c.create(context);
    // Nothing may open before the profile has been delivered.
    EXPECT_THAT(client.Calls("Navigator::Push"), IsEmpty());
    client.Run();

    const bool is_organization = c.create == CreateOrganization;
    const Variant push = client.Last("Navigator::Push");
    EXPECT_EQ(push["page"], "velmo://page/profile/create_organization");
    EXPECT_EQ(push.GetString("parent_page"), is_organization ? "velmo://page/home" : "");
    EXPECT_THAT(push["parameters"].GetString("url"), testing::HasSubstr(c.url_part));
    EXPECT_EQ(push["parameters"]["default_width"], c.width);
    EXPECT_EQ(push["parameters"]["default_height"], c.height);
    EXPECT_EQ(push["parameters"].Has("window_translucent"), !is_organization);
    EXPECT_EQ(client.Calls(models::account::kCreateOrganizationOpened).size(), is_organization ? 1u : 0u);
    // The profile is requested once, with an empty map as the initial result for the answer to
    // fill.
    EXPECT_THAT(client.InitialResults(models::account::kGetProfile), ElementsAre(Map("{}")));
  }
}

TEST(Organization, APageWhoseContextIsGoneDoesNotBlockTheNextOne) {
  platform_test::Client client;
  const auto context = std::make_shared<framework::Context>();
  // The temporary context is destroyed at the end of this statement, before the client runs.
  CreateAccount(std::make_shared<framework::Context>());
  CreateOrganization(context);
  client.Run();
  ASSERT_EQ(client.Calls("Navigator::Push").size(), 1u);
  // Only the organization page names the home page as its parent, so this proves that the single
  // push came from the second call.
  EXPECT_EQ(client.Last("Navigator::Push")["parent_page"], "velmo://page/home");
}

TEST(Organization, APageInTheBrowserDoesNotBlockTheNextOne) {
  platform_test::Client client;
  client.Answer(models::account::kGetProfile, VariantMap{{"phone", "1"}});
  // With this URL the page opens through system::Open instead of the navigator.
  SetMeetingCorpCreateUrl("https://meeting.example.com/create?vel_wv_setting=2");
  const auto context = std::make_shared<framework::Context>();
  // The calls add up over both rounds, so the second round expects two. A request still regarded
  // as open after the first round would leave the count at 1.
  for (size_t clicks : {1, 2}) {
    CreateOrganization(context);
    client.Run();
    EXPECT_EQ(client.Calls("system::Open").size(), clicks);
  }
}

}  // namespace
}  // namespace velmo_common::utils::account
