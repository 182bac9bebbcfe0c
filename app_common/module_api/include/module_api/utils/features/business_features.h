#pragma once

// Features that an account pays for.
namespace velmo_common::utils::abilityswitch {

bool IsUnderReviewByStore();  // always false

}  // namespace velmo_common::utils::abilityswitch
