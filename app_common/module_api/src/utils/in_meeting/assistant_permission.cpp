/*
 * Sends an analytics event together with the user's role in the meeting. The role is worked out
 * anew for each event from the current meeting item and the member state, then joined by up to two
 * values from the caller. Outside a meeting, nothing is sent.
 */
#include "module_api/utils/in_meeting/assistant_permission.h"

#include <map>
#include <utility>

#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/identity/local_account.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "module_api/utils/meeting/current_meeting.h"
#include "module_api/utils/meeting/meeting_role.h"
#include "module_api/utils/members/member_state.h"

namespace velmo_common::utils::permission {
namespace {

constexpr char kCreator[] = "1";
constexpr char kParticipant[] = "2";
constexpr char kAppointedHost[] = "3";
constexpr char kHost[] = "4";

// Returns null for a co-host, whose role is not reported.
const char* GetRoleType() {
  const Variant meeting = GetCurrentMeetingItem();
  // The order sets the priority: a creator who is also the host is reported as "1", not "4".
  if (IsMeetingCreator(&meeting)) return kCreator;
  if (IsMeetingAppointedHost(&meeting, GetSelfAppUid(), GetSelfAppId())) return kAppointedHost;
  if (member::IsSelfHost()) return kHost;
  return member::IsSelfHostOrCoHost() ? nullptr : kParticipant;
}

}  // namespace

void ApplyAssistantPermissionDataReport(std::string event, const Variant* data) {
  if (!inmeeting::IsInMeeting(/*include_joining=*/false)) return;
  std::map<std::string, std::string> properties;
  if (const char* role = GetRoleType()) properties["aihelper_role_type"] = role;
  for (const char* key : {"operation_button", "aihelper_apply_number"}) {
    // `data` may be null. A missing key is left out instead of being reported as an empty value.
    if (data && data->Has(key)) properties[key] = data->GetString(key);
  }
  analytics::LogEventWithProperties(event, std::move(properties));
}

}  // namespace velmo_common::utils::permission
