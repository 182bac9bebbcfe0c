#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "framework/context.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/client_types.h"
#include "velmosdk/types.h"

// Small questions about the participants. `user` is a user's record; an unknown user has none of these roles, and
// neither has anybody outside a meeting. Main looper.
namespace velmo_common::utils::member {

// ---- Roles ----

bool IsSelfHost();
bool IsSelfCoHost();
bool IsSelfHostOrCoHost();
bool IsHostWithUserInfo(const Variant& user);  // or co-host
bool IsUserHost(const std::string& user_id);   // or co-host
bool IsUserHost(const std::string& app_id, const std::string& app_uid);
bool IsUserOnlyHost(const std::string& user_id);
bool IsUserOnlyCohost(const std::string& user_id);
bool IsUserSelf(const std::string& user_id);

// ---- What stands behind a user: no person, or a meeting room ----

bool IsRobot(unsigned int instance_id);
bool RobotFilter(unsigned int robot_user_type, unsigned int instance_id);  // a robot of the kinds that lists leave out
bool RobotFilter(int64_t user_index);
bool IsRoomoraDevice(uint64_t device_type);
bool IsRoomoraController(uint64_t device_type);

// ---- What is shown of the users ----

bool IsVisibleUser(const Variant& user, velmosdk::InMeetingUserInvisible hidden);  // hidden for none of these reasons
bool IsShowAllUserCount();  // false for attendees of a webinar that doesn't tell them how many there are
bool GetLookAudienceCountAbility();
bool NeedShowInviteUserList();
bool NeedShowWaitingMemberList();

bool IsForceAudioMode();                         // the meeting shows nobody else's video
bool IsPureAudioAvailable(const Variant& user);  // the user's tile has sound alone
bool IsPureVideoAvailable(const Variant& user);

// ---- Entries of the member list ----

bool GetExportMembersEntryEnable();
bool IsWaitingUserRename();
int GetMultiDeviceIconType();  // 0 or 1

std::string ImageUrlForAction(velmo::ControllerMemberManger::ActionType action);  // empty: actions have no picture

// For the app that `parameters` name by "open_app_id"; it gets the page's other parameters too. False without an app.
bool OpenSelectMembersPanel(std::shared_ptr<const framework::Context> context, Variant&& parameters);
// The type of a meeting that is scheduled from the member list; 0 when the user has chosen none.
velmo::ScheduleSelect::ScheduleMeetingType ResolveScheduleMeetingType();

}  // namespace velmo_common::utils::member
