#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <unordered_set>
#include <vector>

#include "framework/model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/in_meeting/layout/window_type.h"

// Sorted lists of a meeting's users, and the rules that order them. The lists hold user indexes. The records stay in
// the members model and are read from it for each comparison. Main thread only.
namespace velmo {

// Defines the order of a member list. Client modules derive their own rules from this class or from the default rule.
class VELMO_EXPORT UserListManagerRuleBase {
 public:
  // Returns true if `a` sorts before `b`.
  using CompareUserFunc = std::function<bool(const Variant& a, const Variant& b)>;

  // Bit flags that select which users to hide. A spotlighted user is never hidden.
  enum HideSwitch : int32_t { kHideWithoutVideo = 1, kHideSelf = 2 };

  enum SeparateUsersType : int32_t { kSeparateVisible = 0, kSeparateHidden = 1 };

  UserListManagerRuleBase(InMeetingWindow::LayoutUserListRuleType type, std::string name);
  UserListManagerRuleBase(const UserListManagerRuleBase&) = default;
  UserListManagerRuleBase& operator=(const UserListManagerRuleBase&) = default;
  virtual ~UserListManagerRuleBase() = default;

  // These apply a change to `users`, the list's array. `position` is the user's current position in it. UserUpdate()
  // returns whether the user moved, and adds the user if `position` is out of range.
  virtual void UserAdd(Variant& users, const Variant& index, const Variant& user) = 0;
  virtual void UserRemove(Variant& users, const Variant& index, const Variant& user, const int& position) = 0;
  virtual bool UserUpdate(Variant& users, const Variant& index, const Variant& user, const int& position) = 0;

  // Returns the first user that `options` does not exclude, or null if there is none. `options` is null or
  // {is_exclude_self: bool}.
  virtual const Variant* FindHighestPriorityUserIndex(const Variant& users, const Variant* options) = 0;

  // Like CompareUserFunc, but `a` and `b` are user indexes, not records.
  virtual bool CompareUser(framework::Model* members, const Variant& a, const Variant& b) = 0;

  // Hooks for rules that keep additional state, such as a first page or a history of speakers. The Adjust functions
  // return whether they changed `users`. The library never calls AdjustUserListForHideVideoSwitchChanged(),
  // OnEventHideVideoSwitchChange() or OnCustomLayoutInfoChange().
  virtual void Clear() {}
  virtual const Variant* GetFirstPageSortedUserList() { return nullptr; }
  virtual bool AdjustUserListForPageSizeChanged(Variant& users, const unsigned& size) { return false; }
  virtual bool AdjustUserListForHideVideoSwitchChanged(Variant& users) { return false; }
  virtual bool NeedHandleVoiceActivatedHistory() { return false; }
  virtual bool NeedNotifyFirstPageSortedListChanged() { return false; }
  virtual void OnNotifyFirstPageSortedListChangedComplete() {}
  virtual void OnEventHideVideoSwitchChange(const Variant* payload) {}
  virtual void OnCustomLayoutInfoChange() {}
  virtual void BeforeHideSwitchChange(Variant& users) {}
  virtual void AfterHideSwitchChange(Variant& users) {}
  virtual uint16_t GetSortPriority(const Variant& user) { return 0; }

  InMeetingWindow::LayoutUserListRuleType GetRuleType() const { return rule_type_; }
  const CompareUserFunc& compare_user_func() const { return compare_user_func_; }

  // An empty function selects member list order (member::CompareSortUser).
  void SetCompareUserFunc(CompareUserFunc function);

  // Merges `sorted`, which must already be in this rule's order, into `users`. A merged user goes after existing users
  // that compare equal.
  void MergeSortedUsersToList(Variant& users, const Variant& sorted);

  // Removes the users that `hide_switch` shows or hides, depending on `type`, and appends them to `separated`.
  void SeparateUsersFromList(Variant& users, const int& hide_switch, const SeparateUsersType& type, Variant& separated);

  // Like FindHighestPriorityUserIndex(), but searches only the positions from `first` to `last` inclusive.
  const Variant* FindHighestPriorityUserIndexInSortedList(const Variant& users, int first, int last,
                                                          const Variant* options);

  // Returns the user's record in the members model, or a null Variant if the user is unknown.
  static const Variant& GetUser(const Variant& index);

  static bool IsSelf(const Variant& user);
  static bool IsUserVisible(const Variant& user, const int& hide_switch);

 protected:
  bool NeedExcludeUser(const Variant& user, const Variant* options) const;

  CompareUserFunc compare_user_func_;
  InMeetingWindow::LayoutUserListRuleType rule_type_;
  std::string name_;  // Prefix for log lines.

 private:
  friend class UserListManagerDefaultRule;
  friend class UserListManagerMemberList;

  std::unordered_set<int64_t> unplaced_;  // See UserListManagerMemberList::SetUnplacedUsers().
};

// Keeps a list sorted by the comparison function. A new user goes before existing users that compare equal.
class VELMO_EXPORT UserListManagerDefaultRule : public UserListManagerRuleBase {
 public:
  explicit UserListManagerDefaultRule(std::string name);

  void UserAdd(Variant& users, const Variant& index, const Variant& user) override;
  void UserRemove(Variant& users, const Variant& index, const Variant& user, const int& position) override;
  bool UserUpdate(Variant& users, const Variant& index, const Variant& user, const int& position) override;
  const Variant* FindHighestPriorityUserIndex(const Variant& users, const Variant* options) override;
  bool CompareUser(framework::Model* members, const Variant& a, const Variant& b) override;

 private:
  size_t FindPlaceInBatch(const VariantArray& users, const Variant& index, size_t current);
};

// A sorted list of user indexes, together with the rule that orders it.
class VELMO_EXPORT UserListManagerMemberList {
 public:
  using RuleBase = UserListManagerRuleBase;

  // Creates an empty list with the default rule.
  explicit UserListManagerMemberList(const std::string& name);

  virtual ~UserListManagerMemberList() = default;

  const Variant& GetSortedUserList() const { return sorted_user_list_; }

  // Returns the user's position, or -1 if the user is not in the list.
  int FindUser(const Variant& index) const;

  const Variant* GetHighestPriorityUser(const Variant* options) const;

  // These update the list after a change to one user's record. All other users must still be in sorted order.
  void UserAdd(const Variant& index, const Variant& user);
  void UserRemove(const Variant& index, const Variant& user, const int& position);
  bool UserUpdate(const Variant& index, const Variant& user, const int& position);

  // These update the list for several users at once. Remove all of them before adding any back, because insertion uses
  // binary search and needs a sorted list. Positions that are repeated or out of range are ignored.
  void UsersRemove(std::vector<int> positions);
  void UsersAdd(Variant indexes);

  // Returns whether the rule is exactly the default one, not a class derived from it.
  bool HasDefaultRule() const;

  // Announces users whose records have changed and who will now be passed to UserUpdate() or UserRemove() one by one.
  // Until then they may be out of order, so the default rule skips them when it searches for another user's place.
  void SetUnplacedUsers(std::unordered_set<int64_t> indexes);

  void Clear();

  // Replaces the rule, including its comparison function, without re-sorting the list. Does nothing if `rule` is null.
  void SetUserListRule(std::unique_ptr<RuleBase> rule);

  void SetCompareUserFunc(RuleBase::CompareUserFunc function);

  // These forward to the rule's methods of the same names.
  void SeparateUsersFromList(const int& hide_switch, const RuleBase::SeparateUsersType& type, Variant& separated);
  void MergeSortedUsersToList(const Variant& sorted);
  void BeforeHideSwitchChange();
  void AfterHideSwitchChange();
  bool NeedHandleVoiceActivatedHistory() const;
  bool NeedNotifyFirstPageSortedListChanged() const;
  void OnNotifyFirstPageSortedListChangedComplete();
  const Variant* GetFirstPageSortedUserList() const;
  uint16_t GetSortPriority(const Variant& user) const;
  InMeetingWindow::LayoutUserListRuleType GetRuleType() const;

  // Returns whether the rule changed the list as a result.
  bool SetFirstPageSize(const unsigned& size);

  unsigned GetFirstPageSize() const { return first_page_size_; }
  std::string GetKey() const { return key_; }

 private:
  Variant sorted_user_list_{VariantType::kArray};
  std::unique_ptr<RuleBase> rule_;
  unsigned first_page_size_ = 0;
  std::string key_;
};

}  // namespace velmo
