#pragma once

#include <cstdint>
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/user_lists/user_list_rules.h"

namespace velmo {

// Observes a UserListManager. Implemented by client modules that show a member list. A callback may add or remove
// delegates, but must not destroy the manager.
//
// `users` is an array of user indexes. It is empty if no user is visible, although GetRawVisibleUserList() then
// contains the local user. An update that moves no user and changes no stream, such as a new nickname that sorts in the
// same place, is not reported.
class VELMO_EXPORT IUserEventDelegate {
 public:
  virtual ~IUserEventDelegate() = default;
  virtual void OnVisibleUserListChanged(const Variant* users) = 0;
  virtual void OnFirstPageSortedUserListChanged(const Variant* users) = 0;  // `users` may be null.
};

// Keeps the participants of the current meeting in two sorted lists: the visible users and the hidden ones. Users are
// hidden by the "hide switch", the options to hide users without video and to hide oneself (see
// UserListManagerRuleBase::HideSwitch). Use this class for a gallery or another view that follows this switch. For a
// list with a filter of its own or a search, use MembersFilterManager (members_filter_manager.h).
//
// Derive from this class, set the order with SetCompareUserFunc(), call InitUserList() if the meeting is already
// running, and read the lists. The manager keeps them up to date by itself. A page that shows names must also override
// OnUserUpdate() and Clear(), because delegates are not notified if a new name leaves the order unchanged, or when the
// meeting ends.
//
// Only the hide switch affects which list a user is in. Users whose record has "user_invisible" set are listed too.
// Show a user only if member::IsVisibleUser(user, velmosdk::InMeetingUserInvisible{-1}) returns true. Here, -1 stands
// for all reasons to hide a user.
//
// The lists are arrays of user indexes, which member::GetUserInfo() turns into records. The manager owns the lists, and
// any event may change them. Main thread only.
class VELMO_EXPORT UserListManager {
 public:
  using RuleBase = UserListManagerRuleBase;

  enum UserEventType : int32_t { kUserAdded = 0, kUserUpdated = 1, kUserRemoved = 2 };

  // If the derived class is a view model, pass it as `view_model`. ViewModel must then come before UserListManager in
  // its list of base classes.
  explicit UserListManager(framework::ViewModel* view_model = nullptr);

  virtual ~UserListManager() = default;

  // Empties the lists. Also called when the meeting ends and before the lists are reloaded. Does not notify delegates;
  // override to observe.
  virtual void Clear();

  // Returns all users, the visible ones first. If a change leaves both lists empty, the result contains only the local
  // user. It is empty before the first change and after Clear().
  virtual const Variant* GetUserList() { return &user_list_; }

  // Sets how many users fit on the first page of a gallery. Only a custom sorting rule uses this.
  virtual void SetFirstPageSize(const unsigned& size);

  // Unless overridden, both return GetRawVisibleUserList().
  virtual const Variant* GetVisibleVideoUserList() { return &raw_visible_user_list_; }
  virtual const Variant* GetVisibleAudioUserList() { return &raw_visible_user_list_; }

  // Like GetUserList(), but cannot be overridden.
  const Variant* GetRawUserList() const { return &user_list_; }

  // Returns the visible users. If a change leaves none, the list contains only the local user, and
  // IsAddSelfWhenVisibleListEmpty() returns true. The list is empty before the first change and after Clear().
  const Variant* GetRawVisibleUserList() const { return &raw_visible_user_list_; }
  bool IsAddSelfWhenVisibleListEmpty() const { return add_self_when_visible_list_empty_; }

  // Returns the hidden users.
  const Variant* GetNeedHideUserList() const { return &invisible_list_.GetSortedUserList(); }

  // Returns the index of the first visible user that `options` does not exclude, or null if there is none. `options` is
  // null or {is_exclude_self: bool}.
  const Variant* GetHighestPriorityUser(const Variant* options) const;

  // Returns the users on the first page. Returns null unless a custom sorting rule (see user_list_rules.h) tracks them.
  const Variant* GetFirstPageSortedUserList() const;

  unsigned GetFirstPageSize() const { return visible_list_.GetFirstPageSize(); }

  // Returns a map keyed by stream id. Derived classes fill it.
  const Variant* GetStreamList() const { return &stream_list_; }

  // Returns the entry of GetStreamList(), or null if there is none.
  const Variant* GetUserInfoWithStreamId(const std::string& stream_id) const;

  bool IsUserVisible(const Variant& user) const;

  // While `ignore` is true, changes of the hide switch are ignored. This call itself moves no users.
  void SetIgnoreHideSwitch(bool ignore) { ignore_hide_switch_ = ignore; }

  // The manager does not own its delegates. Remove a delegate before destroying it.
  void AddDelegate(IUserEventDelegate* delegate);
  void RemoveDelegate(IUserEventDelegate* delegate);

  // Adds all users that the members model knows.
  void InitUserList();

  // These apply a change to the sorted lists. `users` holds the indexes of the affected users, whose records in the
  // members model must already be up to date. After UserAddForType() or UserRemoveForType(), the derived class must
  // call OnUserListChanged(). Until then, GetUserList() and GetRawVisibleUserList() return the old lists.
  void UserAddForType(const VariantArray& users);
  void UserRemoveForType(const VariantArray& users);
  void UserUpdateForType(const VariantArray& users);
  void UserVoiceActivateUpdateForType(const VariantArray& users);

  // Event handlers. The manager subscribes them itself.
  void OnEventJoinComplete(const Variant* payload);
  void OnEventLeaveComplete(const Variant* payload);
  void OnEventSelfMoveToWaitingRoom(const Variant* payload);
  void OnEventMeetingUserCacheChanged(const Variant* payload);
  void OnEventVoiceActivatedHistoryListChanged(const Variant* payload);
  void OnEventHideMeetingUserChanged(const Variant* payload);
  void OnEventCustomLayoutInfoChange(const Variant* payload);

 protected:
  // ---- For derived classes to override ----

  // Called before an event is applied to the lists.
  virtual void OnEventAddUser(const VariantArray& users) {}
  virtual void OnEventRemoveUser(const VariantArray& users) {}
  virtual void OnEventUpdateUser(const VariantArray& users) {}

  // Called for each user of an event. `previous` is an empty map if the user was not in a list. OnUserAdd() and
  // OnUserUpdate() run before OnUserListChanged(), so GetUserList() still returns the old list. OnUserRemove() runs
  // after it. If an update moves no user and changes no stream, OnUserListChanged() is not called.
  virtual void OnUserUpdate(const Variant& previous, const Variant& user) {}
  virtual void OnUserAdd(const Variant& user) {}
  virtual void OnUserRemove(const Variant& user) {}

  // Rebuilds the lists that the getters return, and notifies the delegates.
  virtual void OnUserListChanged();

  virtual void OnEventMeetingUserAdd(const Variant* payload);
  virtual void OnEventMeetingUserRemove(const Variant* payload);
  virtual void OnEventMeetingUserUpdate(const Variant* payload);
  virtual void OnEventMeetingUserInfoBeforeChange(const Variant* payload) {}
  virtual void OnEventMeetingUserInfoAfterChange(const Variant* payload) {}
  virtual void OnEventSwitchToAudioMode(const Variant* payload);

  // Return false to ignore the event for this user. A removed user then stays in the list, but OnUserRemove() is still
  // called.
  virtual bool NeedHandleForType(UserEventType type, const Variant& user) { return true; }

  // Return false to keep the user from being inserted or moved. `type` is always kUserAdded, even for an update. The
  // hooks for each user are still called.
  virtual bool NeedUpdateUserIndexMap(UserEventType type, const Variant& user) { return true; }

  // ---- For derived classes to call ----

  // Sets the order. `function` returns true if its first argument sorts before its second. Existing entries are not
  // re-sorted, so unless the lists are empty, call Clear() before this and InitUserList() after it.
  void SetCompareUserFunc(RuleBase::CompareUserFunc function);

  UserListManagerMemberList* GetMemberListPtr(bool visible);

  // Returns the user's position and sets `visible` to say which list it is in. Returns -1 if the user is in neither.
  int FindUser(const Variant& index, bool& visible) const;

  // These update or remove one user. `position` and `visible` come from FindUser(). UserUpdate() returns whether the
  // lists changed. Call OnUserListChanged() after a change.
  bool UserUpdate(const Variant& index, const Variant& user, int position, bool visible);
  void UserRemove(const Variant& index, const Variant& user, int position, bool visible);

  // Updates one user and returns whether the lists changed. If they did, call OnUserListChanged(). Copies the old and
  // new records to `previous` and `user`, which may be null. Neither is written if the user is skipped.
  bool DoUserUpdateForType(const Variant& index, Variant* previous, Variant* user, bool add_if_missing);

  void UpdateHideSwitchValue();
  int MakeHideSwitchValue() const;
  bool MoveUsersWhenHideSwitchChanged(int hide_switch);
  void BeforeHideSwitchChange() { visible_list_.BeforeHideSwitchChange(); }
  void AfterHideSwitchChange() { visible_list_.AfterHideSwitchChange(); }

  void UpdateUserIndexList();
  void UpdateVisibleUserIndexList();
  bool AddSelfIfListEmpty(Variant& users) const;

  // Returns null if the local user is unknown.
  Variant GetSelfUserIndex() const;

  void NotifyFirstPageSortedListChangedIfNeed();

  Variant stream_list_{VariantType::kMap};

 private:
  // A user named in an event, and the user's position before the event.
  struct Found {
    Variant index;
    int position = -1;
    bool visible = false;
  };

  // The models may be registered late or replaced, so this is also called whenever the lists are filled.
  void SubscribeToModels();

  std::vector<Found> FindUsers(const VariantArray& users, UserEventType type);
  std::vector<Found> FindUpdatedUsers(const VariantArray& users, bool add_if_missing);
  bool PlaceUsers(std::vector<Found> users);
  bool PlaceUsersOneByOne(const std::vector<Found>& users);
  void TakeOut(const std::vector<Found>& users);
  void NotifyUpdate(bool changed);
  void NotifyDelegates(const std::function<void(IUserEventDelegate&)>& notify);

  UserListManagerMemberList visible_list_{"visible_list"};
  UserListManagerMemberList invisible_list_{"invisible_list"};
  Variant user_list_{VariantType::kArray};
  Variant raw_visible_user_list_{VariantType::kArray};
  std::set<IUserEventDelegate*> delegates_;
  int hide_switch_ = 0;
  bool ignore_hide_switch_ = false;
  bool add_self_when_visible_list_empty_ = false;

  // Declared last, so that it unsubscribes before the other members are destroyed.
  velmo_common::utils::ModelEvents events_;
};

}  // namespace velmo
