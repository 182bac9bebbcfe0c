/*
 * Answers the store review query with a constant, without reading any configuration.
 */
#include "module_api/utils/features/business_features.h"

namespace velmo_common::utils::abilityswitch {

bool IsUnderReviewByStore() { return false; }

}  // namespace velmo_common::utils::abilityswitch
