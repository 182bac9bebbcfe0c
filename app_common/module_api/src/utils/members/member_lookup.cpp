/*
 * Finds, lists and orders users through the members model. Lists mostly hold integer indexes,
 * which are resolved to records through GetUserInfo() when a visitor, predicate or order needs
 * them. Record getters return a reference to what the model points at, or the shared empty Variant
 * if there is nothing. InsertToUserList() searches by bisection, so it relies on a list already
 * sorted in the same order. The last functions ask about the local user, the host and the waiting
 * room.
 */
#include "module_api/utils/members/member_lookup.h"

#include <algorithm>
#include <functional>
#include <utility>
#include <vector>

#include "framework/models/members.h"
#include "framework/models/self_info.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/process_singleton.h"
#include "module_api/utils/members/user_record.h"
#include "utils/members/sort_key.h"

namespace velmo_common::utils::member {
namespace {

// An invalid user index is reported once per process.
struct InvalidIndexReport {
  bool is_sent = false;
};

namespace calls = models::members;
namespace self = models::self_info;

// Given to the model as the default answer, so that AskIndex() can tell an unknown user from index
// 0.
constexpr int64_t kUnknownIndex = -1;
constexpr velmo::Members::UserType kThirdType{2};  // Neither in the meeting nor invited.
constexpr velmo::Members::UserStatus kThirdStatus{2};
constexpr char kDeprecated[] = "The API being deprecated! please use GetUserInfoByUniqueId.";

// A missing model, a failed call and a null pointer all lead to the shared empty Variant, so
// callers get a valid reference in every case. The record itself is not copied and not owned here:
// copy it if it must outlive the model's own record.
const Variant& AskRecord(framework::Model* members, calls::Call function, const Variant& key) {
  Variant record(VariantType::kPointer);
  if (!members || !members->Call(function, &key, &record) || !record.AsPtr()) return framework::GetEmptyVariant();
  return *static_cast<const Variant*>(record.AsPtr());
}

const Variant& RecordOf(framework::Model* members, const Variant& index) {
  return GetUserInfo(members, index.AsInteger());
}

// The result starts as an empty array, so callers can still iterate over it if the call does not
// fill it.
Variant AskArray(calls::Call function, const Variant& parameter = Variant::Null()) {
  Variant array(VariantType::kArray);
  CallModel(function, parameter, &array);
  return array;
}

// Turns the -1 answer into a null Variant, so that it cannot be mistaken for an index.
Variant AskIndex(calls::Call function, const std::string& id) {
  const Variant index = AskModel<Variant>(function, kUnknownIndex, id);
  return index.AsInteger() == kUnknownIndex ? Variant() : index;
}

// False also stands for a missing model or a failed call, so it does not prove that the user is
// still there.
bool AskIsRemoved(framework::Model* members, const Variant& key) {
  Variant removed = false;
  return members && members->Call(calls::kIsUserRemoved, &key, &removed) && removed.AsBoolean();
}

// Only logs. The callers go on and ask the model with the empty id.
void LogEmptyId(const std::string& user_id) {
  if (user_id.empty()) VELMO_LOG(Error) << "user_id is " << user_id;
}

// Sorts stably. Builds each user's key once instead of in every comparison, because the lists can be long.
template <class Key, class Less>
void SortByKey(VariantArray& indexes, const Less& less) {
  framework::Model* members = GetMembersModel();
  std::vector<std::pair<Key, Variant>> users;
  users.reserve(indexes.size());
  // std::move() is only a cast here. The index is moved when the pair is constructed, after the
  // key has been made from it, so the order in which the arguments are evaluated does not matter.
  for (Variant& index : indexes) users.emplace_back(Key(RecordOf(members, index)), std::move(index));
  std::stable_sort(users.begin(), users.end(), [&](const auto& a, const auto& b) { return less(a.first, b.first); });
  // Writes the indexes back over the moved-from elements. Both sequences have the same length, so
  // the array needs no resizing.
  std::transform(users.begin(), users.end(), indexes.begin(), [](auto& user) { return std::move(user.second); });
}

}  // namespace

framework::Model* GetMembersModel() { return framework::module::GetAppModuleModel(models::kMembers); }

// ---- Finding a user by index or id ----

const Variant& GetUserInfo(framework::Model* members, int64_t index) {
  return AskRecord(members, calls::kGetUser, index);
}

const Variant& GetUserInfo(framework::Model* members, const std::string& user_id) {
  LogEmptyId(user_id);
  return AskRecord(members, calls::kGetUser, user_id);
}

const Variant& GetUserInfoByStreamId(framework::Model* members, const std::string& stream_id) {
  // An empty stream id never reaches the model, unlike an empty user id, which is logged and still
  // looked up.
  if (stream_id.empty()) return framework::GetEmptyVariant();
  return AskRecord(members, calls::kGetUserByStreamId, stream_id);
}

const Variant& GetOldUserInfo(framework::Model* members, int64_t index) {
  return AskRecord(members, calls::kGetPreviousUser, index);
}

const Variant& GetAdditionalUserInfo(framework::Model* members, int64_t index) {
  // Given an index, this model function returns the additional record instead of the index list.
  return AskRecord(members, calls::kGetUserIndexes, index);
}

const Variant& GetInviteInfoByIndex(framework::Model* members, int64_t index) {
  return AskRecord(members, calls::kGetInvitedUser, index);
}

const Variant& GetInviteInfoByUserId(framework::Model* members, const std::string& user_id) {
  return AskRecord(members, calls::kGetInvitedUserById, user_id);
}

// Meeting users and invited users are kept behind different model functions, so the type has to be
// known before the record can be asked for. Any other type gives the empty Variant.
const Variant& GetUserOrInviteInfoByIndex(framework::Model* members, int64_t index) {
  switch (GetUserTypeByIndex(members, index)) {
    case velmo::Members::kUserTypeMeeting:
      return GetUserInfo(members, index);
    case velmo::Members::kUserTypeInvited:
      return GetInviteInfoByIndex(members, index);
    default:
      return framework::GetEmptyVariant();
  }
}

velmo::Members::UserType GetUserTypeByIndex(framework::Model* members, int64_t index) {
  const Variant parameter = index;
  Variant entry;
  const bool found = members && members->Call(calls::kGetEntryType, &parameter, &entry);
  // A missing model or a failed call gives type 0, which callers cannot tell from a real answer of
  // 0.
  return static_cast<velmo::Members::UserType>(found ? entry.GetInt32("type") : 0);
}

// Derived from the type alone: every type except invited and kThirdType counts as being in the
// meeting.
velmo::Members::UserStatus GetUserStatusByIndex(framework::Model* members, int64_t index) {
  const velmo::Members::UserType type = GetUserTypeByIndex(members, index);
  if (type == velmo::Members::kUserTypeInvited) return velmo::Members::kUserStatusInvited;
  return type == kThirdType ? kThirdStatus : velmo::Members::kUserStatusInMeeting;
}

bool IsUserRemoved(framework::Model* members, int64_t index) { return AskIsRemoved(members, index); }

bool IsUserRemoved(framework::Model* members, const std::string& user_id) {
  LogEmptyId(user_id);
  return AskIsRemoved(members, user_id);
}

void RefreshUserOrgInfo(framework::Model* members, int64_t index) {
  const Variant parameter = index;
  if (members) members->Call(calls::kRefreshUserOrganization, &parameter);
}

Variant GetUserIndex(const std::string& user_id) { return AskIndex(calls::kGetUserIndex, user_id); }

Variant GetUserIndexByStreamId(const std::string& stream_id) {
  return stream_id.empty() ? Variant() : AskIndex(calls::kGetUserIndexByStreamId, stream_id);
}

// The result of the model call is returned, so check it before reading `user`.
bool GetUserInfoByUniqueId(const std::string& unique_id, Variant* user) {
  if (!user) {
    VELMO_LOG(Error) << "get user info by unique id failed!";
    return false;
  }
  return CallModel(calls::kGetUserByUniqueId, VariantMap{{"unique_id", unique_id}}, user);
}

bool GetUserInfoByAppIdAndAppUid(const std::string& app_id, const std::string& app_uid, Variant& user) {
  VELMO_LOG(Notice) << kDeprecated;
  // Both ids are needed. If either is empty, `user` is left as it was and the model is not asked.
  if (app_id.empty() || app_uid.empty()) {
    VELMO_LOG(Error) << "empty app uid or app id: app_uid = " << app_uid << ", app_id = " << app_id;
    return false;
  }
  return CallModel(calls::kGetUserByAppIdAndUid, VariantMap{{"app_id", app_id}, {"app_uid", app_uid}}, &user);
}

bool GetUserInfoByAppUid(const std::string& app_uid, Variant& user) {
  VELMO_LOG(Notice) << kDeprecated;
  if (app_uid.empty()) {
    VELMO_LOG(Error) << "get user info by app_uid failed! app_uid error!";
    return false;
  }
  return CallModel(calls::kGetUserByAppUid, VariantMap{{"app_uid", app_uid}}, &user);
}

// ---- All users ----

Variant GetUserIndexList(velmosdk::InMeetingUserInvisible hidden) {
  // A zero filter is sent as no parameter at all, not as a "source_type" of 0. GetUserCount() does
  // the same, so that the count and the list are asked for in the same way.
  if (hidden == 0) return AskArray(calls::kGetUserIndexes);
  return AskArray(calls::kGetUserIndexes, VariantMap{{"source_type", hidden}});
}

int GetUserCount(velmosdk::InMeetingUserInvisible hidden) {
  if (hidden == 0) return ReadModelAnswer<int>(calls::kGetUserCount);
  return ReadModelAnswer(calls::kGetUserCount, 0, VariantMap{{"source_type", hidden}});
}

Variant GetInviteUserIndexList() { return AskArray(calls::kGetInvitedUserIndexes); }
int64_t GetInviteUserListSize() { return ReadModelAnswer<int64_t>(calls::kGetInvitedUserCount); }
Variant GetWebinarShowInviteList() { return AskArray(calls::kGetWebinarInvitedUsers); }

// The index list is fetched once, before the first visit. The visitor ends the walk by setting
// `stop`, which is read after each visit.
void EnumerateUserList(const UserVisitor& visitor, velmosdk::InMeetingUserInvisible hidden) {
  if (!visitor) return;
  const Variant indexes = GetUserIndexList(hidden);
  framework::Model* members = GetMembersModel();
  bool stop = false;
  for (const Variant& index : indexes.AsArray()) {
    visitor(RecordOf(members, index), stop);
    if (stop) return;
  }
}

void EnumInMeetingUsers(const Variant& indexes, const UserVisitor& visitor) {
  if (!visitor) return;
  framework::Model* members = GetMembersModel();
  bool stop = false;
  for (const Variant& index : indexes.AsArray()) {
    const Variant& user = RecordOf(members, index);
    // A user without a record is logged but still visited, so the visitor must cope with a null
    // record.
    if (user.IsNull()) VELMO_LOG(Error) << "user_info is null";
    visitor(user, stop);
    if (stop) return;
  }
}

// The elements are the user records themselves, not indexes, so no model lookup takes place.
void EnumInRoomUsers(const Variant& users, const UserVisitor& visitor) {
  if (!visitor) return;
  bool stop = false;
  for (const Variant& user : users.AsArray()) {
    if (user.IsNull()) VELMO_LOG(Error) << "user_info is null";
    visitor(user, stop);
    if (stop) return;
  }
}

// Removes the users for whom `predicate` returns true and keeps the others in order. If it is true
// for 7 and 9, the list [4, 7, 9] becomes [4], or [4, 9] with `first_only`.
void FilterUserIndexList(Variant& indexes, bool first_only, const std::function<bool(const Variant&)>& predicate) {
  if (!predicate) return;
  VariantArray& array = indexes.AsArray();
  const auto matches = [&, members = GetMembersModel()](const Variant& index) {
    return predicate(RecordOf(members, index));
  };
  if (!first_only) {
    array.erase(std::remove_if(array.begin(), array.end(), matches), array.end());
    return;
  }
  const auto first = std::find_if(array.begin(), array.end(), matches);
  if (first != array.end()) array.erase(first);
}

// Returns the first position, or -1 if the index is absent: looking for 8 in [5, 8, 8] gives 1.
// The list need not be sorted.
int IndexInUserList(const Variant& indexes, const Variant& index) {
  const VariantArray& array = indexes.AsArray();
  const auto found = std::find_if(array.begin(), array.end(), [wanted = index.AsInteger()](const Variant& candidate) {
    return candidate.AsInteger() == wanted;
  });
  return found == array.end() ? -1 : static_cast<int>(found - array.begin());
}

void SortUser(VariantArray& indexes) { SortByKey<SortKey>(indexes, std::less<>()); }

void SortUserIndexList(Variant& indexes, const UserOrder& order) {
  VariantArray& array = indexes.AsArray();
  // Only the first element is checked, as a sample of the whole list. A list that fails is left
  // unsorted.
  if (!array.empty() && !array.front().IsInteger()) {
    VELMO_LOG(Error) << "user index shoule be integer, plase check";
    bool& is_reported = ProcessSingleton<InvalidIndexReport>::Get().is_sent;
    // std::exchange() sets the flag and returns its old value, so the first bad list sends the
    // event and later ones are only logged.
    if (!std::exchange(is_reported, true)) analytics::LogEvent("e#user_list_index_invalid");
    return;
  }
  // target() gives a pointer only if `order` holds a plain function of exactly this type. That
  // reveals the default order, which SortUser() handles with a SortKey built once for each user. A
  // lambda that merely calls CompareSortUser is not recognized and is sorted through the general
  // path below.
  const auto* function = order.target<bool (*)(const Variant&, const Variant&)>();
  if (!order || (function && *function == CompareSortUser)) return SortUser(array);
  // These keys are references to the model's records, so `order` must not cause the model to move
  // or drop records while the sort runs.
  SortByKey<std::reference_wrapper<const Variant>>(array, order);
}

// `indexes` must already be sorted by the same `order`, or the bisection may return a wrong place.
// An empty `order` means CompareSortUser, as in SortUserIndexList().
int InsertToUserList(Variant& indexes, const Variant& index, const UserOrder& order) {
  if (!order) return InsertToUserList(indexes, index, CompareSortUser);
  framework::Model* members = GetMembersModel();
  const Variant& user = RecordOf(members, index);
  const VariantArray& array = std::as_const(indexes).AsArray();
  // Finds the first user who is not ordered before the new one, so the new user goes ahead of
  // equal ones. With users ranked [1, 3, 3, 5], a new 3 gets position 1.
  const auto place = std::partition_point(array.begin(), array.end(),
                                          [&](const Variant& other) { return order(RecordOf(members, other), user); });
  // The offset is taken before Insert(), which may reallocate the array and invalidate `place`.
  const int position = static_cast<int>(place - array.begin());
  indexes.Insert(position, index);
  return position;
}

// ---- The local user ----

void GetSelfInfo(Variant* user) { CallModel(calls::kGetSelf, Variant::Null(), user); }

// These ask for a Variant, because this model expects a result that starts as null.
std::string GetSelfUserID() { return AskModel<Variant>(self::kGetUserId).AsStr(); }
std::string GetSelfUniqueId() { return AskModel<Variant>(self::kGetUniqueId).AsStr(); }
std::string GetSelfAppId() { return AskModel<Variant>(self::kGetAppId).AsStr(); }
std::string GetSelfAppUid() { return AskModel<Variant>(self::kGetAppUid).AsStr(); }
int GetSelfInstanceId() { return AskModel<Variant>(self::kGetInstanceId).AsInt32(); }
uint64_t GetSelfTinyID() { return AskModel<Variant>(self::kGetTinyId).AsUint64(); }
velmosdk::RoleType GetSelfRoleType() {
  return static_cast<velmosdk::RoleType>(AskModel<Variant>(self::kGetRoleType).AsInt32());
}

// ---- Host, screen and waiting room ----

void GetHostAppIdAndAppUid(std::string& app_id, std::string& app_uid) {
  const auto host = ReadModelAnswer<Variant>(calls::kGetHostIdentity);
  // Without a host map, both strings keep their values. GetHostAppId() and GetHostAppUid() start
  // from empty strings, so they return an empty string in that case.
  if (!host.IsMap()) return;
  app_id = host.GetString("app_id");
  app_uid = host.GetString("app_uid");
}

std::string GetHostAppId() {
  std::string app_id, app_uid;
  GetHostAppIdAndAppUid(app_id, app_uid);
  return app_id;
}

std::string GetHostAppUid() {
  std::string app_id, app_uid;
  GetHostAppIdAndAppUid(app_id, app_uid);
  return app_uid;
}

Variant GetScreenIndex() { return ReadModelAnswer<Variant>(calls::kGetScreenIndex); }

uint64_t GetWaitingMemberCount() { return ReadModelAnswer<uint64_t>(calls::kGetWaitingRoomUserCount); }

bool IsInWaitingRoomHostList(const std::string& user_id) {
  if (user_id.empty()) return false;
  bool found = false;
  // Setting `found` and `stop` together ends the walk at the first match. Otherwise the next user
  // would set `found` back to false.
  EnumInRoomUsers(AskArray(calls::kGetWaitingRoomHosts),
                  [&](const Variant& user, bool& stop) { found = stop = user.GetString("user_id") == user_id; });
  return found;
}

bool GetNicknameFromWaitingRoomByAppIdUid(const std::string& app_id, const std::string& app_uid, Variant* user) {
  bool found = false;
  EnumInRoomUsers(AskArray(calls::kGetWaitingRoomUsers), [&](const Variant& waiting, bool& stop) {
    found = stop = waiting.GetString("app_uid") == app_uid && waiting.GetString("app_id") == app_id;
    // `user` must not be null, because a match writes through it. Only the nickname is set, and
    // without a match `user` stays unchanged.
    if (found) user->Set("nickname", waiting.GetString("nickname"));
  });
  return found;
}

}  // namespace velmo_common::utils::member
