/*
 * Answers whether meeting preview is available and whether the role stored in a meeting item is
 * that of a webinar panelist.
 */
#include "module_api/utils/meeting/meeting_preview.h"

#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/members/webinar.h"

namespace velmo_common::utils {

bool IsMeetingPreviewEnable() { return GetUIControlConfigBool("meeting-ability", "meeting_preview_visible", false); }
// Ignores both arguments, so the configuration read by IsMeetingPreviewEnable has no effect on
// this answer.
bool IsShowMeetingPreview(bool, const Variant&) { return false; }

bool IsWebinarPanelist(const Variant& meeting_item) {
  const bool is_webinar = webinar::IsMeetingWebinar(&meeting_item);
  VELMO_LOG(Trace) << "IsWebinarPanelist, isWebinar:" << is_webinar;
  // The role is looked at only for webinars; in any other meeting the answer is false whatever
  // "role_type" holds.
  if (!is_webinar) return false;
  const auto role = static_cast<velmosdk::RoleType>(meeting_item.GetInt32("role_type"));
  const bool is_panelist = webinar::IsWebinarPanelist(role);
  VELMO_LOG(Trace) << "IsWebinarPanelist, isPanelist:" << is_panelist;
  return is_panelist;
}

}  // namespace velmo_common::utils
