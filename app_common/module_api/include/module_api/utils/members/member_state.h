#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/client_types.h"
#include "velmosdk/types.h"

// Checks the roles, devices and visibility of participants. A `user` parameter is a user record (see user_record.h).
// The role checks return false for unknown users and outside a meeting. Main thread only.
namespace velmo_common::utils::member {

// ---- Roles ----

VELMO_EXPORT bool IsSelfHost();
VELMO_EXPORT bool IsSelfCoHost();
VELMO_EXPORT bool IsSelfHostOrCoHost();

// These return true for the host and for co-hosts.
VELMO_EXPORT bool IsHostWithUserInfo(const Variant& user);
VELMO_EXPORT bool IsUserHost(const std::string& user_id);

// Returns true only for the host's account, not for co-hosts.
VELMO_EXPORT bool IsUserHost(const std::string& app_id, const std::string& app_uid);

VELMO_EXPORT bool IsUserOnlyHost(const std::string& user_id);
VELMO_EXPORT bool IsUserOnlyCohost(const std::string& user_id);
VELMO_EXPORT bool IsUserSelf(const std::string& user_id);

// ---- Robots and meeting room devices ----

VELMO_EXPORT bool IsRobot(unsigned int instance_id);

// These return true for the kinds of robot that user lists should leave out.
VELMO_EXPORT bool RobotFilter(unsigned int robot_user_type, unsigned int instance_id);
VELMO_EXPORT bool RobotFilter(int64_t user_index);

VELMO_EXPORT bool IsRoomoraDevice(uint64_t device_type);
VELMO_EXPORT bool IsRoomoraController(uint64_t device_type);

// ---- Visibility ----

// Returns false if the user's "user_invisible" has any of the bits in `hidden`.
VELMO_EXPORT bool IsVisibleUser(const Variant& user, velmosdk::InMeetingUserInvisible hidden);

// Returns false if the local user is an attendee of a webinar that hides its audience count.
VELMO_EXPORT bool IsShowAllUserCount();

// Returns whether the server lets a webinar hide its audience count.
VELMO_EXPORT bool GetLookAudienceCountAbility();

VELMO_EXPORT bool NeedShowInviteUserList();
VELMO_EXPORT bool NeedShowWaitingMemberList();

// Returns whether the meeting hides the video of everyone but the local user.
VELMO_EXPORT bool IsForceAudioMode();

// Returns whether the user's tile is audio-only.
VELMO_EXPORT bool IsPureAudioAvailable(const Variant& user);

VELMO_EXPORT bool IsPureVideoAvailable(const Variant& user);

// ---- Member list controls ----

VELMO_EXPORT bool GetExportMembersEntryEnable();
VELMO_EXPORT bool IsWaitingUserRename();

// Returns 0 or 1.
VELMO_EXPORT int GetMultiDeviceIconType();

// Always returns an empty string, because no action has an image.
VELMO_EXPORT std::string ImageUrlForAction(velmo::ControllerMemberManger::ActionType action);

// Returns the meeting type to use when scheduling from the member list, or 0 if the user has not chosen one.
VELMO_EXPORT velmo::ScheduleSelect::ScheduleMeetingType ResolveScheduleMeetingType();

}  // namespace velmo_common::utils::member
