#pragma once

// The participants as the in-meeting window shows them. Main looper.
namespace velmo_common::utils::inmeeting {

bool NeedHideNoVideoMeetingUser();  // users without video are hidden
bool NeedHideSelf();

}  // namespace velmo_common::utils::inmeeting
