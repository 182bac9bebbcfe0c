/*
 * Handles small steps around joining, leaving and restarting: a toast about join limits, a check
 * for the end of a leave, a query for the top page and a relaunch that leaves the meeting first.
 */
#include "module_api/utils/in_meeting/meeting_actions.h"

#include <map>

#include "framework/models/in_meeting.h"
#include "framework/models/page_scheme.h"
#include "framework/models/relaunch.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "module_api/utils/in_meeting/meeting_settings.h"
#include "module_api/utils/join/join.h"
#include "module_api/utils/system/reboot.h"

namespace velmo_common::utils {
namespace {

constexpr int kLeaveReason = 1;

// The toast for each join limit type. Other types do not affect joining from several devices.
const std::map<unsigned int, int> kLimitTexts = {{2, 0x662B4288_id}, {3, 0x347077C1_id}};

}  // namespace

void ShowJoinLimitAndMultiDeviceJoinToastIfNeeded(framework::UIViewModel* view_model,
                                                  const unsigned int& join_limit_type) {
  const auto text = kLimitTexts.find(join_limit_type);
  // The type is looked up first, so type 1 returns without asking for the multi-device state.
  // Types 2 and 3 show their text only if that state is about to change.
  if (text == kLimitTexts.end() || !meetingsettings::IsMultiDeviceJoinWillBeDisabledByLinkageSwitch()) return;
  ShowToastInstead(view_model, GetLocalizedString(text->second), kLongToastMs);
}

// The argument is ignored, as the answer depends on the room switch alone.
bool ShouldNotDisposeInMeetingViewOnLeaveComplete(const Variant*) { return join::IsRoomSwitching(); }

void QueryTopScheme(Variant* scheme) { CallModel(models::page_scheme::kGetTopPage, Variant::Null(), scheme); }

void Relaunch() {
  // Joining doesn't count as being in a meeting here, so a user who is still joining goes straight
  // to the reboot.
  if (inmeeting::IsInMeeting(/*include_joining=*/false)) {
    // Sent before the leave call, while the user is still in the meeting.
    CallModel(models::relaunch::kPrepareRelaunch, true);
    VELMO_LOG(Trace) << "leave meeting before reboot";
    CallModelWithMap(models::in_meeting::kLeaveMeeting, VariantMap{{"reason_code", kLeaveReason}, {"reason_msg", ""}});
  }
  system::Reboot();
}

}  // namespace velmo_common::utils
