#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Checks for new versions of the client and controls the upgrade windows. Main thread only.
namespace velmo_common::utils::package_upgrade {

// Asks the upgrade module to look for a new version. Both arguments are passed through and may be null. Returns false
// if the module is missing or refuses.
VELMO_EXPORT bool CheckUpgrade(const Variant* parameters, Variant* result);

// Returns whether one of the upgrade pages is open.
VELMO_EXPORT bool CheckHasAboutUpgradeWndExist();

// Shows or hides the window with the state of the upgrade. Subscribers of kRequestShowUpgradeWindow may prevent it from
// being shown. If they do and `need_show_when_interrupt_end` is true, it appears as soon as they allow it.
VELMO_EXPORT void ShowUpgradeCurrentStateWndIfNeeded(bool show, bool from_user_operation,
                                                     bool need_show_when_interrupt_end);

// Turns "1.2.3.4" into "1.2.3(4)". Leaves the text unchanged unless it consists of digits and exactly three dots.
VELMO_EXPORT void FormatOriginVersionToUiVersion(std::string& version);

// Saves all preferences and terminates the process with exit code 0.
VELMO_EXPORT void TerminateAppForUpgrade();

}  // namespace velmo_common::utils::package_upgrade
