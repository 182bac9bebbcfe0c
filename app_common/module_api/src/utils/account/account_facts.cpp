#include "module_api/utils/account/account_facts.h"

#include "framework/models/account.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils::account {
namespace {

constexpr int kEducation = 16;  // account_type

}  // namespace

bool IsEducateAccount() {
  return AskModel<Variant>(models::account::kGetAccountType).GetInt32("account_type") == kEducation;
}

}  // namespace velmo_common::utils::account
