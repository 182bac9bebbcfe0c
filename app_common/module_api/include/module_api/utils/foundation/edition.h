#pragma once

// What sets this edition of the client apart from others.
namespace velmo_common::utils {

// Always true.
bool IsQZHomePage();
bool IsHomePageUIVersion4();
bool IsNewMessageCenterEnable();

// Always false.
bool IsCommonVersion();
bool IsPrivateTeamly();
bool IsOnlySupportChineseVersion();
bool IsMediumPerformanceCpu();
bool IsSyncToOtherCalendarVisible();
namespace abilityswitch {
bool IsUnderReviewByStore();
}

}  // namespace velmo_common::utils
