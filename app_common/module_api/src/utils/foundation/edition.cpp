/*
 * Fixes the properties of this edition as constants. Callers can branch on them at any time, even
 * during startup, because no setting or service is read.
 */
#include "module_api/utils/foundation/edition.h"

namespace velmo_common::utils {

bool IsQZHomePage() { return true; }
bool IsHomePageUIVersion4() { return true; }
bool IsNewMessageCenterEnable() { return true; }

bool IsCommonVersion() { return false; }
bool IsPrivateTeamly() { return false; }
bool IsOnlySupportChineseVersion() { return false; }
bool IsMediumPerformanceCpu() { return false; }
bool IsSyncToOtherCalendarVisible() { return false; }
bool abilityswitch::IsUnderReviewByStore() { return false; }

}  // namespace velmo_common::utils
