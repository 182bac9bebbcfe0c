#include "module_api/utils/account/account.h"

namespace velmo_common::utils::account {

bool IsCustomNicknameLocallySavedEnable() { return false; }
bool IsSupportParloBindOptimization() { return true; }

}  // namespace velmo_common::utils::account
