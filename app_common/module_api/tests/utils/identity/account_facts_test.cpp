/*
 * Checks the facts derived from the pay plan, the authorization data, an identity record and the
 * profile plugin. Most tests set the client's answer and then call the getters, which pick up a
 * new answer on the next call without any refresh step. The tables pair raw numeric fields with
 * the expected verdicts, including inputs that must be rejected.
 */
#include "module_api/utils/identity/account_facts.h"

#include <gtest/gtest.h>

#include "build_settings.h"
#include "framework/models/account.h"
#include "framework/models/authorization.h"
#include "testing/client.h"
#include "velmosdk/plugins.h"

namespace velmo_common::utils::account {
namespace {

using platform_test::Map;

TEST(AccountFacts, PaidPlansCountOnlyWhileActive) {
  // A status of 1 is needed for both verdicts. Of the active types listed, 17 is paid and
  // professional, 2, 11 and 16 are merely paid, and 15 and 0 are neither.
  const struct {
    int pay_type, pay_status;
    bool is_paid, is_professional;
  } cases[] = {{17, 1, true, true},  {17, 2, false, false}, {2, 1, true, false}, {11, 1, true, false},
               {16, 1, true, false}, {15, 1, false, false}, {0, 1, false, false}};
  for (const auto& test : cases) {
    platform_test::Client client;
    client.Answer(models::account::kGetPayPlan,
                  VariantMap{{"pay_type", test.pay_type}, {"pay_status", test.pay_status}});
    EXPECT_EQ(GetAccountType(), test.pay_type);
    EXPECT_EQ(IsValidPaidAccount(), test.is_paid) << test.pay_type << " " << test.pay_status;
    EXPECT_EQ(IsAccountValidMemberShip(), test.is_professional) << test.pay_type << " " << test.pay_status;
  }
}

TEST(AccountFacts, PaidPlanIsReadEvenIfTheCallFails) {
  platform_test::Client client;
  // The handler fills in an active plan of type 17 and still reports failure. IsValidPaidAccount
  // goes by the plan, whereas IsAccountValidMemberShip also respects the failed call.
  client.Answer(models::account::kGetPayPlan, [](const Variant*, Variant* plan) {
    *plan = VariantMap{{"pay_type", 17}, {"pay_status", 1}};
    return false;
  });
  EXPECT_TRUE(IsValidPaidAccount());
  EXPECT_FALSE(IsAccountValidMemberShip());
}

TEST(AccountFacts, RecycleStateDependsOnThePolicy) {
  platform_test::Client client;
  EXPECT_FALSE(IsAccountInRecycleResState());
  for (int policy : {-1, 0, 1, 2}) {
    client.Answer(models::account::kGetPayPlan, VariantMap{{"recycle_policy", policy}});
    // Policies 0 and 1 mean that the account is not in this state. Other values do, including the
    // negative one, so a plain check for policy > 1 would fail at -1.
    EXPECT_EQ(IsAccountInRecycleResState(), policy < 0 || policy > 1) << policy;
  }
}

TEST(AccountFacts, DistinguishesUsersFromVisitors) {
  // State 2 is required in both cases; the type then decides, with 1 for a user and 2 for a
  // visitor. In state 1 the account is neither.
  const struct {
    int state, type;
    bool is_user, is_visitor;
  } cases[] = {{2, 1, true, false}, {2, 2, false, true}, {1, 1, false, false}, {1, 2, false, false}};
  for (const auto& test : cases) {
    platform_test::Client client;
    client.Answer(models::authorization::kQueryAuthData,
                  VariantMap{{"auth_state", test.state}, {"auth_type", test.type}});
    EXPECT_EQ(IsUserAuthorized(), test.is_user) << test.state << " " << test.type;
    EXPECT_EQ(IsUserVisitor(), test.is_visitor) << test.state << " " << test.type;
  }
}

TEST(AccountFacts, RecognizesKavrelAccountsByAppId) {
  platform_test::Client client;
  EXPECT_FALSE(IsKavrelAccount());
  for (const char* id : build_settings::kOwnAppIds) {
    client.Answer(models::authorization::kQueryAuthData, VariantMap{{"app_id", id}});
    EXPECT_TRUE(IsKavrelAccount()) << id;
    // One extra character makes the id foreign, so ids must be compared whole and not by prefix.
    client.Answer(models::authorization::kQueryAuthData, VariantMap{{"app_id", std::string(id) + "0"}});
    EXPECT_FALSE(IsKavrelAccount()) << id;
  }
}

TEST(AccountFacts, IdentityGettersIgnoreNonStringFields) {
  const Variant identity = Map(R"({"corp_name": 5, "corp_avatar_uri": "", "pay_tag_icon_url": "t",
                                   "nick_name": "n", "is_set_nick_name": true})");
  EXPECT_FALSE(HasValidString(identity, "corp_name"));
  EXPECT_FALSE(HasValidString(identity, "corp_avatar_uri"));
  EXPECT_TRUE(HasValidString(identity, "pay_tag_icon_url"));
  EXPECT_EQ(GetCorpName(identity), "");
  EXPECT_EQ(GetTagUrl(identity), "t");
  EXPECT_EQ(GetNickName(identity), "n");
  // A nickname counts only together with is_set_nick_name, which this identity lacks.
  EXPECT_EQ(GetNickName(VariantMap{{"nick_name", "n"}}), "") << "the user has not set the nickname";
}

TEST(AccountFacts, AvatarLookAtComesFromTheProfilePlugin) {
  platform_test::Client client;
  struct : velmosdk::plugin::ProfileServicePlugin {
    // This value needs more than 32 bits. Cut down to 32 it would become 0, the same as the result
    // without a plugin.
    int64_t GetAvatarLookAt() const override { return int64_t{1} << 40; }
  } profile;
  client.SetPlugin<velmosdk::plugin::ProfileServicePlugin>(&profile);
  EXPECT_EQ(GetAvatarLookAt(), int64_t{1} << 40);
  client.SetPlugin<velmosdk::plugin::ProfileServicePlugin>(nullptr);
  EXPECT_EQ(GetAvatarLookAt(), 0);
}

}  // namespace
}  // namespace velmo_common::utils::account
