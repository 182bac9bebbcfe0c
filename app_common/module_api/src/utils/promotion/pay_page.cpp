#include "module_api/utils/promotion/pay_page.h"

#include <utility>

#include "framework/models/pay_page.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/identity/account_facts.h"
#include "utils/identity/account_types.h"

namespace velmo_common::utils {
namespace {

enum PayType { kPayTypeDefault = 0, kPayTypeTrial = 1, kPayTypeProfessional = 3 };

PayType GetPayType() {
  const int plan = account::GetAccountType();
  if (plan == kTrialPlan) return kPayTypeTrial;
  return plan == kProfessionalPlan ? kPayTypeProfessional : kPayTypeDefault;
}

}  // namespace

std::string GetPayPageUrl() {
  const int pay_type = GetPayType();
  VELMO_LOG(Trace) << "pay_type : " << pay_type;
  return ReadModelMap(models::pay_page::kGetPayPage, VariantMap{{"pay_type", pay_type}}).GetString("url");
}

}  // namespace velmo_common::utils

namespace velmo {
namespace {

constexpr int kRedeemFailed = 0xC7BD5D55_id;  // The message for all other codes.
constexpr std::pair<unsigned, int> kRedeemMessageByCode[] = {
    {22203, 0xA754BF77_id}, {22204, 0x6CD83BDF_id}, {22205, 0xA754BF77_id}, {22206, 0xA754BF77_id}};

}  // namespace

std::string GetRedeemCardErrorMessage(unsigned long long error_code) {
  int text_id = kRedeemFailed;
  for (const auto& [code, message] : kRedeemMessageByCode) {
    if (code == error_code) text_id = message;
  }
  return velmo_common::utils::GetLocalizedString(text_id);
}

}  // namespace velmo
