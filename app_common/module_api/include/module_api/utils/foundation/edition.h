#pragma once

// What sets this edition of the client apart from others. None of it applies to this one.
namespace velmo_common::utils {

bool IsCommonVersion();
bool IsPrivateTeamly();
bool IsOnlySupportChineseVersion();
bool IsMediumPerformanceCpu();

}  // namespace velmo_common::utils
