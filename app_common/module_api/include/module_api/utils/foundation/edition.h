#pragma once

#include "module_api/export.h"

// Properties that are fixed for this edition of the client.
namespace velmo_common::utils {

// These always return true.
VELMO_EXPORT bool IsQZHomePage();
VELMO_EXPORT bool IsHomePageUIVersion4();
VELMO_EXPORT bool IsNewMessageCenterEnable();

// These always return false.
VELMO_EXPORT bool IsCommonVersion();
VELMO_EXPORT bool IsPrivateTeamly();
VELMO_EXPORT bool IsOnlySupportChineseVersion();
VELMO_EXPORT bool IsMediumPerformanceCpu();
VELMO_EXPORT bool IsSyncToOtherCalendarVisible();
namespace abilityswitch {
VELMO_EXPORT bool IsUnderReviewByStore();
}

}  // namespace velmo_common::utils
