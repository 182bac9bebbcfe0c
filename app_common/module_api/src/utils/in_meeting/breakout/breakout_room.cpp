/*
 * Answers questions about breakout rooms, decides whether the local user may manage them, and
 * takes the user back to the main meeting. Room state is not kept here: CallBreakoutRoom() asks
 * the model each time, with a function number and an optional parameter in one request map. The
 * decision about managing combines the meeting item, the roles that the server allows and the
 * user's own roles. Leaving builds on it: unless forced, a host of running rooms is moved to the
 * unassigned list, while others switch rooms directly.
 */
#include "module_api/utils/in_meeting/breakout/breakout_room.h"

#include <optional>
#include <utility>

#include "framework/models/breakout_room.h"
#include "framework/models/in_meeting.h"
#include "framework/models/members.h"
#include "framework/models/room_switch.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/identity/local_account.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "module_api/utils/meeting/meeting_role.h"
#include "utils/web/log_values.h"

namespace velmo_common::utils::breakoutroom {
namespace {

// Values of "bo-function".
enum BreakoutFunction : int {
  // The numbers are sent to the model as they are, so they must match the ones it expects.
  kGetSettings = 1,
  kGetCachedRole = 2,
  kGetRoom = 3,
  kGetState = 4,
  kMoveSelfToUnassigned = 5,
  kGetOnlineCount = 6,
  kGetUserCount = 7,
};

constexpr int64_t kRoomTypeBreakout = 1;
constexpr int kReturnToMainReason = 1002;
constexpr int kReturningToMain = 0xD2118D7B_id;

// Holds either the roles that are allowed or the roles that the user has, so that the two can be
// compared flag by flag. Several flags can be set at once. The functions below initialise it by
// position, so the order of the fields matters.
struct Roles {
  bool host = false, co_host = false, creator = false;
};

// Returns an empty map if the model gives no answer.
Variant CallBreakoutRoom(BreakoutFunction function, const Variant* parameter = nullptr) {
  Variant request = VariantMap{{"bo-function", function}};
  if (parameter) request.Set("bo-param", *parameter);
  // The model writes its answer into the request.
  CallModel(models::breakout_room::kRequest, request);
  // The result of CallModel() is not used; a missing "bo-result" is what shows that there was no
  // answer. The empty map lets callers read a field without checking first.
  if (request.Has("bo-result")) return std::move(request["bo-result"]);
  VELMO_LOG(Warning) << "breakout room model not alloc";
  return VariantMap{};
}

// Returns null outside a breakout room.
Variant GetCurrentRoom() {
  if (!IsInBreakoutRoomMeeting()) {
    VELMO_LOG(Trace) << "not in breakout room meeting";
    return {};
  }
  // Starts at 0 because the result of GetMeetingId() is not checked. An id that is still 0
  // afterwards means that there is no room to ask about.
  uint64_t id = 0;
  GetMeetingId(id);
  if (id == 0) return {};
  const Variant room = VariantMap{{"breakout_room_id", id}};
  return CallBreakoutRoom(kGetRoom, &room);
}

// Returns nullopt if the members model gives no answer, which callers can tell apart from a record
// without any role.
std::optional<Variant> GetSelfRecord() {
  Variant self = VariantMap{};
  if (!CallModel(models::members::kGetSelf, Variant::Null(), &self)) return std::nullopt;
  return self;
}

// Returns the roles that the server allows to create breakout rooms.
Roles GetAllowedRoles() {
  // Both the default "[]" and an empty text allow no role, but only the empty text is logged as a
  // missing configuration.
  const std::string text = web::GetUIControlConfigString("breakout-room", "new_creation_permission_roles", "[]");
  if (text.empty()) {
    VELMO_LOG(Warning) << "not get configure";
    return {};
  }
  const Variant names = Variant::FromJsonStr(text);
  VELMO_LOG(Trace) << names.ToString();
  Roles allowed;
  for (const Variant& name : names.AsArray()) {
    // The flags accumulate over the list: ["host", "creator"] sets `host` and `creator` and leaves
    // `co_host` false. Other names have no effect.
    allowed.host |= name == "host";
    allowed.co_host |= name == "co-host";
    allowed.creator |= name == "creator";
  }
  return allowed;
}

// Uses the freshest source available: the user's record once the server has updated it, otherwise the role that the
// breakout-room model has cached, otherwise the meeting item.
Roles GetSelfRoles(const Variant& self, const Variant& meeting) {
  if (self.GetUint64("update_time") > 0) {
    const Roles roles{self.GetBoolean("host"), self.GetBoolean("co_host"), self.GetBoolean("is_creator")};
    VELMO_LOG(Trace) << "got updated self info. host: " << roles.host << " co-host: " << roles.co_host
                     << " is creator: " << roles.creator;
    return roles;
  }
  const Variant cached = CallBreakoutRoom(kGetCachedRole);
  // The cached role is a single value, so at most one of `host` and `co_host` becomes true here.
  // Being the creator is a separate flag and can accompany either.
  if (const int role = cached.GetInt32("self_role_type"); role != velmosdk::kRoleTypeNone) {
    const bool creator = cached.GetBoolean("is_creator");
    VELMO_LOG(Trace) << "got cached self role type: " << role << ". is creator: " << creator;
    return {role == velmosdk::kRoleTypeHost, role == velmosdk::kRoleTypeCoHost, creator};
  }
  const std::string app_uid = GetSelfAppUid();
  // This source is asked only about host and creator. A co-host therefore has no role until the
  // user's record is updated or the model has cached one.
  const Roles roles{IsMeetingHost(&meeting, app_uid, GetSelfAppId(), /*unique_id=*/""), /*co_host=*/false,
                    IsMeetingCreator(&meeting)};
  VELMO_LOG(Trace) << "get meeting_item self_host: " << roles.host << " self_creator: " << roles.creator
                   << " app_uid: " << app_uid;
  return roles;
}

// Rooms that are already running stay available even if the meeting hides their entry.
bool AreBreakoutRoomsAvailable(const Variant& meeting) {
  const Variant& info = meeting["breakout_room_info"];
  VELMO_LOG(Trace) << " meeting id: " << meeting.GetUint64("meeting_id")
                   << " meeting code: " << meeting.GetString("meeting_code")
                   << "breakout room info: " << web::WithoutSecrets(info).ToString();
  if (info.GetBoolean("show_breakout_room_entry")) return true;
  const bool started = IsBreakoutRoomStarted();
  VELMO_LOG(Trace) << (started ? "disable but started" : "current breakout room disabled");
  return started;
}

// If co-hosts may manage the rooms too, only the meeting's actual host is moved to the unassigned list.
bool ShouldMoveSelfToUnassigned() {
  const bool started = IsBreakoutRoomStarted();
  bool host = IsSelfBreakoutRoomHost();
  // IsSelfBreakoutRoomHost() also accepts co-hosts and creators if they are allowed, so the user's
  // own record then overrides it. Example: "host" and "co-host" are allowed and the user is a
  // co-host. The first check gives true, the record gives false, and the user is not moved. If the
  // record cannot be read, the first result stands.
  if (IsCoHostCreateBreakoutRoom()) {
    VELMO_LOG(Trace) << "cohost create breakout room";
    if (const auto self = GetSelfRecord()) host = self->GetBoolean("host");
  }
  return host && started;
}

bool MoveSelfToUnassigned(const Variant& request) {
  // The return value tells whether there was a model to take the request, not whether the move
  // succeeded.
  const bool has_model = HasModel(models::kBreakoutRoom);
  CallBreakoutRoom(kMoveSelfToUnassigned, &request);
  if (has_model) VELMO_LOG(Trace) << "host move self to unassigned";
  return has_model;
}

}  // namespace

// ---- State ----

bool GetBreakoutRoomSettings(Variant* settings) {
  if (!settings) return false;
  *settings = CallBreakoutRoom(kGetSettings);
  // The empty map that stands for a missing answer becomes false here. By then `*settings` has
  // already been overwritten.
  return settings->IsMap() && !settings->Empty();
}

bool IsBreakoutRoomStarted() { return CallBreakoutRoom(kGetState).GetBoolean("started"); }
unsigned int GetAllInMeetingUserCount() { return CallBreakoutRoom(kGetUserCount).GetUint32("user_count"); }
unsigned int GetBreakoutRoomUserOnlineCount() {
  return CallBreakoutRoom(kGetOnlineCount).GetUint32("user_online_count");
}

// A user who is still joining does not count. Outside a meeting, the room type is not even
// requested.
bool IsInBreakoutRoomMeeting() {
  return inmeeting::IsInMeeting(/*include_joining=*/false) &&
         ReadModelMap(models::in_meeting::kGetBreakoutRoomType).GetInteger("breakout_room_type") == kRoomTypeBreakout;
}

// Outside a breakout room, GetMeetingId() is not called and `id` keeps its old value.
bool GetCurrentBreakoutRoomId(uint64_t& id) { return IsInBreakoutRoomMeeting() && GetMeetingId(id); }
uint64_t GetCurrentBreakoutMainAVRoomId() { return GetCurrentRoom().GetUint64("main_av_room_id"); }
std::string GetCurrentBreakoutRoomName() { return GetCurrentRoom().GetString("breakout_room_name"); }

std::string GetMainMeetingCode() {
  const auto meeting = AskModel<Variant>(models::in_meeting::kGetCurrentMeeting);
  std::string code = meeting.GetString("meeting_code");
  // Has() separates a meeting with an empty code from a model that gave no answer. The caller gets
  // an empty string in both cases; only the log differs.
  if (code.empty())
    VELMO_LOG(Trace) << (meeting.Has("meeting_code") ? "meeting_code is empty" : "get room_model failed");
  return code;
}

uint64_t GetMainMeetingId() {
  const Variant meeting = GetCurrentMeetingItem();
  if (meeting.Empty()) return 0;
  // Inside a breakout room the current item describes that room and names the main meeting in a
  // field of its own. Elsewhere the current meeting is the main one.
  return meeting.GetUint64(IsInBreakoutRoomMeeting() ? "main_meeting_id" : "meeting_id");
}

// ---- Hosts ----

bool IsCoHostCreateBreakoutRoom() {
  const Roles allowed = GetAllowedRoles();
  // Also true if only the creator is allowed. What counts is that someone other than the host may
  // manage the rooms.
  return allowed.co_host || allowed.creator;
}

bool IsSelfBreakoutRoomHost() {
  const Variant meeting = GetCurrentMeetingItem();
  if (meeting.Empty()) {
    VELMO_LOG(Trace) << "empty meting item. wait";
    return false;
  }
  if (!AreBreakoutRoomsAvailable(meeting)) return false;
  const Roles allowed = GetAllowedRoles();
  // With no role allowed the answer is already settled, so the user's record need not be fetched.
  if (!allowed.host && !allowed.co_host && !allowed.creator) return false;
  const auto self = GetSelfRecord();
  if (!self) return false;
  const Roles roles = GetSelfRoles(*self, meeting);
  // The same role must be both held and allowed. If only "host" is allowed, a creator who is not
  // the host gets false.
  return (roles.creator && allowed.creator) || (roles.host && allowed.host) || (roles.co_host && allowed.co_host);
}

// True if a member marked as host should be ignored. This needs all of the following: co-hosts or
// creators may manage the rooms, the rooms have not started, and the local user may manage them. A
// member without "is_host" gives false before any configuration is read.
bool UnassignedMemberIsHost(const Variant& member) {
  if (!member.Has("is_host") || !IsCoHostCreateBreakoutRoom()) return false;
  VELMO_LOG(Trace) << "cohost create breakout room";
  if (!member.GetBoolean("is_host") || IsBreakoutRoomStarted() || !IsSelfBreakoutRoomHost()) return false;
  VELMO_LOG(Warning) << "host ignore host in main meeting";
  return true;
}

// ---- Leaving ----

bool SwitchToMainMeeting(const std::string& debug_reason, bool force, bool ask_device_sync) {
  VELMO_LOG(Trace) << "debug_reason = " << debug_reason << ", force = " << force;
  if (!IsInBreakoutRoomMeeting()) {
    VELMO_LOG(Error) << "not in breakout room sub meeting";
    return false;
  }
  const Variant meeting = GetCurrentMeetingItem();
  if (meeting.Empty()) {
    VELMO_LOG(Error) << "empty meting item";
    return false;
  }
  // A host of running rooms is not switched here; the request carries "to_main" and leaves the
  // return to the model. With `force`, even such a host takes the direct way below.
  if (ShouldMoveSelfToUnassigned() && !force) return MoveSelfToUnassigned(VariantMap{{"to_main", true}});

  // The result is ignored, so a failed request to the other devices does not stop the switch.
  if (ask_device_sync) MultilDeviceAskForSync(velmosdkdef::kBreakoutRoomSyncReturnToMain, /*breakout_room_id=*/0);
  VELMO_LOG(Trace) << "enter main meeting directly";
  return CallModel(models::room_switch::kSwitchRoom,
                   VariantMap{{"to_meeting_id", meeting.GetUint64("main_meeting_id")},
                              {"to_meeting_code", meeting.GetString("meeting_code")},
                              {"leave_reason", kReturnToMainReason},
                              {"join_reason", kReturnToMainReason},
                              {"display_message", GetLocalizedString(kReturningToMain)}});
}

// Returns false without asking for a move unless the user may manage the rooms and is inside one.
// Unlike SwitchToMainMeeting(), it sets "to_main" to false and does not check whether the rooms
// have started.
bool LeaveMeetingCleanHostInfo(bool is_multi_all_leave) {
  return IsSelfBreakoutRoomHost() && IsInBreakoutRoomMeeting() &&
         MoveSelfToUnassigned(VariantMap{{"to_main", false}, {"is_multi_all_leave", is_multi_all_leave}});
}

bool MultilDeviceAskForSync(velmosdkdef::BreakoutRoomMultilDeviceSyncType type, uint64_t breakout_room_id) {
  VELMO_LOG(Trace) << "type: " << type << " breakout_room_id: " << breakout_room_id;
  Variant request = VariantMap{{"type", type}};
  // An id of 0 means no particular room and is left out of the request.
  if (breakout_room_id != 0) request.Set("breakout_room_id", breakout_room_id);
  return CallModel(models::breakout_room::kAskDeviceSync, request);
}

}  // namespace velmo_common::utils::breakoutroom
