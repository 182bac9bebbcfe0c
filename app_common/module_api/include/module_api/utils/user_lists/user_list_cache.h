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

// The participants of the meeting, kept by the client's members module from the platform's member events. Each gets a
// user index, from 1 upwards and never used twice: who comes back is a new user.
//
// The cache keeps the records that it is given, not copies, and adds keys to them. A record that comes back as a
// reference is good until that user's next change. Where nothing is found, it is the shared null. No lock: its owner's
// thread only.
class VELMO_EXPORT UserListCache {
 public:
  using Users = std::vector<std::shared_ptr<Variant>>;

  // ---- Changes ----
  // Answer the indexes of the users concerned, in the order of `users`; null when there are none.

  Variant UserListChanged(Members::MembersEvent event, const Users& users);
  // An update replaces the whole record; only organization, pin and pinyin live on when it doesn't bring them.
  Variant AddOrUpdateUsers(const Users& users);
  Variant RemoveUsers(const Users& users);  // they can be looked up until the next removal

  // `users` is an array of the people in the waiting room, or null. Only their nicknames are kept.
  void WaitingUserListChanged(Members::MembersEvent event, const Variant* users);

  // ---- Look-ups ----

  const Variant& GetVariant(int64_t index) const;
  const Variant& GetVariant(const std::string& user_id) const;
  const Variant& GetVariantByStreamId(const std::string& stream_id) const;
  const Variant& GetOldVariant(int64_t index) const;       // before the latest update; null for others than it touched
  int64_t GetUserIndex(const std::string& user_id) const;  // -1: unknown
  int64_t GetUserIndexByStreamId(const std::string& stream_id) const;   // -1: unknown
  int64_t GetScreenIndex() const { return screen_info_.screen_index; }  // -1: no shared screen
  void GetIndexList(Variant& indexes) const;                            // an array, in order of arrival
  bool IsUserRemoved(const std::string& user_id) const;                 // also true for a user who was never there
  bool IsUserRemoved(int64_t index) const;
  std::string GetNicknameByAppIdAndAppUid(const std::string& app_id, const std::string& app_uid) const;
  bool IsHasOrgInfo(const std::string& user_id) const;

  // ---- Single keys; nothing happens when the user is unknown ----

  void RemoveOrgInfo(const std::string& user_id);
  void UpdateLeftReason(const std::string& user_id, int reason);
  void UpdateLockUserViewActiveInfo(const std::string& previous_user_id, const std::string& user_id, bool active);
  void UpdateStreamActiveInfo(const std::string& user_id, const std::string& stream_id, bool active);

 protected:
  // Keeps an entry of its own for the screen that `owner` shares, or drops it when `user` shares none. There is one at
  // the most; it isn't in the index list. Answers its index, or -1.
  int64_t AddUserMediaInfo(int64_t owner, const Variant& user);

 private:
  using Records = std::map<int64_t, std::shared_ptr<Variant>>;  // by user index
  using Indexes = std::map<std::string, int64_t>;
  using Nicknames = std::vector<std::pair<int64_t, std::string>>;  // with the user index, the latest last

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
  void RemoveNickname(const std::string& account, int64_t index);
  Variant* FindRecord(int64_t index) const;
  Variant* FindRecord(const std::string& user_id) const { return FindRecord(GetUserIndex(user_id)); }

  int64_t next_user_index_ = 1;
  Records old_user_index_var_map_;      // before the latest update
  Records removed_user_index_var_map_;  // by the latest removal
  Records user_index_var_map_;          // current users and the screen
  Indexes user_id_index_map_;
  Indexes removed_user_id_index_map_;
  Indexes stream_id_index_map_;
  std::map<std::string, Nicknames> nickname_map_;  // by account: somebody may take part on several devices
  std::map<std::string, std::string> waiting_nickname_map_;
  Variant user_index_list_{VariantType::kArray};
  ScreenInfo screen_info_;
};

}  // namespace velmo
