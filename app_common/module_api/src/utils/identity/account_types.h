#pragma once

#include <cstdint>
#include <optional>

#include "framework/models/account.h"
#include "module_api/utils/foundation/model_call.h"

// The account model describes an account with two different numbers: its type and its pay plan.
namespace velmo_common::utils {

// The "account_type" of a personal account of the free version.
constexpr int kFreeAccountType = 0;

// Values of "pay_type". Despite its name, account::GetAccountType() returns one of these.
constexpr int kTrialPlan = 0;
constexpr int kProfessionalPlan = 17;

// Returns the "account_type" of the current account, or nothing if the call fails.
template <class T = int32_t>
std::optional<T> AskAccountType() {
  Variant account(VariantType::kMap);
  if (!CallModel(models::account::kGetAccountType, Variant::Null(), &account)) return std::nullopt;
  return static_cast<T>(account.GetInteger("account_type"));
}

}  // namespace velmo_common::utils
