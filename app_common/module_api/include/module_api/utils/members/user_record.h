#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/client_types.h"
#include "velmosdk/user_id.h"

// Helpers for user records. A record is a map that describes one participant and is owned by the members model. These
// functions may be called on any thread. Any of the following keys may be missing:
//
//   user_id, unique_id, app_id, app_uid, nickname, nickname_pinyin, stream: string
//   self, host, co_host, is_attendee, is_allow_speak, is_raise_hand, is_bot, spotlight_on: bool
//   audio, video, video_on, screen, record, has_audio_in_device, has_video_in_device: bool
//   user_type (default 1), role_type, device_type, instance_id, robot_user_type, user_invisible: int32
//   user_index, av_user_id: int64; raise_hand_timestamp, join_time: uint64
//
// "stream" is the id of the user's video stream, which VideoStreamManager takes as "stream_id".
namespace velmo_common::utils::member {

// The flags that move a user up in the member list, most significant first.
constexpr std::array<const char*, 10> kUserStateKeys = {
    "self",   "host",  "co_host", "is_raise_hand",       "screen",
    "record", "audio", "video",   "has_audio_in_device", "has_video_in_device",
};

// Returns a bit mask with one bit for each flag of kUserStateKeys that is set. "self" is the highest bit, 512.
VELMO_EXPORT unsigned short GetSortPriority(const Variant& user);

// Defines member list order: by descending priority, then by nickname in the current locale, then by user id.
VELMO_EXPORT bool CompareSortUser(const Variant& a, const Variant& b);

// ---- User identity ----

constexpr int kBotInstance = 57;  // The "instance_id" of bots.

// Extracts the ids from a record. A null `user` counts as an empty record.
VELMO_EXPORT velmosdk::UserIdParam UserId(const Variant* user);

// Concatenates the arguments without separators. `instance_id` is left out if it is 0.
VELMO_EXPORT std::string GetUserId(const char* app_uid, const char* app_id, int instance_id, int user_type);

// Returns the unique id. If that is empty, builds an id like GetUserId(), but includes an instance id of 0 too.
VELMO_EXPORT std::string GetUserIdByUserIdParam(const velmosdk::UserIdParam& id);

// Fields that are not set in `from` keep their value in `to`.
VELMO_EXPORT void ConvertCommonUserIdToUserIdParam(const velmosdkdef::CommonUserId& from, velmosdk::UserIdParam& to);

VELMO_EXPORT void ConvertUserIdParamToCommonUserId(const velmosdk::UserIdParam& from, velmosdkdef::CommonUserId& to);

// Returns the first user index that the members model assigns to entries of `type`.
VELMO_EXPORT int64_t GetIndexTypeBegin(const velmo::Members::UserType& type);

// ---- Shrinking records for bulk transfer ----

// Replaces well-known keys with short ones. For example, "nickname" becomes "e".
VELMO_EXPORT void SimplifyKeys(Variant& user);

// Removes a fixed set of keys, including "join_time", "role_type" and "stream". The library itself sorts and finds
// users by some of them, so use this only on a copy that is about to be transferred.
VELMO_EXPORT void RemoveKeys(Variant& user);

}  // namespace velmo_common::utils::member
