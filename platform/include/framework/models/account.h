#pragma once

#include "framework/models/ids.h"

namespace models::account {

enum Call : int {
  kGetProfile = 12,         // -> {app_id, phone, area, user_type, nick_name, account_tag_type: string,
                            // is_bind_parlo: bool}
  kGetAccountType = 14,     // -> {account_type: int32}
  kGetPayPlan = 16,         // -> {pay_type, pay_status, recycle_policy, member_limit: int64, promotion_card_numbers:
                            // uint64}; null = no plan
  kIsPersonalAccount = 29,  // -> bool
  kGetPayGuide = 32,        // -> any, forwarded
  kCreateOrganizationOpened = 50,
};

enum Event : int {
  kCorpRealNameVerify = 29,  // as event kCorpRealNameVerify of authorization; priority
};

constexpr Id ModelOf(Call) { return kAccount; }
constexpr Id ModelOf(Event) { return kAccount; }

}  // namespace models::account
