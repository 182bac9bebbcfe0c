/*
 * Checks which title and text describe meetings limited to internal users. The account type
 * selects between the default wording, a school wording and the organization's own texts, and the
 * fake client supplies all three sources.
 */
#include "module_api/utils/meeting/organization_texts.h"

#include <gtest/gtest.h>

#include "framework/models/account.h"
#include "framework/models/application.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/variant.h"
#include "testing/client.h"

namespace velmo {
namespace {

TEST(OrganizationTexts, OverrideTheDefaultsForEligibleAccounts) {
  platform_test::Client client;
  framework::Resource::InitInstance();
  client.texts = {{0xDC98647E_id, "title"}, {0x65DBF881_id, "text"}, {0x9DE7AC0B_id, "school"}};
  client.Answer(models::application::kGetOrganizationTexts,
                VariantMap{{"scheduleMeetingEnterpriseInternalTitle", "ours"}});
  // Types 11 and 18 may use the organization's title, type 16 gets the school one and type 0 the
  // default.
  const std::pair<int, const char*> kAccounts[] = {{0, "title"}, {11, "ours"}, {18, "ours"}, {16, "school"}};
  for (const auto& [type, title] : kAccounts) {
    client.Answer(models::account::kGetAccountType, VariantMap{{"account_type", type}});
    EXPECT_EQ(GetMembershipInternalUserOnlyTitle(), title) << type;
  }
  client.Answer(models::account::kGetAccountType, VariantMap{{"account_type", 11}});
  // The organization supplied only a title, so the text falls back to the default even for an
  // eligible account.
  EXPECT_EQ(GetMembershipInternalUserOnlyText(), "text");
}

}  // namespace
}  // namespace velmo
