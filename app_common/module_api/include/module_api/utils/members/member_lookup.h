#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "framework/model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/client_types.h"
#include "velmosdk/types.h"

// Looks up the participants of the current meeting in the members model. The glossary in ARCHITECTURE.md explains the
// user index and the various ids. Nothing is cached. Main thread only.
//
// A record (see user_record.h) that is returned by reference belongs to the model and is valid until the model next
// changes its records. Copy it if you need it after the current event. If nothing is found, the reference is to a
// shared null Variant. A meeting can have thousands of users, so call GetMembersModel() once and reuse the pointer.
namespace velmo_common::utils::member {

// Returns null if the client has no members model. The functions below accept null and then find nothing.
VELMO_EXPORT framework::Model* GetMembersModel();

// ---- Finding a user by index or id ----

VELMO_EXPORT const Variant& GetUserInfo(framework::Model* members, int64_t index);
VELMO_EXPORT const Variant& GetUserInfo(framework::Model* members, const std::string& user_id);
VELMO_EXPORT const Variant& GetUserInfoByStreamId(framework::Model* members, const std::string& stream_id);

// Returns the record as it was before the change that the current event reports.
VELMO_EXPORT const Variant& GetOldUserInfo(framework::Model* members, int64_t index);

VELMO_EXPORT const Variant& GetAdditionalUserInfo(framework::Model* members, int64_t index);

// These return the record of a person who has been invited to the meeting.
VELMO_EXPORT const Variant& GetInviteInfoByIndex(framework::Model* members, int64_t index);
VELMO_EXPORT const Variant& GetInviteInfoByUserId(framework::Model* members, const std::string& user_id);

VELMO_EXPORT const Variant& GetUserOrInviteInfoByIndex(framework::Model* members, int64_t index);

// Returns kUserTypeNone if the index is unknown.
VELMO_EXPORT velmo::Members::UserType GetUserTypeByIndex(framework::Model* members, int64_t index);

// Returns kUserStatusInMeeting even for an unknown index.
VELMO_EXPORT velmo::Members::UserStatus GetUserStatusByIndex(framework::Model* members, int64_t index);

// These return whether the user has left. GetUserInfo() may still return the record.
VELMO_EXPORT bool IsUserRemoved(framework::Model* members, int64_t index);
VELMO_EXPORT bool IsUserRemoved(framework::Model* members, const std::string& user_id);

VELMO_EXPORT void RefreshUserOrgInfo(framework::Model* members, int64_t index);

// These return the index as an integer, or a null Variant if the user is unknown.
VELMO_EXPORT Variant GetUserIndex(const std::string& user_id);
VELMO_EXPORT Variant GetUserIndexByStreamId(const std::string& stream_id);

// Copies the user's record into `user`. Returns false if there is no such user.
VELMO_EXPORT bool GetUserInfoByUniqueId(const std::string& unique_id, Variant* user);

// These are deprecated. Use GetUserInfoByUniqueId().
VELMO_EXPORT bool GetUserInfoByAppIdAndAppUid(const std::string& app_id, const std::string& app_uid, Variant& user);
VELMO_EXPORT bool GetUserInfoByAppUid(const std::string& app_uid, Variant& user);

// ---- All users ----

// These return an array of the users' indexes, and the number of users. `hidden` is a bit mask: users whose
// "user_invisible" has any of its bits are left out.
VELMO_EXPORT Variant GetUserIndexList(velmosdk::InMeetingUserInvisible hidden = {});
VELMO_EXPORT int GetUserCount(velmosdk::InMeetingUserInvisible hidden = {});

VELMO_EXPORT Variant GetInviteUserIndexList();
VELMO_EXPORT int64_t GetInviteUserListSize();
VELMO_EXPORT Variant GetWebinarShowInviteList();

using UserVisitor = std::function<void(const Variant& user, bool& stop)>;

// Returns true if `a` sorts before `b`.
using UserOrder = std::function<bool(const Variant& a, const Variant& b)>;

// These call `visitor` for each user until it sets `stop`. An unknown user is passed as a null record.
VELMO_EXPORT void EnumerateUserList(const UserVisitor& visitor, velmosdk::InMeetingUserInvisible hidden = {});
VELMO_EXPORT void EnumInMeetingUsers(const Variant& indexes, const UserVisitor& visitor);

// Like EnumInMeetingUsers(), but `users` is an array of records.
VELMO_EXPORT void EnumInRoomUsers(const Variant& users, const UserVisitor& visitor);

// Removes the users that match `predicate`, or only the first match if `first_only` is set. Does nothing if `predicate`
// is empty.
VELMO_EXPORT void FilterUserIndexList(Variant& indexes, bool first_only,
                                      const std::function<bool(const Variant& user)>& predicate);

// Returns the position of `index` in `indexes`, or -1 if it is not there.
VELMO_EXPORT int IndexInUserList(const Variant& indexes, const Variant& index);

// Sorts the indexes in member list order (see CompareSortUser()).
VELMO_EXPORT void SortUser(VariantArray& indexes);

// Sorts the indexes by `order`, or in member list order if `order` is empty. The sort is stable.
VELMO_EXPORT void SortUserIndexList(Variant& indexes, const UserOrder& order);

// Inserts `index` into a list that is sorted by `order`, before any equal users, and returns its position. An empty
// `order` means member list order.
VELMO_EXPORT int InsertToUserList(Variant& indexes, const Variant& index, const UserOrder& order);

// ---- The local user ----

// Writes the local user's whole record into `user`. Leaves it unchanged if the local user is unknown.
VELMO_EXPORT void GetSelfInfo(Variant* user);

// These return an empty string or 0 if the value is unknown.
VELMO_EXPORT std::string GetSelfUserID();
VELMO_EXPORT std::string GetSelfUniqueId();
VELMO_EXPORT std::string GetSelfAppId();
VELMO_EXPORT std::string GetSelfAppUid();
VELMO_EXPORT int GetSelfInstanceId();
VELMO_EXPORT uint64_t GetSelfTinyID();
VELMO_EXPORT velmosdk::RoleType GetSelfRoleType();

// ---- Host, screen and waiting room ----

// Leaves both arguments unchanged if the host is unknown.
VELMO_EXPORT void GetHostAppIdAndAppUid(std::string& app_id, std::string& app_uid);

VELMO_EXPORT std::string GetHostAppId();
VELMO_EXPORT std::string GetHostAppUid();

// Returns the user index of the extra entry that represents the shared screen, or -1 if no screen is shared.
VELMO_EXPORT Variant GetScreenIndex();

VELMO_EXPORT uint64_t GetWaitingMemberCount();
VELMO_EXPORT bool IsInWaitingRoomHostList(const std::string& user_id);

// Sets "nickname" in `user`, which must not be null. Returns false if the account is not in the waiting room.
VELMO_EXPORT bool GetNicknameFromWaitingRoomByAppIdUid(const std::string& app_id, const std::string& app_uid,
                                                       Variant* user);

}  // namespace velmo_common::utils::member
