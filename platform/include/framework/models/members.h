#pragma once

#include "framework/models/ids.h"

namespace models::members {

enum Call : int {
  kGetSelf = 1,                   // -> the local user's record (map); false = unknown
  kGetUserIndexes = 2,            // none, or {source_type: int32} -> array of int64 user indexes; or int64: user index
                                  // -> pointer to that user's additional record
  kGetUserCount = 3,              // none, or {source_type: int32} -> int32
  kGetUser = 4,                   // int64: user index, or string: user id -> pointer to the user's record
  kGetUserByStreamId = 5,         // string: stream id -> pointer to the user's record
  kGetPreviousUser = 6,           // int64: user index -> pointer to the record before the latest change
  kGetUserIndex = 7,              // string: user id -> int64 (-1 = unknown)
  kGetUserIndexByStreamId = 8,    // string: stream id -> int64 (-1 = unknown)
  kIsUserRemoved = 9,             // int64: user index, or string: user id -> bool
  kGetScreenIndex = 11,           // -> int64 (forwarded)
  kGetHostIdentity = 12,          // -> {app_id, app_uid: string}
  kGetSharer = 31,                // -> the sharing user's record: {is_self, up_web_share_on: bool, user_id, app_id,
                                  // app_uid, unique_id: string, instance_id: int64}
  kGetWaitingRoomUsers = 35,      // -> array of {app_id, app_uid, user_id, nickname: string}
  kGetWaitingRoomUserCount = 36,  // -> uint64
  kGetWaitingRoomHosts = 37,      // -> array of {app_id, app_uid, unique_id, user_id, nickname: string}
  kGetUserByAppUid = 47,          // {app_uid: string} -> the user's record (map); false = unknown
  kRefreshUserOrganization = 52,  // int64: user index
  kGetUserByAppIdAndUid = 73,     // {app_id, app_uid: string} -> the user's record (map); false = unknown
  kGetUserByUniqueId = 82,        // {unique_id: string} -> the user's record (map); false = unknown
  kGetDisplayName = 83,           // {unique_id: string}, or {app_id, app_uid: string} -> string
  kGetInvitedUserIndexes = 85,    // -> array of int64 user indexes
  kGetInvitedUserCount = 86,      // -> int64
  kGetInvitedUser = 87,           // int64: user index -> pointer to the invited user's record
  kGetEntryType = 88,             // int64: user index -> {type: int32 (1 meeting user, 3 invited user; 2 occurs too)}
  kGetUserCopy = 106,             // int64: user index -> the user's record (map)
  kGetInvitedUserById = 108,      // string: user id -> pointer to the invited user's record
  kGetWebinarInvitedUsers = 109,  // -> array, forwarded
};

enum Event : int {
  kUsersAdded = 1,             // array of int64 user indexes
  kUsersUpdated = 2,           // array of int64 user indexes
  kUsersRemoved = 3,           // array of int64 user indexes; kGetUser still returns them
  kUserCacheChanged = 4,       // not read
  kBeforeUserInfoChange = 40,  // not read
  kAfterUserInfoChange = 41,   // not read
  kServerToastShown = 44,      // not read
  kUsersRefreshed = 65,        // as kUsersUpdated
};

constexpr Id ModelOf(Call) { return kMembers; }
constexpr Id ModelOf(Event) { return kMembers; }

}  // namespace models::members
