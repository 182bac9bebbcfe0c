#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/in_meeting/layout/window_type.h"

// Reads the ordered user lists behind the meeting's video area. Main thread only.
namespace velmo_common::utils::inmeeting {

// These return an array of user records, or null if it is unavailable. The video model owns the array, and the pointer
// is only valid until the model next changes its lists. Do not keep it beyond the current task.
VELMO_EXPORT const Variant* GetUserListPtrInMeeting();
VELMO_EXPORT const Variant* GetVisibleUserListPtrInMeeting();
VELMO_EXPORT const Variant* GetFirstPageUserListPtrInMeeting();
VELMO_EXPORT const Variant* GetNeedHideUserListPtrInMeeting();

// Like GetUserListPtrInMeeting(), but before users are ordered and hidden.
VELMO_EXPORT const Variant* GetRawUserListPtrInMeeting();

// Returns one user record, or null, with the same lifetime as the lists. `parameter` is passed to the video model.
VELMO_EXPORT const Variant* GetHighestPriorityUserPtrInMeeting(Variant* parameter);

VELMO_EXPORT unsigned int GetUserListCountInMeeting();
VELMO_EXPORT unsigned int GetNeedHideUserCountInMeeting();

// Returns the number of users whose video is on.
VELMO_EXPORT unsigned int GetVideoUserCount();

VELMO_EXPORT bool IsUserVisibleInMeeting(const Variant& user);
VELMO_EXPORT bool GetHideSelfSwitchVisible();
VELMO_EXPORT velmo::InMeetingWindow::LayoutUserListRuleType GetLayoutUserListRuleType();

// Returns the number of tiles on the first page of `grid`, a map with "rows" and "columns". Both may be fractions. A
// partly visible row or column counts if at least 80% of it is visible; the server can change this threshold.
VELMO_EXPORT unsigned int GetFirstPageSize(const Variant& grid);

// Adds the "user_id", "app_id", "app_uid", "unique_id" and "instance_id" of the user who is sharing a web page to
// `user`, which must already be a map, not null. Leaves it unchanged if nobody is.
VELMO_EXPORT void GetWebSharingUserInfo(Variant& user);

}  // namespace velmo_common::utils::inmeeting
