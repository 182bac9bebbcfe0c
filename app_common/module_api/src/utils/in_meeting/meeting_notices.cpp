/*
 * Reports how a user answers the prompt to stop the AI assistant, passes view lifecycle changes on
 * to a model and shows a toast when the join limit changes. The three functions share no state.
 * The role in the report is worked out anew for each event.
 */
#include "module_api/utils/in_meeting/meeting_notices.h"

#include <string>

#include "framework/models/view_model_lifecycle.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/identity/local_account.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "module_api/utils/in_meeting/meeting_settings.h"
#include "module_api/utils/meeting/current_meeting.h"
#include "module_api/utils/meeting/meeting_role.h"

namespace velmo_common::utils::inmeeting {
namespace {

// These numbers go into the analytics event as text, so changing one changes what the reported
// data means.
enum ReportedRole { kCreator = 1, kOther = 2, kAppointedHost = 3 };

constexpr int kNoJoinLimitText = 0xA4909E89_id;
constexpr struct { int type, text; } kJoinLimits[] = {{2, 0x9BA65FC5_id}, {3, 0x4995E190_id}};

ReportedRole GetReportedRole() {
  // A user who is still joining is reported as kOther, whatever the role in the meeting will be.
  if (!IsInMeeting(/*include_joining=*/false)) return kOther;
  const Variant meeting = GetCurrentMeetingItem();
  // Checked before the appointed host, so a creator who is also the appointed host is reported as
  // kCreator.
  if (IsMeetingCreator(&meeting)) return kCreator;
  return IsMeetingAppointedHost(&meeting, GetSelfAppUid(), GetSelfAppId()) ? kAppointedHost : kOther;
}

}  // namespace

void ReportAiAssistantStopEventLog(bool cancelled) {
  analytics::LogEventWithProperties(
      cancelled ? "e#meeting#ai_helper_stop_cancel#click" : "e#meeting#ai_helper_stop_confirm#click",
      {{"aihelper_role_type", std::to_string(GetReportedRole())},
       {"creator_aihelper_list", GetUIControlConfigBool("meeting", "aihelper_open_switch", false) ? "1" : "0"}});
}

void SetCurrentVmLifecycleState(int vm_type, framework::ViewLifecycle state) {
  namespace lifecycle = models::view_model_lifecycle;
  using framework::ViewLifecycle;
  switch (state) {
    case ViewLifecycle::kInitial:
    case ViewLifecycle::kStarted:
      CallModel(lifecycle::kLifecycleChanged, VariantMap{{"vm_type", vm_type}});
      break;
    case ViewLifecycle::kBackground:
    case ViewLifecycle::kHidden:
    case ViewLifecycle::kForeground:
      // A hidden view counts as being in the background: kBackground and kHidden send true, and
      // kForeground sends false.
      CallModel(lifecycle::kBackgroundChanged,
                VariantMap{{"vm_type", vm_type}, {"vm_in_back", state != ViewLifecycle::kForeground}});
      break;
    // Closing sends nothing to the model.
    case ViewLifecycle::kClosing:
      break;
  }
}

void ShowJoinLimitTypeChangeToast(framework::UIViewModel* view_model, int type) {
  int text = kNoJoinLimitText;
  for (const auto& limit : kJoinLimits) {
    if (limit.type != type) continue;
    // Under this same condition ShowJoinLimitAndMultiDeviceJoinToastIfNeeded() shows its own toast
    // for types 2 and 3, so staying silent here avoids two toasts for one change.
    if (meetingsettings::IsMultiDeviceJoinWillBeDisabledByLinkageSwitch()) return;
    text = limit.text;
  }
  ShowToast(view_model, GetLocalizedString(text));
}

}  // namespace velmo_common::utils::inmeeting
