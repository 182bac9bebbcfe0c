/*
 * Checks the pay page address chosen for an account's plan and the message chosen for a redeem
 * card error code.
 */
#include "module_api/utils/promotion/pay_page.h"

#include <gmock/gmock.h>

#include "framework/models/account.h"
#include "framework/models/pay_page.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/variant.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

TEST(PayPage, AsksForThePayTypeOfThePlan) {
  platform_test::Client client;
  EXPECT_EQ(GetPayPageUrl(), "");
  // Puts the requested pay type into the address, so the address shows the mapping: plan 0 asks
  // for type 1, plan 17 for 3 and plan 2 for 0. The address is used although the call returns
  // false.
  client.Answer(models::pay_page::kGetPayPage, [](const Variant* parameter, Variant* result) {
    result->Set("url", "pay/" + parameter->Get("pay_type").ToString());
    return false;
  });
  for (const auto& [plan, url] : {std::pair(0, "pay/1"), std::pair(17, "pay/3"), std::pair(2, "pay/0")}) {
    client.Answer(models::account::kGetPayPlan, VariantMap{{"pay_type", plan}});
    EXPECT_EQ(GetPayPageUrl(), url);
  }
  EXPECT_THAT(client.InitialResults(models::pay_page::kGetPayPage), testing::Each(Variant(VariantMap{})));
}

TEST(RedeemCard, MessageDependsOnTheWholeErrorCode) {
  platform_test::Client client;
  framework::Resource::InitInstance();
  client.texts = {{0xA754BF77_id, "a"}, {0x6CD83BDF_id, "b"}, {0xC7BD5D55_id, "-"}};
  std::string messages;
  // Codes 22203 to 22206 give a, b, a, a, and the codes on either side give the default text.
  for (int code = 22202; code <= 22207; ++code) messages += velmo::GetRedeemCardErrorMessage(code);
  EXPECT_EQ(messages, "-abaa-");
  // Cut to 32 bits, this code would become 22204 and give "b".
  EXPECT_EQ(velmo::GetRedeemCardErrorMessage((1ull << 32) + 22204), "-");
}

}  // namespace
}  // namespace velmo_common::utils
