#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/meeting/meeting_type.h"
#include "velmosdk/types.h"

// Webinars: meetings in which hosts and panelists speak and attendees listen. Outside a meeting everything is false.
// Main looper.
namespace velmo_common::utils::webinar {

// ---- The meeting. A meeting item may be null ----

VELMO_EXPORT bool IsMeetingWebinarPreparationMode(const Variant* meeting_item);
VELMO_EXPORT bool IsWebinarMeetingStatePreparating(const Variant* meeting_item);  // and the speakers prepare now
VELMO_EXPORT bool IsCurrentWebinarPreparationMode();
VELMO_EXPORT bool HasWebinarPreparationMode();
VELMO_EXPORT bool HasWebinarWarmUpMode();

// ---- The local user ----

VELMO_EXPORT int SelfRoleType();  // as velmosdk::RoleType; -1 when unknown
VELMO_EXPORT bool SelfIsAttendee();
VELMO_EXPORT bool SelfIsPanelist();
VELMO_EXPORT bool SelfIsHost();
VELMO_EXPORT bool SelfIsCoHost();
VELMO_EXPORT bool SelfIsNotAllowSpeakAttendee();
VELMO_EXPORT bool SelfShouldHideInWebinar();

// ---- Other users, by record or id ----

VELMO_EXPORT bool IsWebinarPanelist(velmosdk::RoleType role);  // hosts and co-hosts are panelists too
VELMO_EXPORT bool IsAttendeeUser(const Variant& user);
VELMO_EXPORT bool UserIsAttendee(const std::string& user_id);

VELMO_EXPORT bool RemoveUser(const std::string& user_id, bool flag);  // false when the service refuses
VELMO_EXPORT bool RenameUser(const std::string& user_id, const std::string& name);

// ---- Entries ----

VELMO_EXPORT bool IsEnableWebinarPstn();
VELMO_EXPORT bool ShowQuestionAnswerEntry();
VELMO_EXPORT bool IsAllowAddMemberManagerEntrance();

// ---- Reports ----

VELMO_EXPORT int GetAnalyticeRoleType();  // of the local user; -1 when the role has no code
VELMO_EXPORT int GetAnalyticeRoleTypeFromUserInfo(const Variant& user);
VELMO_EXPORT int GetReportWebinarRole(const Variant* user);  // `user` must be given

enum WebinarReportType : int32_t {};                                 // the tool bar's function that was used
VELMO_EXPORT bool WebinarPreparationReport(WebinarReportType type);  // false when the meeting isn't in preparation

}  // namespace velmo_common::utils::webinar
