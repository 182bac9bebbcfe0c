#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/meeting/meeting_type.h"
#include "velmosdk/types.h"

// Helpers for webinars, which are meetings where hosts and panelists speak and attendees listen. Checks of the current
// meeting and its users return false outside a meeting. Main thread only.
namespace velmo_common::utils::webinar {

// ---- The meeting. `meeting_item` may be null. ----

// Returns whether the webinar's preparation phase is upcoming or in progress.
VELMO_EXPORT bool IsMeetingWebinarPreparationMode(const Variant* meeting_item);

// Returns whether the webinar's preparation phase is in progress.
VELMO_EXPORT bool IsWebinarMeetingStatePreparating(const Variant* meeting_item);

VELMO_EXPORT bool IsCurrentWebinarPreparationMode();
VELMO_EXPORT bool HasWebinarPreparationMode();
VELMO_EXPORT bool HasWebinarWarmUpMode();

// ---- The local user ----

// Returns a velmosdk::RoleType, or -1 if the role is unknown.
VELMO_EXPORT int SelfRoleType();

VELMO_EXPORT bool SelfIsAttendee();
VELMO_EXPORT bool SelfIsPanelist();
VELMO_EXPORT bool SelfIsHost();
VELMO_EXPORT bool SelfIsCoHost();
VELMO_EXPORT bool SelfIsNotAllowSpeakAttendee();
VELMO_EXPORT bool SelfShouldHideInWebinar();

// ---- Other users, by record or id ----

// Returns true for hosts and co-hosts too, unlike SelfIsPanelist().
VELMO_EXPORT bool IsWebinarPanelist(velmosdk::RoleType role);

VELMO_EXPORT bool IsAttendeeUser(const Variant& user);
VELMO_EXPORT bool UserIsAttendee(const std::string& user_id);

// These return false if the meeting service is missing or rejects the request.
VELMO_EXPORT bool RemoveUser(const std::string& user_id, bool flag);
VELMO_EXPORT bool RenameUser(const std::string& user_id, const std::string& name);

// ---- UI entry points ----

VELMO_EXPORT bool IsEnableWebinarPstn();
VELMO_EXPORT bool IsAllowAddMemberManagerEntrance();

// Returns whether the current meeting offers questions and answers. Does not show anything.
VELMO_EXPORT bool ShowQuestionAnswerEntry();

// ---- Analytics ----

// These return the analytics code for the role of the local user or of `user`, or -1 if the role has no code. The two
// functions use different codes.
VELMO_EXPORT int GetAnalyticeRoleType();
VELMO_EXPORT int GetAnalyticeRoleTypeFromUserInfo(const Variant& user);

// Uses a third set of codes. A null `user` counts as an empty record.
VELMO_EXPORT int GetReportWebinarRole(const Variant* user);

// Identifies the toolbar function that was used.
enum WebinarReportType : int32_t {};

// Reports a toolbar click. Returns false and reports nothing unless IsMeetingWebinarPreparationMode() is true for the
// current meeting.
VELMO_EXPORT bool WebinarPreparationReport(WebinarReportType type);

}  // namespace velmo_common::utils::webinar
