#pragma once

#include <string>

#include "module_api/export.h"

// Buying a plan and redeeming cards. Main thread only.

namespace velmo_common::utils {

// Returns the URL of the page where the current account buys a plan, or an empty string if it is unknown.
VELMO_EXPORT std::string GetPayPageUrl();

}  // namespace velmo_common::utils

namespace velmo {

// Returns the localized message for a failed redemption. Unknown codes get a generic message.
VELMO_EXPORT std::string GetRedeemCardErrorMessage(unsigned long long error_code);

}  // namespace velmo
