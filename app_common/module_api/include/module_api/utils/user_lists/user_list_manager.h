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

// Shows a member list. Implemented by client modules. In these calls delegates may come and go; the manager stays. The
// lists hold user indexes, so a change that moves nobody, such as a new nickname, is not told here.
class VELMO_EXPORT IUserEventDelegate {
 public:
  virtual ~IUserEventDelegate() = default;
  virtual void OnVisibleUserListChanged(const Variant* users) = 0;
  virtual void OnFirstPageSortedUserListChanged(const Variant* users) = 0;  // may be null
};

// The participants of the running meeting in two sorted lists: those to show, and those that the hide switch hides. It
// follows the client's models by itself. A gallery or a members panel derives from it, sets its order with
// SetCompareUserFunc, calls InitUserList when it opens during a meeting, and reads the lists.
//
// Only the hide switch hides. Users whose record has a reason in "user_invisible" stand in the lists too: ask
// member::IsVisibleUser about each when you show them.
//
// Lists are arrays of user indexes. They are the manager's own, and change with the next event. Main looper.
class VELMO_EXPORT UserListManager {
 public:
  using RuleBase = UserListManagerRuleBase;

  enum UserEventType : int32_t { kUserAdded = 0, kUserUpdated = 1, kUserRemoved = 2 };

  // `view_model`: the derived object itself when it is one. ViewModel must then be the base in front of this one.
  explicit UserListManager(framework::ViewModel* view_model = nullptr);
  virtual ~UserListManager() = default;

  virtual void Clear();  // also at the meeting's end. Without a word to the delegates: override it to hear of it
  virtual const Variant* GetUserList() { return &user_list_; }  // visible users first; of nobody: the local user
  virtual void SetFirstPageSize(const unsigned& size);
  virtual const Variant* GetVisibleVideoUserList() { return &raw_visible_user_list_; }
  virtual const Variant* GetVisibleAudioUserList() { return &raw_visible_user_list_; }

  const Variant* GetRawUserList() const { return &user_list_; }
  const Variant* GetRawVisibleUserList() const { return &raw_visible_user_list_; }  // of nobody: the local user
  bool IsAddSelfWhenVisibleListEmpty() const { return add_self_when_visible_list_empty_; }
  const Variant* GetNeedHideUserList() const { return &invisible_list_.GetSortedUserList(); }
  const Variant* GetHighestPriorityUser(const Variant* options) const;  // null when there is none
  const Variant* GetFirstPageSortedUserList() const;                    // null without a rule that keeps one
  unsigned GetFirstPageSize() const { return visible_list_.GetFirstPageSize(); }
  const Variant* GetStreamList() const { return &stream_list_; }  // a map by stream id; derived classes fill it
  const Variant* GetUserInfoWithStreamId(const std::string& stream_id) const;  // null when it isn't there
  bool IsUserVisible(const Variant& user) const;
  void SetIgnoreHideSwitch(bool ignore) { ignore_hide_switch_ = ignore; }  // from the next change of the switch on

  void AddDelegate(IUserEventDelegate* delegate);  // stays the caller's, who removes it in time
  void RemoveDelegate(IUserEventDelegate* delegate);

  void InitUserList();  // takes in everybody whom the members model knows

  // Users by index, whose records have changed already.
  void UserAddForType(const VariantArray& users);
  void UserRemoveForType(const VariantArray& users);
  void UserUpdateForType(const VariantArray& users);
  void UserVoiceActivateUpdateForType(const VariantArray& users);

  // The manager follows these events by itself.
  void OnEventJoinComplete(const Variant* payload);
  void OnEventLeaveComplete(const Variant* payload);
  void OnEventSelfMoveToWaitingRoom(const Variant* payload);
  void OnEventMeetingUserCacheChanged(const Variant* payload);
  void OnEventVoiceActivatedHistoryListChanged(const Variant* payload);
  void OnEventHideMeetingUserChanged(const Variant* payload);
  void OnEventCustomLayoutInfoChange(const Variant* payload);

 protected:
  // ---- For derived classes to override ----

  // Before the lists follow an event.
  virtual void OnEventAddUser(const VariantArray& users) {}
  virtual void OnEventRemoveUser(const VariantArray& users) {}
  virtual void OnEventUpdateUser(const VariantArray& users) {}

  // Afterwards, for each user. `previous` is an empty map when the user wasn't in a list. A change
  // that moves nobody, such as a new nickname, ends here: OnUserListChanged doesn't follow.
  virtual void OnUserUpdate(const Variant& previous, const Variant& user) {}
  virtual void OnUserAdd(const Variant& user) {}
  virtual void OnUserRemove(const Variant& user) {}
  virtual void OnUserListChanged();  // makes the lists that the getters answer, and tells the delegates

  virtual void OnEventMeetingUserAdd(const Variant* payload);
  virtual void OnEventMeetingUserRemove(const Variant* payload);
  virtual void OnEventMeetingUserUpdate(const Variant* payload);
  virtual void OnEventMeetingUserInfoBeforeChange(const Variant* payload) {}
  virtual void OnEventMeetingUserInfoAfterChange(const Variant* payload) {}
  virtual void OnEventSwitchToAudioMode(const Variant* payload);

  virtual bool NeedHandleForType(UserEventType type, const Variant& user) { return true; }       // false: passed over
  virtual bool NeedUpdateUserIndexMap(UserEventType type, const Variant& user) { return true; }  // false: not placed

  // ---- For derived classes to call ----

  // True when the first goes before the second. Set it while the lists are empty, because it doesn't sort them anew:
  // later, call Clear before and InitUserList after it.
  void SetCompareUserFunc(RuleBase::CompareUserFunc function);
  UserListManagerMemberList* GetMemberListPtr(bool visible);
  int FindUser(const Variant& index, bool& visible) const;  // the position, and in which list; -1: in neither

  // One user. They answer whether the lists have changed.
  bool UserUpdate(const Variant& index, const Variant& user, int position, bool visible);
  void UserRemove(const Variant& index, const Variant& user, int position, bool visible);
  // The records before and after are copied out where a pointer is given, and the user is handled.
  bool DoUserUpdateForType(const Variant& index, Variant* previous, Variant* user, bool add_if_missing);

  void UpdateHideSwitchValue();
  int MakeHideSwitchValue() const;
  bool MoveUsersWhenHideSwitchChanged(int hide_switch);
  void BeforeHideSwitchChange() { visible_list_.BeforeHideSwitchChange(); }
  void AfterHideSwitchChange() { visible_list_.AfterHideSwitchChange(); }

  void UpdateUserIndexList();
  void UpdateVisibleUserIndexList();
  bool AddSelfIfListEmpty(Variant& users) const;
  Variant GetSelfUserIndex() const;  // null when unknown
  void NotifyFirstPageSortedListChangedIfNeed();

  Variant stream_list_{VariantType::kMap};

 private:
  // A user whom an event names, and where it stood before.
  struct Found {
    Variant index;
    int position = -1;
    bool visible = false;
  };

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
  velmo_common::utils::ModelEvents events_;  // the last, so that no event comes while the others go
};

}  // namespace velmo
