/*
 * Tells what role the local user or another user has in a webinar, whether the webinar is in
 * preparation, and which codes to report to analytics. Role numbers come from the "role_type" of a
 * user record, which the local user's functions fetch anew on each call. Host and co-host,
 * ordinary panelists (4 to 6) and attendees are the groups that matter. The three functions that
 * compute report codes number these groups differently, so their results must not be mixed.
 */
#include "module_api/utils/members/webinar.h"

#include "framework/models/in_meeting.h"
#include "framework/models/webinar_preparation.h"
#include "framework/models/webinar_warm_up.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/members/member_lookup.h"
#include "velmosdk/services.h"

namespace velmo_common::utils::webinar {
namespace {

constexpr unsigned int kPreparationAhead = 1, kPreparing = 2;  // Values of a meeting item's "preparation_state".
constexpr int kUnknownRole = -1;
constexpr int kFirstPanelist = 4, kLastPanelist = 6;  // Roles of panelists who are neither host nor co-host.
constexpr int kPhoneUser = 2;                         // A value of "user_type".

bool IsOrdinaryPanelist(int role) { return role >= kFirstPanelist && role <= kLastPanelist; }

int LogUnknownRole() {
  VELMO_LOG(Error) << "role type error";
  return kUnknownRole;
}

Variant Self() {
  Variant self;
  member::GetSelfInfo(&self);
  return self;
}

// Calls a model that some clients lack. Returns T() if it is missing.
template <class T, class Function>
T AskRoomModel(Function function) {
  if (framework::module::GetAppModuleModel(ModelOf(function))) return AskModel<T>(function);
  VELMO_LOG(Trace) << "no room model, just return";
  return T();
}

unsigned int PreparationState(const Variant* meeting_item) {
  // Anything but a webinar counts as state 0, which neither preparation test accepts.
  return IsMeetingWebinar(meeting_item) ? meeting_item->GetUint32("preparation_state") : 0;
}

}  // namespace

// ---- The meeting ----

bool IsMeetingWebinarPreparationMode(const Variant* meeting_item) {
  const unsigned int state = PreparationState(meeting_item);
  return state == kPreparationAhead || state == kPreparing;
}

bool IsWebinarMeetingStatePreparating(const Variant* meeting_item) {
  return PreparationState(meeting_item) == kPreparing;
}

bool IsCurrentWebinarPreparationMode() {
  return AskRoomModel<Variant>(models::webinar_preparation::kGetPreparationState).GetBoolean("is_preparation_state");
}

bool HasWebinarPreparationMode() { return AskRoomModel<bool>(models::webinar_preparation::kHasPreparationMode); }
bool HasWebinarWarmUpMode() { return AskRoomModel<bool>(models::webinar_warm_up::kHasWarmUpMode); }

// ---- The local user ----

int SelfRoleType() {
  const Variant self = Self();
  // Tested first so that a missing role is logged and becomes -1, not a number that might be taken
  // for a role.
  if (self.Has("role_type")) return self.GetInt32("role_type");
  VELMO_LOG(Error) << "no has role_type";
  return kUnknownRole;
}

bool SelfIsAttendee() { return SelfRoleType() == velmosdk::kRoleTypeAttendee; }
// Covers roles 4 to 6 only. IsWebinarPanelist also accepts hosts and co-hosts.
bool SelfIsPanelist() { return IsOrdinaryPanelist(SelfRoleType()); }
bool SelfIsHost() { return Self().GetBoolean("host"); }
bool SelfIsCoHost() { return Self().GetBoolean("co_host"); }
// A record without the flag counts as allowed to speak, so such an attendee is not hidden.
bool SelfIsNotAllowSpeakAttendee() { return SelfIsAttendee() && !Self().GetBoolean("is_allow_speak", true); }
bool SelfShouldHideInWebinar() { return IsMeetingWebinar() && SelfIsNotAllowSpeakAttendee(); }

// ---- Other users ----

bool IsWebinarPanelist(velmosdk::RoleType role) {
  return role == velmosdk::kRoleTypeHost || role == velmosdk::kRoleTypeCoHost || IsOrdinaryPanelist(role);
}

bool IsAttendeeUser(const Variant& user) { return user.GetBoolean("is_attendee"); }

bool UserIsAttendee(const std::string& user_id) {
  const Variant& user = member::GetUserInfo(member::GetMembersModel(), user_id);
  if (!user.IsMap()) VELMO_LOG(Warning) << "user not found, id:" << user_id;
  return IsAttendeeUser(user);
}

bool RemoveUser(const std::string& user_id, bool flag) {
  auto* service = velmosdk::utils::service::GetMeetingService();
  // False covers both a missing service and a result other than 0.
  return service && service->RemoveUser(user_id, flag) == 0;
}

bool RenameUser(const std::string& user_id, const std::string& name) {
  auto* service = velmosdk::utils::service::GetMeetingService();
  return service && service->RenameUser(user_id, name, /*flag=*/0) == 0;
}

// ---- UI entry points ----

bool IsEnableWebinarPstn() { return GetUIControlConfigBool("meeting-ability", "webinar_pstn_entry_switch", false); }

bool ShowQuestionAnswerEntry() {
  const Variant meeting = AskModel<Variant>(models::in_meeting::kGetCurrentMeeting);
  return meeting.Get("meeting_item").GetBoolean("show_qa_entry");
}

// Only a state of exactly 1 opens the entrance.
bool IsAllowAddMemberManagerEntrance() { return GetInMeetingAbilityState("member_manager_entrance", 0) == 1; }

// ---- Analytics. The numbers are the role codes that the reports use. ----

int GetAnalyticeRoleType() {
  const int role = SelfRoleType();
  // Ordinary panelists are taken out first, because IsWebinarPanelist accepts them too; what it
  // still matches is a host or co-host. Role 5 gives 1 here.
  if (IsOrdinaryPanelist(role)) return 1;
  if (IsWebinarPanelist(static_cast<velmosdk::RoleType>(role))) return 0;
  return role == velmosdk::kRoleTypeAttendee ? 2 : LogUnknownRole();
}

// Uses finer codes than GetAnalyticeRoleType and sets phone users apart. Role 5 gives 2, or 5 by
// phone; an attendee gives 3, or 4 by phone, and 6 or 7 once allowed to speak. An unknown role is
// logged and gives -1.
int GetAnalyticeRoleTypeFromUserInfo(const Variant& user) {
  const int role = user.GetInt32("role_type", kUnknownRole);
  const bool by_phone = user.GetInt32("user_type") == kPhoneUser;
  if (role == velmosdk::kRoleTypeHost) return 0;
  if (role == velmosdk::kRoleTypeCoHost) return 1;
  if (IsOrdinaryPanelist(role)) return by_phone ? 5 : 2;
  if (role != velmosdk::kRoleTypeAttendee) return LogUnknownRole();
  if (user.GetBoolean("is_allow_speak")) return by_phone ? 7 : 6;
  return by_phone ? 4 : 3;
}

int GetReportWebinarRole(const Variant* user) {
  const int role = user ? user->GetInt32("role_type") : 0;
  // Must precede the panelist test, which would turn role 6 into 2. A null user is treated as role
  // 0.
  if (role == kLastPanelist) return 3;
  return IsWebinarPanelist(static_cast<velmosdk::RoleType>(role)) ? 2 : 1;
}

// Returns true only if the click was passed to analytics. The model, the current meeting and its
// preparation state are checked in turn, and the first that fails ends the call.
bool WebinarPreparationReport(WebinarReportType type) {
  if (!framework::module::GetAppModuleModel(models::kInMeeting)) {
    VELMO_LOG(Trace) << "no room model, just return";
    return false;
  }
  Variant meeting;
  if (!CallModel(models::in_meeting::kGetCurrentMeeting, Variant::Null(), &meeting)) {
    VELMO_LOG(Trace) << "no meeting info";
    return false;
  }
  if (!IsMeetingWebinarPreparationMode(&meeting.Get("meeting_item"))) {
    VELMO_LOG(Trace) << "not webinar preparation mode, just return";
    return false;
  }
  analytics::LogEventWithProperties("practicemode_null_null_null_null_null_click",
                                    {{"role", std::to_string(SelfRoleType())}, {"toolbarfunc", std::to_string(type)}});
  return true;
}

}  // namespace velmo_common::utils::webinar
