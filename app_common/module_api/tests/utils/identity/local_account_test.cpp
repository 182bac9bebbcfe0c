/*
 * Checks the questions asked about the logged-in account: its ids, whether it is a corporate user,
 * and what its type and pay plan imply. Each test feeds answers to the client and reads the result
 * straight away. Many cases vary one field at a time, so that a failure points to a single
 * condition.
 */
#include "module_api/utils/identity/local_account.h"

#include <gtest/gtest.h>

#include "framework/models/account.h"
#include "framework/models/authorization.h"
#include "module_api/utils/foundation/variant.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

using models::authorization::kQueryAuthData;

TEST(LocalAccount, LeavesTheArgumentsUnchangedIfNobodyIsLoggedIn) {
  platform_test::Client client;
  std::string app_id = "old a", app_uid = "old u";
  // Without authorization data the call returns true and writes to neither argument, so callers
  // keep whatever they passed in.
  EXPECT_TRUE(GetPersonalAppIdAndAppUid(app_id, app_uid));
  EXPECT_EQ(app_id + app_uid, "old aold u");
  // Now there is data but no app_id. Both arguments are overwritten, which leaves app_id empty and
  // app_uid as "u".
  client.Answer(kQueryAuthData, VariantMap{{"app_uid", "u"}});
  EXPECT_FALSE(GetPersonalAppIdAndAppUid(app_id, app_uid));
  EXPECT_EQ(app_id + app_uid, "u");
  EXPECT_TRUE(IsSelf("u", ""));
  EXPECT_FALSE(IsSelf("u", "a"));
}

TEST(LocalAccount, CorpUserRequiresAnAuthorizedNonPersonalAccount) {
  platform_test::Client client;
  const VariantMap self{{"auth_state", 2}, {"auth_type", 1}, {"app_id", "a"}, {"app_uid", "u"}};
  // Changes one field of an otherwise complete corporate user and asks again. Setting auth_state
  // to 2 changes nothing and serves as the baseline.
  const auto is_corp_user = [&](const char* field, Variant value) {
    Variant changed = self;
    changed.Set(field, std::move(value));
    client.Answer(kQueryAuthData, changed);
    return IsCorpUser();
  };
  EXPECT_FALSE(IsCorpUser());
  EXPECT_TRUE(is_corp_user("auth_state", 2));
  EXPECT_FALSE(is_corp_user("auth_state", 1));
  EXPECT_FALSE(is_corp_user("auth_type", 2));
  EXPECT_FALSE(is_corp_user("app_uid", ""));
  client.Answer(models::account::kIsPersonalAccount, true);
  EXPECT_FALSE(is_corp_user("auth_state", 2));
}

TEST(LocalAccount, PersonalAccountIsRecognizedEvenIfTheCallFails) {
  platform_test::Client client;
  EXPECT_FALSE(IsAccountPersonal());
  // The handler sets the result and then reports failure; the result must count all the same.
  client.Answer(models::account::kIsPersonalAccount, [](const Variant*, Variant* result) {
    *result = true;
    return false;
  });
  EXPECT_TRUE(IsAccountPersonal());
}

TEST(LocalAccount, MembershipAndWatermarkDependOnTheAccountType) {
  platform_test::Client client;
  client.SetSwitch("default", "force_watermark_visible", true);
  EXPECT_FALSE(IsMeetingEnterpriseMember() || IsPersonalFreeNeedPay() || IsWaterMarkVisible());  // The type is unknown.

  const auto set_type = [&](int type) {
    client.Answer(models::account::kGetAccountType, VariantMap{{"account_type", type}});
  };
  set_type(3);
  // Type 3 shows the watermark only because the switch forces it, as the list below without the
  // switch leaves 3 out. The switch has no effect while the type is unknown.
  EXPECT_TRUE(IsWaterMarkVisible());
  client.SetSwitch("default", "force_watermark_visible", false);
  std::string members, watermarked;
  for (int type = 0; type < 20; ++type) {
    set_type(type);
    if (IsMeetingEnterpriseMember()) members += std::to_string(type) + " ";
    if (IsWaterMarkVisible()) watermarked += std::to_string(type) + " ";
  }
  // The two sets overlap without being equal: 2, 15 and 18 are in both, 11 and 16 are members
  // without a watermark, and 1 has a watermark without being a member.
  EXPECT_EQ(members, "2 11 15 16 18 ");
  EXPECT_EQ(watermarked, "1 2 15 18 ");
}

TEST(LocalAccount, FreeTrialAndLapsedAccountsNeedToPay) {
  platform_test::Client client;
  client.Answer(models::account::kGetAccountType, VariantMap{{"account_type", 1}});
  EXPECT_FALSE(IsPersonalFreeNeedPay());
  // These plans apply to account type 1. Type 0 must pay while its status is 1, and type 17 once
  // its status is 2. A lapsed type 2 need not pay, nor does a plan that lacks its status.
  const std::tuple<VariantMap, bool> kPlans[] = {
      {{{"pay_type", 0}, {"pay_status", 1}}, true},
      {{{"pay_type", 17}, {"pay_status", 2}}, true},
      {{{"pay_type", 17}, {"pay_status", 1}}, false},
      {{{"pay_type", 2}, {"pay_status", 2}}, false},
      {{{"pay_type", 0}}, false},
  };
  for (const auto& [plan, must_pay] : kPlans) {
    client.Answer(models::account::kGetPayPlan, plan);
    EXPECT_EQ(IsPersonalFreeNeedPay(), must_pay) << Variant(plan).ToString();
  }
  // The last plan, which has no status, is still in place and required no payment for account type
  // 1. Account type 0 must pay regardless.
  client.Answer(models::account::kGetAccountType, VariantMap{{"account_type", 0}});
  EXPECT_TRUE(IsPersonalFreeNeedPay());
}

TEST(EnterpriseMember, ReadsAll64BitsOfTheAccountType) {
  platform_test::Client client;
  // The low 32 bits of this number are 2, which is a member type, so reading the field as a 32-bit
  // integer would wrongly report a member.
  client.Answer(models::account::kGetAccountType, VariantMap{{"account_type", (int64_t{1} << 32) + 2}});
  EXPECT_FALSE(IsMeetingEnterpriseMember());
}

}  // namespace
}  // namespace velmo_common::utils
