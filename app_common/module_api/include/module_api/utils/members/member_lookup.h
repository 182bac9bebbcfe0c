#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "framework/model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/client_types.h"
#include "velmosdk/types.h"

// The participants of the meeting, as the members model knows them; each question asks it anew. Main looper.
//
// A record (see user_record.h) that comes back as a reference is the model's own, and good until the model next changes
// its records: copy what you keep beyond the current event. Where nothing is found it is the shared null. A meeting has
// up to thousands of users, so ask for `members` once and read many records through it.
namespace velmo_common::utils::member {

VELMO_EXPORT framework::Model*
GetMembersModel();  // null when the client has none, which the functions below take for "not found"

// ---- A user by index or id ----

VELMO_EXPORT const Variant& GetUserInfo(framework::Model* members, int64_t index);
VELMO_EXPORT const Variant& GetUserInfo(framework::Model* members, const std::string& user_id);
VELMO_EXPORT const Variant& GetUserInfoByStreamId(framework::Model* members, const std::string& stream_id);
VELMO_EXPORT const Variant& GetOldUserInfo(framework::Model* members,
                                           int64_t index);  // as it was before its latest change
VELMO_EXPORT const Variant& GetAdditionalUserInfo(framework::Model* members, int64_t index);
VELMO_EXPORT const Variant& GetInviteInfoByIndex(framework::Model* members, int64_t index);
VELMO_EXPORT const Variant& GetInviteInfoByUserId(framework::Model* members, const std::string& user_id);
VELMO_EXPORT const Variant& GetUserOrInviteInfoByIndex(framework::Model* members, int64_t index);

VELMO_EXPORT velmo::Members::UserType GetUserTypeByIndex(framework::Model* members, int64_t index);
VELMO_EXPORT velmo::Members::UserStatus GetUserStatusByIndex(framework::Model* members, int64_t index);
VELMO_EXPORT bool IsUserRemoved(framework::Model* members, int64_t index);
VELMO_EXPORT bool IsUserRemoved(framework::Model* members, const std::string& user_id);
VELMO_EXPORT void RefreshUserOrgInfo(framework::Model* members, int64_t index);

VELMO_EXPORT Variant GetUserIndex(const std::string& user_id);  // null when unknown
VELMO_EXPORT Variant GetUserIndexByStreamId(const std::string& stream_id);

// These copy the record into `user`. False when there is no such user.
VELMO_EXPORT bool GetUserInfoByUniqueId(const std::string& unique_id, Variant* user);
VELMO_EXPORT bool GetUserInfoByAppIdAndAppUid(const std::string& app_id, const std::string& app_uid,
                                              Variant& user);                      // deprecated
VELMO_EXPORT bool GetUserInfoByAppUid(const std::string& app_uid, Variant& user);  // deprecated

// ---- All users ----

// Arrays of user indexes. `hidden` leaves out the users that are hidden for one of these reasons.
VELMO_EXPORT Variant GetUserIndexList(velmosdk::InMeetingUserInvisible hidden = {});
VELMO_EXPORT int GetUserCount(velmosdk::InMeetingUserInvisible hidden = {});
VELMO_EXPORT Variant GetInviteUserIndexList();
VELMO_EXPORT int64_t GetInviteUserListSize();
VELMO_EXPORT Variant GetWebinarShowInviteList();

using UserVisitor = std::function<void(const Variant& user, bool& stop)>;
using UserOrder = std::function<bool(const Variant& a, const Variant& b)>;  // true when `a` comes first

// Call the visitor for each user until it sets `stop`. An unknown user is the null record.
VELMO_EXPORT void EnumerateUserList(const UserVisitor& visitor, velmosdk::InMeetingUserInvisible hidden = {});
VELMO_EXPORT void EnumInMeetingUsers(const Variant& indexes, const UserVisitor& visitor);
VELMO_EXPORT void EnumInRoomUsers(const Variant& users, const UserVisitor& visitor);  // an array of records

// Takes out the users for which `predicate` is true, or only the first of them. Without a predicate nobody.
VELMO_EXPORT void FilterUserIndexList(Variant& indexes, bool first_only,
                                      const std::function<bool(const Variant& user)>& predicate);
VELMO_EXPORT int IndexInUserList(const Variant& indexes, const Variant& index);  // the position, -1 when it isn't there

// An empty order means that of the member list.
VELMO_EXPORT void SortUser(VariantArray& indexes);  // in the order of the member list
VELMO_EXPORT void SortUserIndexList(Variant& indexes,
                                    const UserOrder& order);  // equals stay in the order in which they stand
// Into a list that is sorted in this order, before its equals. Answers the position.
VELMO_EXPORT int InsertToUserList(Variant& indexes, const Variant& index, const UserOrder& order);

// ---- The local user ----

VELMO_EXPORT void GetSelfInfo(Variant* user);  // the whole record
VELMO_EXPORT std::string GetSelfUserID();
VELMO_EXPORT std::string GetSelfUniqueId();
VELMO_EXPORT std::string GetSelfAppId();
VELMO_EXPORT std::string GetSelfAppUid();
VELMO_EXPORT int GetSelfInstanceId();
VELMO_EXPORT uint64_t GetSelfTinyID();
VELMO_EXPORT velmosdk::RoleType GetSelfRoleType();

// ---- Host, screen and waiting room ----

VELMO_EXPORT void GetHostAppIdAndAppUid(std::string& app_id, std::string& app_uid);  // unknown: both stay as they are
VELMO_EXPORT std::string GetHostAppId();
VELMO_EXPORT std::string GetHostAppUid();
VELMO_EXPORT Variant GetScreenIndex();

VELMO_EXPORT uint64_t GetWaitingMemberCount();
VELMO_EXPORT bool IsInWaitingRoomHostList(const std::string& user_id);
// Writes the "nickname" into `user`, which must be given. False when that account doesn't wait.
VELMO_EXPORT bool GetNicknameFromWaitingRoomByAppIdUid(const std::string& app_id, const std::string& app_uid,
                                                       Variant* user);

}  // namespace velmo_common::utils::member
