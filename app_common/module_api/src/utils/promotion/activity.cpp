#include "module_api/utils/promotion/activity.h"

#include "module_api/utils/foundation/server_switch.h"

namespace velmo_common::utils::activity {

bool IsMeetingListSupportActivityTag() {
  return GetUIControlConfigBool("activity", "is_meeting_list_support_activity_tag", true);
}

bool IsCurrentMeetingLiveToActivityAvailable() { return false; }

}  // namespace velmo_common::utils::activity
