/*
 * Caches meeting users under integer indexes and finds them by user id, stream id or account.
 * UserListChanged() is the entry for member events and returns the indexes concerned, while
 * waiting users contribute only nicknames. The maps describe the same records and must change
 * together. The replaced records of the latest update and the users of the latest removal are kept
 * until the next such batch, so that both can still be read. A shared screen is a separate entry
 * in the same index map.
 */
#include "module_api/utils/user_lists/user_list_cache.h"

#include <algorithm>
#include <utility>

#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/members/user_record.h"
#include "module_api/utils/text/pinyin.h"
#include "util/convert.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;

constexpr int64_t kNoIndex = -1;
constexpr int kScreenLevel = 2;

// Returns the key by which a nickname is sorted and searched.
std::string NicknamePinyin(const Variant& user) {
  constexpr bool kFirstReading = true;
  return ConvertChineseToPinyin(util::convert::ToLower(user.GetString("nickname")), kFirstReading);
}

// Copies `key` from `stored` to `user` if only `stored` has it. Returns whether it did.
template <class T>
bool Keep(const char* key, const Variant& stored, Variant& user) {
  if (user.Has(key) || !stored.Has(key)) return false;
  user.Set(key, VariantAs<T>(stored.Get(key)));
  return true;
}

template <class T>
void KeepPin(const char* key, const Variant& stored, Variant& user) {
  if (Keep<T>(key, stored, user)) VELMO_LOG(Error) << "PinUser, new update has no pin info";
}

// Carries over the fields that an update may omit although they are still valid.
void UpdateUser(const Variant& stored, Variant& user) {
  Keep<bool>("show_org_info", stored, user);
  Keep<std::string>("org_info_txt", stored, user);
  Keep<bool>("has_department", stored, user);
  Keep<std::string>("company_name", stored, user);
  // Unlike the fields above, the stored value wins here even if the update brings its own.
  if (stored.Has("is_visitor")) user.Set("is_visitor", stored.GetBoolean("is_visitor"));
  if (stored.Has("nickname_pinyin")) {
    // The pinyin is converted again only if the nickname changed; otherwise the stored text is
    // reused. Any value in the update is overwritten.
    const bool same_name = stored.GetString("nickname") == user.GetString("nickname");
    user.Set("nickname_pinyin", same_name ? stored.GetString("nickname_pinyin") : NicknamePinyin(user));
  }
  KeepPin<bool>("is_pin", stored, user);
  KeepPin<int64_t>("pin_index", stored, user);
  Keep<int32_t>("corp_certify_status", stored, user);
}

// Returns an empty string if either id is empty.
std::string AccountKey(const std::string& app_id, const std::string& app_uid) {
  // The empty result means that the user has no account to be found by, and AddNickname() stores
  // nothing for it.
  return app_id.empty() || app_uid.empty() ? std::string() : app_id + "_" + app_uid;
}

std::string AccountKey(const Variant& user) { return AccountKey(user.GetString("app_id"), user.GetString("app_uid")); }

int64_t FindIndex(const std::map<std::string, int64_t>& indexes, const std::string& id) {
  const auto found = indexes.find(id);
  return found == indexes.end() ? kNoIndex : found->second;
}

}  // namespace

Variant UserListCache::UserListChanged(Members::MembersEvent event, const Users& users) {
  switch (event) {
    case Members::kMembersEventAdded:
    case Members::kMembersEventUpdated:
    case Members::kMembersEventRefreshed:
      return AddOrUpdateUsers(users);
    case Members::kMembersEventRemoved:
      return RemoveUsers(users);
    default:
      return Variant();
  }
}

Variant UserListCache::AddOrUpdateUsers(const Users& users) {
  // Old records are kept for one batch only, so GetOldVariant() finds just the users replaced by
  // the latest call.
  old_user_index_var_map_.clear();
  Variant touched;
  for (const std::shared_ptr<Variant>& user : users) {
    if (!user) continue;
    user->Set("status", 0);
    user->Set("is_bot", user->GetInt32("instance_id") == member::kBotInstance);

    // Looks only among present users. Someone who left and comes back is therefore added under a
    // new index.
    int64_t index = FindIndex(user_id_index_map_, user->GetString("user_id"));
    if (index == kNoIndex) {
      index = AddUser(user);
    } else {
      ReplaceUser(index, user);
    }
    touched.Add(index);

    // An update without a nickname leaves the name stored earlier in place.
    if (!user->GetString("nickname").empty()) AddNickname(nickname_map_, *user);
  }
  return touched;
}

int64_t UserListCache::AddUser(const std::shared_ptr<Variant>& user) {
  // Indexes only count up, and shared screens draw from the same counter, so a later user does not
  // take over the index of one who left.
  const int64_t index = next_user_index_++;
  const std::string user_id = user->GetString("user_id");
  user_id_index_map_[user_id] = index;
  VELMO_LOG(Trace) << " bind user_id=" << user_id << " with user_index=" << index;
  if (!user->Has("nickname_pinyin")) user->Set("nickname_pinyin", NicknamePinyin(*user));
  user->Set("user_index", index);
  // Stores the caller's shared record, not a copy. The fields set here are therefore visible to
  // the caller too.
  user_index_var_map_[index] = user;
  user_index_list_.Add(index);
  AddStreamIdMap(user->GetString("stream"), index);
  return index;
}

void UserListCache::ReplaceUser(int64_t index, const std::shared_ptr<Variant>& user) {
  std::shared_ptr<Variant>& stored = user_index_var_map_[index];
  // Must run before the records are exchanged, while `stored` still refers to the previous one.
  UpdateUser(*stored, *user);
  user->Set("user_index", index);
  // Moves the previous record to the old map and the new one into its place.
  // CheckIfStreamIdChanged() reads both and has to come afterwards.
  old_user_index_var_map_[index] = std::exchange(stored, user);
  CheckIfStreamIdChanged(index);
}

void UserListCache::CheckIfStreamIdChanged(int64_t index) {
  const std::string previous = GetOldVariant(index).GetString("stream");
  const std::string current = GetVariant(index).GetString("stream");
  if (previous == current) return;
  // The previous stream must be unmapped, or a look-up by it would still lead to this user.
  RemoveStreamIdMap(previous, index);
  AddStreamIdMap(current, index);
}

Variant UserListCache::RemoveUsers(const Users& users) {
  // Only the latest batch of removed users stays readable; those of earlier batches are forgotten
  // here.
  removed_user_index_var_map_.clear();
  removed_user_id_index_map_.clear();
  Variant removed;
  for (const std::shared_ptr<Variant>& user : users) {
    // A null entry is treated like an unknown user and skipped.
    const auto known = user ? user_id_index_map_.find(user->GetString("user_id")) : user_id_index_map_.end();
    if (known == user_id_index_map_.end()) continue;
    const int64_t index = known->second;
    // Uses the cached record rather than the one in the event, because the maps were filled from
    // the cached data.
    const Variant& stored = GetVariant(index);
    RemoveStreamIdMap(stored.GetString("stream"), index);
    RemoveNickname(nickname_map_, stored);
    // Moves the map nodes without copying the records. Extracting `known` invalidates it as an
    // iterator into the current map, so the index was read from it beforehand.
    removed_user_index_var_map_.insert(user_index_var_map_.extract(index));
    removed_user_id_index_map_.insert(user_id_index_map_.extract(known));
    removed.Add(index);
    // The shared screen cannot outlive its owner's entry.
    if (index == screen_info_.owner_user_index) SetScreenOnVariant(kNoIndex, /*screen=*/nullptr);
  }

  // Remove all indexes in one pass, because the list may be long.
  const auto was_removed = [this](const Variant& index) {
    return removed_user_index_var_map_.count(index.AsInteger()) > 0;
  };
  VariantArray& indexes = user_index_list_.AsArray();
  // Removing 3 and 5 from 2, 3, 4, 5 leaves 2, 4. The pass is skipped if no known user was
  // removed.
  if (!removed.IsNull()) indexes.erase(std::remove_if(indexes.begin(), indexes.end(), was_removed), indexes.end());
  return removed;
}

void UserListCache::WaitingUserListChanged(Members::MembersEvent event, const Variant* users) {
  if (!users) return;
  for (const Variant& user : users->AsArray()) {
    if (event == Members::kMembersEventWaitingRemoved) {
      RemoveNickname(waiting_nickname_map_, user);
    } else if (event == Members::kMembersEventWaitingAdded || event == Members::kMembersEventWaitingUpdated) {
      AddNickname(waiting_nickname_map_, user);
    }
  }
}

// ---- Look-ups ----

Variant* UserListCache::FindRecord(int64_t index) const {
  // Present users come first, then those of the latest removal, so that code handling a removal
  // can still read the record.
  for (const Records* records : {&user_index_var_map_, &removed_user_index_var_map_}) {
    const auto found = records->find(index);
    if (found != records->end()) return found->second.get();
  }
  return nullptr;
}

const Variant& UserListCache::GetVariant(int64_t index) const {
  const Variant* user = FindRecord(index);
  return user ? *user : Variant::Null();
}

const Variant& UserListCache::GetVariant(const std::string& user_id) const { return GetVariant(GetUserIndex(user_id)); }

const Variant& UserListCache::GetVariantByStreamId(const std::string& stream_id) const {
  const int64_t index = GetUserIndexByStreamId(stream_id);
  if (index == kNoIndex) return Variant::Null();
  // Unlike GetVariant(), this does not fall back to removed users. A mapped stream without a
  // record means that the maps are out of step, which is logged.
  const auto found = user_index_var_map_.find(index);
  if (found != user_index_var_map_.end()) return *found->second;
  VELMO_LOG(Error) << "index = " << index << ", user_index_var_map_.size=" << user_index_var_map_.size();
  return Variant::Null();
}

const Variant& UserListCache::GetOldVariant(int64_t index) const {
  const auto found = old_user_index_var_map_.find(index);
  return found == old_user_index_var_map_.end() ? Variant::Null() : *found->second;
}

int64_t UserListCache::GetUserIndex(const std::string& user_id) const {
  const int64_t index = FindIndex(user_id_index_map_, user_id);
  // A user who came back after being removed is found under the new index, because the current map
  // is asked first.
  return index == kNoIndex ? FindIndex(removed_user_id_index_map_, user_id) : index;
}

int64_t UserListCache::GetUserIndexByStreamId(const std::string& stream_id) const {
  return FindIndex(stream_id_index_map_, stream_id);
}

void UserListCache::GetIndexList(Variant& indexes) const { indexes = user_index_list_; }

// Also returns true for an id that was never known.
bool UserListCache::IsUserRemoved(const std::string& user_id) const { return user_id_index_map_.count(user_id) == 0; }

bool UserListCache::IsUserRemoved(int64_t index) const { return user_index_var_map_.count(index) == 0; }

std::string UserListCache::GetNicknameByAppIdAndAppUid(const std::string& app_id, const std::string& app_uid) const {
  const std::string account = AccountKey(app_id, app_uid);
  for (const Nicknames* nicknames : {&nickname_map_, &waiting_nickname_map_}) {
    const auto found = nicknames->find(account);
    // An account may be present with several devices. The last entry is the one added or updated
    // most recently. Meeting users take precedence over waiting ones.
    if (found != nicknames->end()) return found->second.back().second;
  }
  return "";
}

bool UserListCache::IsHasOrgInfo(const std::string& user_id) const { return GetVariant(user_id).Has("show_org_info"); }

// ---- Updating single keys ----

void UserListCache::RemoveOrgInfo(const std::string& user_id) {
  if (Variant* user = FindRecord(user_id)) user->Remove("show_org_info");
}

void UserListCache::UpdateLeftReason(const std::string& user_id, int reason) {
  if (Variant* user = FindRecord(user_id)) user->Set("left_reason", reason);
}

void UserListCache::UpdateLockUserViewActiveInfo(const std::string& previous_user_id, const std::string& user_id,
                                                 bool active) {
  // The previous user is cleared first, so that `active` prevails if both ids name the same user.
  if (Variant* previous = FindRecord(previous_user_id)) previous->Set("is_lock_user_view_active", false);
  if (Variant* user = FindRecord(user_id)) user->Set("is_lock_user_view_active", active);
}

void UserListCache::UpdateStreamActiveInfo(const std::string& user_id, const std::string& stream_id, bool active) {
  Variant* user = FindRecord(user_id);
  if (!user) return;
  // A stream that is not the user's own "stream_id" is taken to be the screen.
  user->Set(user->GetString("stream_id") == stream_id ? "is_video_active" : "is_screen_active", active);
}

// ---- The shared screen ----

int64_t UserListCache::AddUserMediaInfo(int64_t owner, const Variant& user) {
  if (!user.GetBoolean("screen")) {
    // Only the current owner can end the sharing. An update of another user who shares nothing
    // leaves the screen entry alone.
    if (owner == screen_info_.owner_user_index) SetScreenOnVariant(kNoIndex, /*screen=*/nullptr);
    return kNoIndex;
  }
  // Works on a copy, because the screen's stream and level would otherwise overwrite those of the
  // user. The copy becomes an entry of its own in the index map.
  auto screen = std::make_shared<Variant>(user);
  screen->Set("stream_id", user.GetString("screen_stream"));
  screen->Set("stream_active", user.GetBoolean("is_screen_active"));
  screen->Set("level", kScreenLevel);
  screen->Set("video", true);
  return SetScreenOnVariant(owner, std::move(screen));
}

// Replaces the screen entry, or removes it if `screen` is null. The entry keeps its index if the owner is unchanged.
int64_t UserListCache::SetScreenOnVariant(int64_t owner, std::shared_ptr<Variant> screen) {
  // Resets the state at once, so that the early return for a null `screen` leaves no owner behind.
  // The previous values are still needed to remove the old entry and to compare owners.
  const ScreenInfo previous = std::exchange(screen_info_, ScreenInfo());
  const auto stored = user_index_var_map_.find(previous.screen_index);
  if (stored != user_index_var_map_.end()) {
    RemoveStreamIdMap(stored->second->GetString("stream_id"), previous.screen_index);
    user_index_var_map_.erase(stored);
  }
  if (!screen) return kNoIndex;

  const bool same_owner = owner != kNoIndex && owner == previous.owner_user_index;
  // If user 3 shares under index 7, an update by user 3 keeps 7, while another owner gets the next
  // free number. The index is not added to user_index_list_, so GetIndexList() does not report
  // screens.
  const int64_t index = same_owner ? previous.screen_index : next_user_index_++;
  screen_info_ = {index, owner};
  // Reads the stream id before `screen` is moved into the map.
  AddStreamIdMap(screen->GetString("stream_id"), index);
  user_index_var_map_[index] = std::move(screen);
  return index;
}

void UserListCache::AddStreamIdMap(const std::string& stream_id, int64_t index) {
  // Users without a stream must not share one entry under the empty id.
  if (!stream_id.empty()) stream_id_index_map_[stream_id] = index;
}

// Keeps the mapping if the stream has since been assigned to another user.
void UserListCache::RemoveStreamIdMap(const std::string& stream_id, int64_t index) {
  const auto found = stream_id_index_map_.find(stream_id);
  if (found != stream_id_index_map_.end() && found->second == index) stream_id_index_map_.erase(found);
}

void UserListCache::AddNickname(Nicknames& nicknames, const Variant& user) {
  const std::string account = AccountKey(user);
  if (account.empty()) return;
  // Removing the user's earlier entry first avoids duplicates and moves the user to the end, which
  // GetNicknameByAppIdAndAppUid() treats as the latest.
  RemoveNickname(nicknames, user);
  nicknames[account].emplace_back(user.GetString("user_id"), user.GetString("nickname"));
}

void UserListCache::RemoveNickname(Nicknames& nicknames, const Variant& user) {
  // A user without an account has an empty key, which AddNickname() does not store, so nothing is
  // found.
  const auto known = nicknames.find(AccountKey(user));
  if (known == nicknames.end()) return;
  auto& devices = known->second;
  const auto is_of_user = [id = user.GetString("user_id")](const auto& device) { return device.first == id; };
  devices.erase(std::remove_if(devices.begin(), devices.end(), is_of_user), devices.end());
  // An account must not keep an empty list, because the look-up calls back() on it without
  // checking.
  if (devices.empty()) nicknames.erase(known);
}

}  // namespace velmo
