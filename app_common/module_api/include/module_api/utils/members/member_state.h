#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/client_types.h"
#include "velmosdk/types.h"

// Small questions about the participants. `user` is a user's record; an unknown user has none of these roles, and
// neither has anybody outside a meeting. Main looper.
namespace velmo_common::utils::member {

// ---- Roles ----

VELMO_EXPORT bool IsSelfHost();
VELMO_EXPORT bool IsSelfCoHost();
VELMO_EXPORT bool IsSelfHostOrCoHost();
VELMO_EXPORT bool IsHostWithUserInfo(const Variant& user);  // or co-host
VELMO_EXPORT bool IsUserHost(const std::string& user_id);   // or co-host
VELMO_EXPORT bool IsUserHost(const std::string& app_id, const std::string& app_uid);
VELMO_EXPORT bool IsUserOnlyHost(const std::string& user_id);
VELMO_EXPORT bool IsUserOnlyCohost(const std::string& user_id);
VELMO_EXPORT bool IsUserSelf(const std::string& user_id);

// ---- What stands behind a user: no person, or a meeting room ----

VELMO_EXPORT bool IsRobot(unsigned int instance_id);
VELMO_EXPORT bool RobotFilter(unsigned int robot_user_type,
                              unsigned int instance_id);  // a robot of the kinds that lists leave out
VELMO_EXPORT bool RobotFilter(int64_t user_index);
VELMO_EXPORT bool IsRoomoraDevice(uint64_t device_type);
VELMO_EXPORT bool IsRoomoraController(uint64_t device_type);

// ---- What is shown of the users ----

VELMO_EXPORT bool IsVisibleUser(const Variant& user,
                                velmosdk::InMeetingUserInvisible hidden);  // hidden for none of these reasons
VELMO_EXPORT bool IsShowAllUserCount();  // false for attendees of a webinar that doesn't tell them how many there are
VELMO_EXPORT bool GetLookAudienceCountAbility();
VELMO_EXPORT bool NeedShowInviteUserList();
VELMO_EXPORT bool NeedShowWaitingMemberList();

VELMO_EXPORT bool IsForceAudioMode();                         // the meeting shows nobody else's video
VELMO_EXPORT bool IsPureAudioAvailable(const Variant& user);  // the user's tile has sound alone
VELMO_EXPORT bool IsPureVideoAvailable(const Variant& user);

// ---- Entries of the member list ----

VELMO_EXPORT bool GetExportMembersEntryEnable();
VELMO_EXPORT bool IsWaitingUserRename();
VELMO_EXPORT int GetMultiDeviceIconType();  // 0 or 1

VELMO_EXPORT std::string ImageUrlForAction(
    velmo::ControllerMemberManger::ActionType action);  // empty: actions have no picture

// The type of a meeting that is scheduled from the member list; 0 when the user has chosen none.
VELMO_EXPORT velmo::ScheduleSelect::ScheduleMeetingType ResolveScheduleMeetingType();

}  // namespace velmo_common::utils::member
