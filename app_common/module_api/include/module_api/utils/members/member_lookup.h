#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "framework/model.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/client_types.h"
#include "velmosdk/types.h"

// The participants of the meeting, as the members model knows them; each question asks it anew. Main looper.
//
// A record (see user_record.h) that comes back as a reference is the model's own, and good until the model next changes
// its records: copy what you keep beyond the current event. Where nothing is found it is the shared null. A meeting has
// up to thousands of users, so ask for `members` once and read many records through it.
namespace velmo_common::utils::member {

framework::Model* GetMembersModel();  // null when the client has none, which the functions below take for "not found"

// ---- A user by index or id ----

const Variant& GetUserInfo(framework::Model* members, int64_t index);
const Variant& GetUserInfo(framework::Model* members, const std::string& user_id);
const Variant& GetUserInfoByStreamId(framework::Model* members, const std::string& stream_id);
const Variant& GetOldUserInfo(framework::Model* members, int64_t index);  // as it was before its latest change
const Variant& GetAdditionalUserInfo(framework::Model* members, int64_t index);
const Variant& GetInviteInfoByIndex(framework::Model* members, int64_t index);
const Variant& GetInviteInfoByUserId(framework::Model* members, const std::string& user_id);
const Variant& GetUserOrInviteInfoByIndex(framework::Model* members, int64_t index);

velmo::Members::UserType GetUserTypeByIndex(framework::Model* members, int64_t index);
velmo::Members::UserStatus GetUserStatusByIndex(framework::Model* members, int64_t index);
bool IsUserRemoved(framework::Model* members, int64_t index);
bool IsUserRemoved(framework::Model* members, const std::string& user_id);
void RefreshUserOrgInfo(framework::Model* members, int64_t index);

Variant GetUserIndex(const std::string& user_id);  // null when unknown
Variant GetUserIndexByStreamId(const std::string& stream_id);

// These copy the record into `user`. False when there is no such user.
bool GetUserInfoByUniqueId(const std::string& unique_id, Variant* user);
bool GetUserInfoByAppIdAndAppUid(const std::string& app_id, const std::string& app_uid, Variant& user);  // deprecated
bool GetUserInfoByAppUid(const std::string& app_uid, Variant& user);                                     // deprecated

// ---- All users ----

// Arrays of user indexes. `hidden` leaves out the users that are hidden for one of these reasons.
Variant GetUserIndexList(velmosdk::InMeetingUserInvisible hidden = {});
int GetUserCount(velmosdk::InMeetingUserInvisible hidden = {});
Variant GetInviteUserIndexList();
int64_t GetInviteUserListSize();
Variant GetWebinarShowInviteList();

using UserVisitor = std::function<void(const Variant& user, bool& stop)>;
using UserOrder = std::function<bool(const Variant& a, const Variant& b)>;  // true when `a` comes first

// Call the visitor for each user until it sets `stop`. An unknown user is the null record.
void EnumerateUserList(const UserVisitor& visitor, velmosdk::InMeetingUserInvisible hidden = {});
void EnumInMeetingUsers(const Variant& indexes, const UserVisitor& visitor);
void EnumInRoomUsers(const Variant& users, const UserVisitor& visitor);  // an array of records

// Takes out the users for which `predicate` is true, or only the first of them. Without a predicate nobody.
void FilterUserIndexList(Variant& indexes, bool first_only, const std::function<bool(const Variant& user)>& predicate);
int IndexInUserList(const Variant& indexes, const Variant& index);  // the position, -1 when it isn't there

// An empty order means that of the member list.
void SortUser(VariantArray& indexes);                              // in the order of the member list
void SortUserIndexList(Variant& indexes, const UserOrder& order);  // equals stay in the order in which they stand
// Into a list that is sorted in this order, before its equals. Answers the position.
int InsertToUserList(Variant& indexes, const Variant& index, const UserOrder& order);

// ---- The local user ----

void GetSelfInfo(Variant* user);  // the whole record
std::string GetSelfUserID();
std::string GetSelfUniqueId();
std::string GetSelfAppId();
std::string GetSelfAppUid();
int GetSelfInstanceId();
uint64_t GetSelfTinyID();
velmosdk::RoleType GetSelfRoleType();

// ---- Host, screen and waiting room ----

void GetHostAppIdAndAppUid(std::string& app_id, std::string& app_uid);  // unknown: both stay as they are
std::string GetHostAppId();
std::string GetHostAppUid();
Variant GetScreenIndex();

uint64_t GetWaitingMemberCount();
bool IsInWaitingRoomHostList(const std::string& user_id);
// Writes the "nickname" into `user`, which must be given. False when that account doesn't wait.
bool GetNicknameFromWaitingRoomByAppIdUid(const std::string& app_id, const std::string& app_uid, Variant* user);

}  // namespace velmo_common::utils::member
