/*
 * Answers queries about the home page with constants, so the results cannot change at run time.
 */
#include "module_api/utils/features/home_page.h"

namespace velmo_common::utils {

bool IsQZHomePage() { return true; }
bool IsHomePageUIVersion4() { return true; }
bool IsNewMessageCenterEnable() { return true; }

bool IsSyncToOtherCalendarVisible() { return false; }

}  // namespace velmo_common::utils
