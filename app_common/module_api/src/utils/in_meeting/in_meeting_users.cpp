/*
 * Tells whether users without video, or the local user, are to be hidden, taking the model call's
 * return value as the answer.
 */
#include "module_api/utils/in_meeting/in_meeting_users.h"

#include "framework/models/hide_switches.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils::inmeeting {

bool NeedHideNoVideoMeetingUser() { return CallModel(models::hide_switches::kHidesUsersWithoutVideo); }
bool NeedHideSelf() { return CallModel(models::hide_switches::kHidesSelf); }

}  // namespace velmo_common::utils::inmeeting
