#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// The nickname that the user has chosen for meetings. Main thread only.
namespace velmo_common::utils::account {

// Stores the server's nickname in the user's settings, even if it is empty.
VELMO_EXPORT void UpdateLocalCustomNicknameFromServer(std::string nickname);

// Only writes a log line, because this edition does not save a nickname that was changed in a meeting.
VELMO_EXPORT void UpdateLocalCustomNicknameIfNeed(const Variant* params, bool is_self);

}  // namespace velmo_common::utils::account
