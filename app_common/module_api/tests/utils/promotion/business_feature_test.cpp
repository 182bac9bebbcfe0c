/*
 * Checks which business features an account may see, and when the free trial switches for
 * cooperation and SI apply. Both tests set the account through model answers and then compare the
 * results with a fixed expectation.
 */
#include "module_api/utils/promotion/business_feature.h"

#include <gmock/gmock.h>

#include "framework/models/account.h"
#include "module_api/utils/foundation/variant.h"
#include "testing/client.h"
#include "velmosdk/environment.h"

namespace velmo_common::utils {
namespace {

using namespace business_feature;
using namespace abilityswitch;
using platform_test::Map;

TEST(BusinessFeature, VisibilityDependsOnTheAccountAndEdition) {
  platform_test::Client client;
  const struct {
    int plan;
    const char* tag;
    bool international, personal;
    // Lists the visible types as digits: "123" stands for types 1 to 3. Plan 0 without a tag in
    // the international edition shows just type 1, while plan 11 shows all three there and none
    // elsewhere.
    const char* visible_types;
  } cases[] = {{0, "free", false, true, "123"}, {0, "", true, true, "1"},       {11, "", true, false, "123"},
               {11, "free", false, false, ""},  {2, "free", false, false, ""},  {16, "free", false, false, ""},
               {15, "", false, false, ""},      {18, "paid", false, false, ""}, {-1, "", false, true, ""}};
  for (const auto& row : cases) {
    client.Answer(models::account::kGetPayPlan, VariantMap{{"pay_type", row.plan}});
    client.Answer(models::account::kGetProfile, VariantMap{{"account_tag_type", row.tag}});
    client.Answer(models::account::kIsPersonalAccount, row.personal);
    client.Answer(&velmosdk::utils::version_util::IsPiloraVersion, row.international);
    std::string visible;
    // Types 0 and 4 lie just outside the visible range and must stay hidden in every row.
    for (int type = 0; type <= 4; ++type) {
      if (IsFeatureVisible(FeatureType{type}, true)) visible += std::to_string(type);
      // The label does not follow visibility: in the last row no feature is visible, yet type 1
      // has its label because the account is personal.
      EXPECT_EQ(IsVipLabelVisible(FeatureType{type}, true), type == 1 && row.personal);
    }
    EXPECT_EQ(visible, row.visible_types) << row.plan << " " << row.tag;
  }
}

TEST(LimitFree, FollowsTheLastValidSwitchesForFreeAccounts) {
  platform_test::Client client;
  const auto enabled = [] {
    return std::pair(IsCooperationLimitFreeActivityEnabled(), IsSiLimitFreeActivityEnabled());
  };
  client.Answer(models::account::kGetAccountType, VariantMap{{"account_type", 2}});
  EXPECT_EQ(enabled(), std::pair(false, false));
  // Account type 0 has both activities on before any switches arrive; type 2 has them off.
  client.Answer(models::account::kGetAccountType, VariantMap{{"account_type", 0}});
  EXPECT_EQ(enabled(), std::pair(true, true));
  EnableAbilityLimitFree(Map(R"({"vote_switch": false, "cooperation_switch": false, "si_switch": true})").ToJson());
  EXPECT_EQ(enabled(), std::pair(false, true));
  // One switch of the wrong type, here the number 1, rejects the whole set. The valid values
  // beside it are ignored too, so the earlier pair (false, true) remains and one level 3 entry is
  // logged.
  EnableAbilityLimitFree(Map(R"({"vote_switch": 1, "cooperation_switch": true, "si_switch": false})").ToJson());
  EXPECT_EQ(enabled(), std::pair(false, true));
  EXPECT_THAT(client.TakeLog(3), testing::ElementsAre(testing::StartsWith("value error :{")));
}

}  // namespace
}  // namespace velmo_common::utils
