#pragma once

#include <cstdint>
#include <string>

#include "module_api/utils/foundation/variant.h"
#include "velmosdk/types.h"

// Webinars: meetings in which hosts and panelists speak and attendees listen. Outside a meeting everything is false.
// Main looper.
namespace velmo_common::utils::webinar {

// ---- The meeting. A meeting item may be null ----

bool IsMeetingWebinar();  // the current meeting
bool IsMeetingWebinar(const Variant* meeting_item);
bool IsMeetingWebinar(uint64_t flags);  // the item's "meeting_type_flags"

bool IsMeetingWebinarPreparationMode(const Variant* meeting_item);
bool IsWebinarMeetingStatePreparating(const Variant* meeting_item);  // and the speakers prepare now
bool IsCurrentWebinarPreparationMode();
bool HasWebinarPreparationMode();
bool HasWebinarWarmUpMode();

// ---- The local user ----

int SelfRoleType();  // as velmosdk::RoleType; -1 when unknown
bool SelfIsAttendee();
bool SelfIsPanelist();
bool SelfIsHost();
bool SelfIsCoHost();
bool SelfIsNotAllowSpeakAttendee();
bool SelfShouldHideInWebinar();

// ---- Other users, by record or id ----

bool IsWebinarPanelist(velmosdk::RoleType role);  // hosts and co-hosts are panelists too
bool IsAttendeeUser(const Variant& user);
bool UserIsAttendee(const std::string& user_id);

bool RemoveUser(const std::string& user_id, bool flag);  // false when the service refuses
bool RenameUser(const std::string& user_id, const std::string& name);

// ---- Entries ----

bool IsEnableWebinarPstn();
bool ShowQuestionAnswerEntry();
bool IsAllowAddMemberManagerEntrance();

// ---- Reports ----

int GetAnalyticeRoleType();  // of the local user; -1 when the role has no code
int GetAnalyticeRoleTypeFromUserInfo(const Variant& user);
int GetReportWebinarRole(const Variant* user);  // `user` must be given

enum WebinarReportType : int32_t {};                    // the tool bar's function that was used
bool WebinarPreparationReport(WebinarReportType type);  // false when the meeting isn't in preparation

}  // namespace velmo_common::utils::webinar
