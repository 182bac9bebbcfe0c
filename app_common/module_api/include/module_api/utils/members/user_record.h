#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/client_types.h"
#include "velmosdk/user_id.h"

// The record of a participant: a map that the members model owns. Any key may be absent. Any thread.
//
//   user_id, unique_id, app_id, app_uid, nickname, nickname_pinyin, stream: string
//   self, host, co_host, is_attendee, is_allow_speak, is_raise_hand, is_bot, spotlight_on: bool
//   audio, video, video_on, screen, record, has_audio_in_device, has_video_in_device: bool
//   user_type (absent: 1), role_type, device_type, instance_id, robot_user_type, user_invisible: int32
//   user_index, av_user_id: int64; raise_hand_timestamp, join_time: uint64
namespace velmo_common::utils::member {

// What makes a user come first in the member list, the weightiest flag first.
constexpr std::array<const char*, 10> kUserStateKeys = {
    "self",   "host",  "co_host", "is_raise_hand",       "screen",
    "record", "audio", "video",   "has_audio_in_device", "has_video_in_device",
};
VELMO_EXPORT unsigned short GetSortPriority(const Variant& user);  // a bit for each flag that is set; "self" weighs 512

// The order of the member list: by priority, then by nickname in the user's language, namesakes by their user id.
VELMO_EXPORT bool CompareSortUser(const Variant& a, const Variant& b);

// ---- Who a user is ----

constexpr int kBotInstance = 57;  // the "instance_id" of bots

VELMO_EXPORT velmosdk::UserIdParam UserId(const Variant* user);  // `user` must be given

// The account, the instance unless it is 0, and the user type, written without separators.
VELMO_EXPORT std::string GetUserId(const char* app_uid, const char* app_id, int instance_id, int user_type);
// The unique id; without one the same text, but with an instance 0 too.
VELMO_EXPORT std::string GetUserIdByUserIdParam(const velmosdk::UserIdParam& id);

// Values that `from` doesn't have stay as they are in `to`.
VELMO_EXPORT void ConvertCommonUserIdToUserIdParam(const velmosdkdef::CommonUserId& from, velmosdk::UserIdParam& to);
VELMO_EXPORT void ConvertUserIdParamToCommonUserId(const velmosdk::UserIdParam& from, velmosdkdef::CommonUserId& to);

// The first of the user indexes that the members model gives to entries of a kind.
VELMO_EXPORT int64_t GetIndexTypeBegin(const velmo::Members::UserType& type);

// ---- Smaller records, for sending many of them ----

VELMO_EXPORT void SimplifyKeys(Variant& user);  // "nickname" becomes "e", and so on
VELMO_EXPORT void RemoveKeys(Variant& user);    // drops what only the members model needs

}  // namespace velmo_common::utils::member
