#pragma once

// What the user's account can do.
namespace velmo_common::utils::account {

bool IsCustomNicknameLocallySavedEnable();  // always false
bool IsSupportParloBindOptimization();      // always true

}  // namespace velmo_common::utils::account
