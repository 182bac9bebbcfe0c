/*
 * Derives ids and sort priority from a user record, converts between the two id structs, and
 * shortens records by renaming or dropping keys. Ids and sort keys must be taken before
 * SimplifyKeys runs, since it renames app_id, user_id, user_type, device_type and nickname, which
 * UserId and SortKey read by their long names. RemoveKeys likewise drops av_user_id, which UserId
 * reads. The renamed and the removed keys do not overlap, so those two functions may run in either
 * order.
 */
#include "module_api/utils/members/user_record.h"

#include <utility>

#include "utils/members/sort_key.h"

namespace velmo_common::utils::member {
namespace {

constexpr int kDefaultUserType = 1;
constexpr int kTypeShift = 56;  // The user type is the top byte of a user index.

constexpr std::pair<const char*, const char*> kShortKeys[] = {
    {"a", "avatar_token"},
    {"b", "user_district"},
    {"c", "avatar_type"},
    {"d", "avatar_name"},
    {"e", "nickname"},
    {"f", "remark"},
    {"g", "screen"},
    {"h", "handsup"},
    {"i", "should_show_record"},
    {"j", "should_show_record_type"},
    {"k", "has_audio_in_device"},
    {"l", "audio_connect_type"},
    {"m", "audio"},
    {"n", "has_video_in_device"},
    {"o", "video_on"},
    {"p", "host"},
    {"q", "co_host"},
    {"r", "self"},
    {"s", "is_recording"},
    {"t", "record_type"},
    {"u", "app_id"},
    {"v", "user_id"},
    {"w", "avatar_url"},
    {"x", "record"},
    {"y", "video"},
    {"z", "user_type"},
    {"aa", "auth_type"},
    {"ab", "device_type"},
};

constexpr const char* kRemovedKeys[] = {
    "screen_stream",
    "audio_update_timestamp",
    "role_type",
    "from_push",
    "stream",
    "associate_type",
    "av_user_id",
    "noisy_text_color",
    "whiteboard_cooperation_version",
    "screen_share_type",
    "network_display_state",
    "force_stop_render",
    "video_update_timestamp",
    "stream_active",
    "is_screen_active",
    "stream_id",
    "is_creator",
    "is_video_active",
    "update_time",
    "join_time",
    "volume",
    "handsup_update_timestamp",
    "whiteboard_permission",
    "is_screen_pause",
    "support_si",
    "tiny_id",
    "level",
    "invite_id",
    "phone_number",
    "noisy_type",
    "noisy_text",
    "members_seq",
    "network_level",
    "always_allowed_into_meeting_room",
    "network_display_state_video",
    "network_display_state_audio",
    "local_record_on",
};

}  // namespace

unsigned short GetSortPriority(const Variant& user) {
  unsigned short priority = 0;
  // The first key ends up in the highest bit, so it outweighs all later keys together: true,
  // false, true gives binary 101, or 5. An unsigned short has room for 16 keys; with more, the
  // first ones would be shifted out.
  for (const char* key : kUserStateKeys) priority = priority << 1 | user.Get(key).AsBoolean();
  return priority;
}

bool CompareSortUser(const Variant& a, const Variant& b) { return SortKey(a) < SortKey(b); }

velmosdk::UserIdParam UserId(const Variant* user) {
  // Lets a null pointer take the same path as a record without fields, with user type 1.
  if (!user) user = &Variant::Null();
  velmosdk::UserIdParam id;
  id.app_id = user->GetCStr("app_id");
  id.app_uid = user->GetCStr("app_uid");
  id.instance_id = user->GetInt32("instance_id");
  id.user_type = user->GetInt32("user_type", kDefaultUserType);
  id.device_type = user->GetInt32("device_type");
  id.unique_id = user->GetString("unique_id");
  id.av_user_id = user->GetInteger("av_user_id");
  return id;
}

std::string GetUserId(const char* app_uid, const char* app_id, int instance_id, int user_type) {
  // Instance 0 adds nothing: "u5", "77", 0 and 1 give "u5771", and instance 3 gives "u57731".
  return std::string(app_uid ? app_uid : "") + (app_id ? app_id : "") +
         (instance_id == 0 ? "" : std::to_string(instance_id)) + std::to_string(user_type);
}

std::string GetUserIdByUserIdParam(const velmosdk::UserIdParam& id) {
  if (!id.unique_id.empty()) return id.unique_id;
  return id.app_uid + id.app_id + std::to_string(id.instance_id) + std::to_string(id.user_type);
}

void ConvertCommonUserIdToUserIdParam(const velmosdkdef::CommonUserId& from, velmosdk::UserIdParam& to) {
  to.app_id = from.app_id;
  to.app_uid = from.app_uid;
  // An absent optional keeps the value already in `to`; only app_id and app_uid are overwritten in
  // any case. av_user_id is left alone.
  to.instance_id = from.instance_id.value_or(to.instance_id);
  to.user_type = from.user_type.value_or(to.user_type);
  to.device_type = from.device_type.value_or(to.device_type);
  to.unique_id = from.unique_id.value_or(to.unique_id);
}

void ConvertUserIdParamToCommonUserId(const velmosdk::UserIdParam& from, velmosdkdef::CommonUserId& to) {
  to = {from.app_uid, from.app_id, from.instance_id, from.user_type, from.device_type, from.unique_id};
}

// The cast comes before the shift because a 32-bit value cannot be shifted by 56. Type 1 gives
// 72057594037927936, the lowest index of that type.
int64_t GetIndexTypeBegin(const velmo::Members::UserType& type) { return static_cast<int64_t>(type) << kTypeShift; }

void SimplifyKeys(Variant& user) {
  for (const auto& [short_key, long_key] : kShortKeys) {
    if (!user.Has(long_key)) continue;
    // Taken out before Remove destroys the entry.
    Variant value = std::move(user.Get(long_key));
    user.Remove(long_key);
    user.Set(short_key, std::move(value));
  }
}

void RemoveKeys(Variant& user) {
  for (const char* key : kRemovedKeys) user.Remove(key);
}

}  // namespace velmo_common::utils::member
