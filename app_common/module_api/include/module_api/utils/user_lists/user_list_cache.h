#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/client_types.h"

namespace velmo {

// Stores the participants of the meeting. The client's members module fills it from the SDK's member events. Each user
// gets an index, counting from 1. Indexes are never reused, so a user who rejoins gets a new one.
//
// The cache shares ownership of the records passed to it, and adds keys to them. A record that is returned by reference
// is valid until that user next changes or, if the user was removed, until the next RemoveUsers(). If nothing is found,
// the reference is to a shared null Variant. Not thread-safe.
class VELMO_EXPORT UserListCache {
 public:
  using Users = std::vector<std::shared_ptr<Variant>>;

  // ---- Changes ----
  // These return the indexes of the affected users in the order of `users`, or null if there are none.

  Variant UserListChanged(Members::MembersEvent event, const Users& users);

  // An update replaces the whole record, except that organization and pin fields are kept if it omits them.
  // "is_visitor" always keeps its first value, and "nickname_pinyin" changes only with the nickname.
  Variant AddOrUpdateUsers(const Users& users);

  // Removed users can still be looked up until the next call of this function.
  Variant RemoveUsers(const Users& users);

  // Updates the nicknames of the users in the waiting room. `users` is an array of records, or null.
  void WaitingUserListChanged(Members::MembersEvent event, const Variant* users);

  // ---- Look-ups ----

  const Variant& GetVariant(int64_t index) const;
  const Variant& GetVariant(const std::string& user_id) const;
  const Variant& GetVariantByStreamId(const std::string& stream_id) const;

  // Returns the record as it was before the latest AddOrUpdateUsers(), or null if that call did not update the user.
  // The reference is valid until the next AddOrUpdateUsers().
  const Variant& GetOldVariant(int64_t index) const;

  // These return -1 if the user is unknown.
  int64_t GetUserIndex(const std::string& user_id) const;
  int64_t GetUserIndexByStreamId(const std::string& stream_id) const;

  // Returns the index of the screen entry that AddUserMediaInfo() stored, or -1 if there is none.
  int64_t GetScreenIndex() const { return screen_info_.screen_index; }

  // Sets `indexes` to an array of the current users, in order of arrival.
  void GetIndexList(Variant& indexes) const;

  // These also return true for a user who never joined.
  bool IsUserRemoved(const std::string& user_id) const;
  bool IsUserRemoved(int64_t index) const;

  std::string GetNicknameByAppIdAndAppUid(const std::string& app_id, const std::string& app_uid) const;
  bool IsHasOrgInfo(const std::string& user_id) const;

  // ---- Updating single keys. These do nothing if the user is unknown. ----

  void RemoveOrgInfo(const std::string& user_id);
  void UpdateLeftReason(const std::string& user_id, int reason);
  void UpdateLockUserViewActiveInfo(const std::string& previous_user_id, const std::string& user_id, bool active);
  void UpdateStreamActiveInfo(const std::string& user_id, const std::string& stream_id, bool active);

 protected:
  // Stores a separate entry for the screen that `owner` shares, and returns its index. If `user` is not sharing,
  // removes the owner's entry and returns -1. There is at most one screen entry, and it is not in the index list.
  int64_t AddUserMediaInfo(int64_t owner, const Variant& user);

 private:
  using Records = std::map<int64_t, std::shared_ptr<Variant>>;  // By user index.
  using Indexes = std::map<std::string, int64_t>;

  // The nicknames of each account, which may have joined from several devices: {user id, nickname}, most recent last.
  using Nicknames = std::map<std::string, std::vector<std::pair<std::string, std::string>>>;

  struct ScreenInfo {
    int64_t screen_index = -1;
    int64_t owner_user_index = -1;
  };

  int64_t AddUser(const std::shared_ptr<Variant>& user);
  void ReplaceUser(int64_t index, const std::shared_ptr<Variant>& user);
  void CheckIfStreamIdChanged(int64_t index);
  int64_t SetScreenOnVariant(int64_t owner, std::shared_ptr<Variant> screen);
  void AddStreamIdMap(const std::string& stream_id, int64_t index);
  void RemoveStreamIdMap(const std::string& stream_id, int64_t index);
  static void AddNickname(Nicknames& nicknames, const Variant& user);
  static void RemoveNickname(Nicknames& nicknames, const Variant& user);
  Variant* FindRecord(int64_t index) const;
  Variant* FindRecord(const std::string& user_id) const { return FindRecord(GetUserIndex(user_id)); }

  int64_t next_user_index_ = 1;
  Records old_user_index_var_map_;      // Records before the latest update.
  Records removed_user_index_var_map_;  // Users dropped by the latest removal.
  Records user_index_var_map_;          // Current users and the shared screen.
  Indexes user_id_index_map_;
  Indexes removed_user_id_index_map_;
  Indexes stream_id_index_map_;
  Nicknames nickname_map_;
  Nicknames waiting_nickname_map_;
  Variant user_index_list_{VariantType::kArray};
  ScreenInfo screen_info_;
};

}  // namespace velmo
