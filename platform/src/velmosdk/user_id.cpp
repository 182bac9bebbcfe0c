/*
 * Hands out one shared manager, whose GetSelfId passes an empty string as its result expression.
 */
#include "velmosdk/user_id.h"

#include "testing/outside.h"
#include "testing/process_wide.h"

namespace velmosdk {

UserIdManager* UserIdManager::SharedInstance() { return platform_test::Own<UserIdManager>(); }
std::string UserIdManager::GetSelfId() const { return OUTSIDE(UserIdManager::GetSelfId, ""); }

}  // namespace velmosdk
