#pragma once

#include "base/json.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/edition.h"

// Decides which paid features and free promotions the current account is offered. Main thread only.

namespace velmo_common::utils::business_feature {

// Features of any other type are never visible.
enum FeatureType : int {
  kFeatureTypeVip = 1,  // Carries the VIP label for personal accounts.
  // These two are hidden from personal accounts in the international edition.
  kFeatureTypeRegionalA = 2,
  kFeatureTypeRegionalB = 3,
};

// `check_review` has no effect in this edition. IsFeatureVisible() returns false for free enterprise accounts and while
// the account type is unknown.
VELMO_EXPORT bool IsFeatureVisible(FeatureType type, bool check_review);
VELMO_EXPORT bool IsVipLabelVisible(FeatureType type, bool check_review);

}  // namespace velmo_common::utils::business_feature

namespace velmo_common::utils::abilityswitch {

// Turns the free-for-a-limited-time ("limit-free") promotions on or off for the rest of the process. Both start
// enabled. `value` is ignored unless "vote_switch", "cooperation_switch" and "si_switch" are all booleans.
VELMO_EXPORT void EnableAbilityLimitFree(const base::json::JsonValue& value);

// These return false unless the account has the free version. An unknown account type counts as free. "Si" is
// simultaneous interpretation.
VELMO_EXPORT bool IsCooperationLimitFreeActivityEnabled();
VELMO_EXPORT bool IsSiLimitFreeActivityEnabled();

}  // namespace velmo_common::utils::abilityswitch
