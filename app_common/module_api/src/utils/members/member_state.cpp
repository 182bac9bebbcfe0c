/*
 * Answers questions about the people in a meeting: who is host, who is the local user, which
 * records are robots, and whose audio or video can be shown. Functions that take a user id or
 * index fetch the record from the members model first, while those that take a Variant judge the
 * record the caller holds. Nothing is cached here, so an answer holds only for the moment of the
 * call.
 */
#include "module_api/utils/members/member_state.h"

#include "framework/models/in_meeting.h"
#include "framework/models/meeting_settings.h"
#include "framework/models/pre_meeting.h"
#include "framework/models/self_info.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/foundation/setting_item.h"
#include "module_api/utils/identity/local_account.h"
#include "module_api/utils/meeting/current_meeting.h"
#include "module_api/utils/members/member_lookup.h"
#include "module_api/utils/members/webinar.h"
#include "utils/foundation/one_of.h"

namespace velmo_common::utils::member {
namespace {

constexpr unsigned int kFirstRobotInstance = 50, kLastRobotInstance = 70;
constexpr unsigned int kHiddenRobot = 2, kAudioRobot = 3;  // Values of "robot_user_type".
constexpr uint64_t kRoomoraDevices[] = {20, 21, 22};
constexpr uint64_t kRoomoraControllers[] = {30, 32, 33};
constexpr SettingItem<unsigned int> kScheduleMeetingType{"schedule.meeting.type", 0};

// Returns whether `user` is a map, and logs an error if it is not.
bool IsRecord(const Variant& user) {
  if (!user.IsMap()) VELMO_LOG(Error) << "need check params!";
  return user.IsMap();
}

}  // namespace

// ---- Roles ----

// These ask for a Variant, because this model expects a result that starts as null.
bool IsSelfHost() { return AskModel<Variant>(models::self_info::kIsHost).AsBoolean(); }
bool IsSelfCoHost() { return AskModel<Variant>(models::self_info::kIsCoHost).AsBoolean(); }
bool IsSelfHostOrCoHost() { return AskModel<Variant>(models::self_info::kIsHostOrCoHost).AsBoolean(); }

// A co-host passes as well. Use IsUserOnlyHost or IsUserOnlyCohost where the two must be told
// apart.
bool IsHostWithUserInfo(const Variant& user) { return user.GetBoolean("host") || user.GetBoolean("co_host"); }

bool IsUserHost(const std::string& user_id) {
  return !user_id.empty() && IsHostWithUserInfo(GetUserInfo(GetMembersModel(), user_id));
}

bool IsUserHost(const std::string& app_id, const std::string& app_uid) {
  // Empty ids must be turned away first: if no host is known and both host strings stay empty,
  // they would compare equal to empty arguments.
  if (app_id.empty() || app_uid.empty()) return false;
  std::string host_app_id, host_app_uid;
  GetHostAppIdAndAppUid(host_app_id, host_app_uid);
  return host_app_id == app_id && host_app_uid == app_uid;
}

bool IsUserOnlyHost(const std::string& user_id) {
  return !user_id.empty() && GetUserInfo(GetMembersModel(), user_id).GetBoolean("host");
}

bool IsUserOnlyCohost(const std::string& user_id) {
  return !user_id.empty() && GetUserInfo(GetMembersModel(), user_id).GetBoolean("co_host");
}

bool IsUserSelf(const std::string& user_id) {
  const Variant& user = GetUserInfo(GetMembersModel(), user_id);
  if (user.GetBoolean("self")) return true;
  // A telephone participant has no account, and neither does the local user after a lost login.
  const std::string app_uid = user.GetString("app_uid");
  return !app_uid.empty() && IsSelf(app_uid, user.GetString("app_id"));
}

// ---- Robots and meeting room devices ----

bool IsRobot(unsigned int instance_id) {
  return instance_id >= kFirstRobotInstance && instance_id <= kLastRobotInstance;
}

// Both conditions must hold: type 3 with instance 60 passes, type 3 with instance 71 fails on the
// range, and type 1 with instance 60 fails on the type.
bool RobotFilter(unsigned int robot_user_type, unsigned int instance_id) {
  return IsRobot(instance_id) && (robot_user_type == kHiddenRobot || robot_user_type == kAudioRobot);
}

bool RobotFilter(int64_t user_index) {
  const Variant& user = GetUserInfo(GetMembersModel(), user_index);
  return RobotFilter(user.GetUint32("robot_user_type"), user.GetUint32("instance_id"));
}

bool IsRoomoraDevice(uint64_t device_type) { return IsOneOf(device_type, kRoomoraDevices); }
bool IsRoomoraController(uint64_t device_type) { return IsOneOf(device_type, kRoomoraControllers); }

// ---- Visibility ----

bool IsVisibleUser(const Variant& user, velmosdk::InMeetingUserInvisible hidden) {
  // `hidden` is a bit mask, and one shared bit is enough to hide the user. With user_invisible 6
  // (binary 110), a mask of 2 gives 2 and hides, while a mask of 1 gives 0 and shows.
  return (user.GetInt32("user_invisible") & hidden) == 0;
}

bool IsShowAllUserCount() {
  // Only a webinar attendee for whom the switch is on gets as far as the meeting setting. Everyone
  // else sees the count, and so does the attendee if the setting is absent.
  if (!webinar::IsMeetingWebinar() || !webinar::SelfIsAttendee() || !GetLookAudienceCountAbility()) return true;
  return ReadModelAnswer<Variant>(models::meeting_settings::kGetSettings).GetBoolean("allow_look_audience_count", true);
}

bool GetLookAudienceCountAbility() {
  const bool enabled = GetUIControlConfigBool("inmeeting", "allow_look_audience_count", true);
  if (!enabled) VELMO_LOG(Trace) << "lookAudienceCountSwitch disable";
  return enabled;
}

bool NeedShowInviteUserList() { return GetInviteUserListSize() > 0; }
bool NeedShowWaitingMemberList() { return IsSelfHostOrCoHost() && GetWaitingMemberCount() > 0; }

bool IsForceAudioMode() {
  if (!framework::module::GetAppModuleModel(models::kInMeeting)) {
    VELMO_LOG(Error) << "room_model is null!";
    return false;
  }
  return AskModelMap(models::in_meeting::kGetForceAudioMode).GetBoolean("enable");
}

bool IsPureAudioAvailable(const Variant& user) {
  if (!IsRecord(user)) return false;
  // The order of these tests matters. An audio robot counts even if its record has a screen or
  // video, and a screen share rules out the rest even with the camera off.
  if (user.GetUint32("robot_user_type") == kAudioRobot) return true;
  if (user.GetBoolean("screen")) return false;
  // Forced audio mode overrides only remote video: with it on, a remote user with video_on counts
  // as audio, while the local user with video_on does not.
  return !user.GetBoolean("video_on") || (IsForceAudioMode() && !user.GetBoolean("self"));
}

// Not the opposite of IsPureAudioAvailable: a user who shares a screen with video off gets false
// from both.
bool IsPureVideoAvailable(const Variant& user) {
  if (!IsRecord(user)) return false;
  return (!IsForceAudioMode() || user.GetBoolean("self")) && user.GetBoolean("video_on");
}

// ---- Member list controls ----

bool GetExportMembersEntryEnable() {
  const bool enabled = GetUIControlConfigBool("meeting", "export_members_entry", false);
  VELMO_LOG(Trace) << "export_members_entry: " << enabled;
  return enabled;
}

bool IsWaitingUserRename() {
  return !IsMeetingAnonymous() && GetUIControlConfigBool("inmeeting", "waiting_user_rename", true);
}

int GetMultiDeviceIconType() {
  return GetUIControlConfigInt("inmeeting", "multi_device_member_list_icon_type", 0) != 0;
}

std::string ImageUrlForAction(velmo::ControllerMemberManger::ActionType) { return ""; }

velmo::ScheduleSelect::ScheduleMeetingType ResolveScheduleMeetingType() {
  // Without a setting in the pre-meeting model the default, 0, is used and the stored item is not
  // read.
  const bool has_setting = CallModel(models::pre_meeting::kHasScheduleTypeSetting);
  const unsigned int type = has_setting ? kScheduleMeetingType.GetThroughFunction3() : kScheduleMeetingType.def;
  VELMO_LOG(Trace) << "host_key_event, schedule_meeting_type=" << type;
  return static_cast<velmo::ScheduleSelect::ScheduleMeetingType>(type);
}

}  // namespace velmo_common::utils::member
