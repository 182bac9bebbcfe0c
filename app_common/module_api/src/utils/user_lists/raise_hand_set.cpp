/*
 * Keeps the users accepted by a predicate, ordered by when they raised their hands, and reports
 * changes to a callback. user_info_set_ answers whether a user is known, and
 * raise_hand_list_sorted_by_time_ holds the order; insertions and removals must change both. User
 * events pass through CommonHandleUserEvent(), which applies the predicate, except removals, which
 * go straight to erasing. Each batch is reported at most once, after all its users have been
 * handled.
 */
#include "module_api/utils/user_lists/raise_hand_set.h"

#include <algorithm>
#include <utility>

#include "module_api/utils/foundation/log.h"

namespace velmo_common::utils {
namespace {

bool RaisedEarlier(const Variant& a, const Variant& b) {
  return a.GetUint64("raise_hand_timestamp") < b.GetUint64("raise_hand_timestamp");
}

}  // namespace

RaiseHandPanelistInfoSet::RaiseHandPanelistInfoSet(UserProvider* user_provider, Predicate predicate)
    : UserSet(user_provider, std::move(predicate)) {}

void RaiseHandPanelistInfoSet::SetCallback(Callback* callback) { callback_ = callback; }

Variant RaiseHandPanelistInfoSet::LastUser() const {
  const Records& users = raise_hand_list_sorted_by_time_;
  if (users.empty()) return Variant();
  // Searches from the latest raised hand backwards and skips entries that are not maps. If there
  // is no map at all, the first entry is returned; an empty list gives a null Variant.
  const auto last = std::find_if(users.rbegin(), users.rend(), [](const Variant& user) { return user.IsMap(); });
  if (last == users.rend()) return users.front();
  VELMO_LOG(Trace) << "last user_id: [" << last->GetCStr("user_id") << "]";
  return *last;
}

unsigned int RaiseHandPanelistInfoSet::count() const {
  VELMO_LOG(Trace) << "user_info_set_ size: " << user_info_set_.size()
                   << ", after sorted: " << raise_hand_list_sorted_by_time_.size();
  return raise_hand_list_sorted_by_time_.size();
}

void RaiseHandPanelistInfoSet::Refresh() {
  VELMO_LOG(Trace) << "refresh, do init panelist raise hand list";
  // ClearSet() runs the callback, which may destroy this object, so its life is checked before
  // going on.
  const auto alive = life();
  ClearSet();
  if (alive.expired()) return;
  const Predicate accepts = predicate();
  bool changed = false;
  for (const Variant* user : user_provider()->GetUsers(user_provider()->GetUserIndexList())) {
    // The operator |= always evaluates its right side, so users are still inserted after the first
    // change.
    if (accepts(*user)) changed |= InsertUserToRaiseHandSet(*user);
  }
  if (changed && callback_) callback_->OnRaiseHandPanelistInit();
}

void RaiseHandPanelistInfoSet::ClearSet() {
  user_info_set_.clear();
  raise_hand_list_sorted_by_time_.clear();
  if (callback_) callback_->OnRaiseHandPanelistClear();
}

void RaiseHandPanelistInfoSet::InsertUserToSet(const Variant& user) { InsertUserToRaiseHandSet(user); }

void RaiseHandPanelistInfoSet::EraseUserOfSet(const Variant& user) { EraseUserOfRaiseHandSet(user); }

void RaiseHandPanelistInfoSet::OnEventUserAdd(const Users& users) { InitUserToSet(users); }

void RaiseHandPanelistInfoSet::OnEventUserUpdate(const Users& users) {
  // Stays null if users only left the set, and the callback then receives the null value.
  Variant first_entered;
  if (!CommonHandleUserEvent(users, first_entered) || !callback_) return;
  VELMO_LOG(Trace) << "user update, raise hand panelist update";
  callback_->OnRaiseHandPanelistUpdate(first_entered);
}

void RaiseHandPanelistInfoSet::OnEventUserRemove(const Users& users) {
  bool changed = false;
  for (const Variant* user : users) changed |= EraseUserOfRaiseHandSet(*user);
  if (!changed || !callback_) return;
  VELMO_LOG(Trace) << "user remove, raise hand panelist update";
  callback_->OnRaiseHandPanelistUpdate(Variant());
}

void RaiseHandPanelistInfoSet::Reset(const Users& users) {
  VELMO_LOG(Trace) << "reset";
  const auto alive = life();
  ClearSet();
  // Fills the set from the given users, whereas Refresh() asks the provider for all of them.
  if (!alive.expired()) InitUserToSet(users);
}

bool RaiseHandPanelistInfoSet::InsertUserToRaiseHandSet(const Variant& user) {
  const bool is_known = user_info_set_.count(user) > 0;
  if (is_known) {
    VELMO_LOG(Trace) << "re-insert user for updating exist user status";
    // The old record must go first: a set does not replace an equal element, and a new timestamp
    // may move the user in the list.
    EraseUserOfRaiseHandSet(user);
  }
  const bool is_inserted = user_info_set_.insert(user).second;
  VELMO_LOG(Trace) << "insert succ: " << is_inserted << " ,user_id: " << user.GetCStr("user_id");
  Records& users = raise_hand_list_sorted_by_time_;
  // Puts the user in front of those with the same time. Adding 20 to 10, 20, 30 inserts at
  // position 1.
  users.insert(std::lower_bound(users.begin(), users.end(), user, RaisedEarlier), user);
  // Only a user who was not in the set counts as a change. Refreshed data of a known user returns
  // false and by itself causes no callback.
  return !is_known;
}

bool RaiseHandPanelistInfoSet::EraseUserOfRaiseHandSet(const Variant& user) {
  if (user_info_set_.erase(user) == 0) return false;
  VELMO_LOG(Trace) << "find user, do erase, user_id: [" << user.GetCStr("user_id") << "]";
  Records& users = raise_hand_list_sorted_by_time_;
  const auto same_user = [id = std::string(user.GetCStr("user_id"))](const Variant& known) {
    return known.GetCStr("user_id") == id;
  };
  // Relies on both containers holding the same users, because erasing end() is undefined.
  users.erase(std::find_if(users.begin(), users.end(), same_user));
  return true;
}

bool RaiseHandPanelistInfoSet::CommonHandleUserEvent(const Users& users, Variant& first_entered) {
  const Predicate accepts = predicate();
  bool changed = false;
  for (const Variant* user : users) {
    // A user who no longer satisfies the predicate is removed; one who does is added or refreshed.
    // Only the first newcomer is handed back.
    if (!accepts(*user)) {
      changed |= EraseUserOfRaiseHandSet(*user);
    } else if (InsertUserToRaiseHandSet(*user)) {
      changed = true;
      if (first_entered.IsNull()) first_entered = *user;
    }
  }
  return changed;
}

void RaiseHandPanelistInfoSet::InitUserToSet(const Users& users) {
  Variant first_entered;
  if (!CommonHandleUserEvent(users, first_entered) || !callback_) return;
  VELMO_LOG(Trace) << "init user to set";
  callback_->OnRaiseHandPanelistInit();
}

}  // namespace velmo_common::utils
