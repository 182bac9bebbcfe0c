#pragma once

// The meeting shrunk into a small floating window. This client has it, in every meeting.
namespace velmo_common::utils::pip {

bool IsSupportPip();
bool IsAllowSwitchAllMeeting();

}  // namespace velmo_common::utils::pip
