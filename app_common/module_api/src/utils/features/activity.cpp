/*
 * Builds the address for editing an activity and answers which activity features are available.
 */
#include "module_api/utils/features/activity.h"

#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/web/web_urls.h"

namespace velmo_common::utils::activity {

std::string GetActivityEditUrl(const std::string& path) {
  // Nothing is inserted between host and path, so any separating slash must come from them.
  return web::ReviseWebUrl("https://" + web::GetWebHost() + path);
}

bool IsMeetingListSupportActivityTag() {
  return GetUIControlConfigBool("activity", "is_meeting_list_support_activity_tag", true);
}

bool IsCurrentMeetingLiveToActivityAvailable() { return false; }

}  // namespace velmo_common::utils::activity
