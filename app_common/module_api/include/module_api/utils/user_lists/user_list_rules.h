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

// Sorted lists of a meeting's users. They hold user indexes; the records stay with the members model and are read from
// there whenever two users are compared. Main looper.
namespace velmo {

// Decides the order of a member list. Client modules derive their own rules from it or from the default rule.
class VELMO_EXPORT UserListManagerRuleBase {
 public:
  using CompareUserFunc = std::function<bool(const Variant& a, const Variant& b)>;  // true when `a` goes before `b`

  enum HideSwitch : int32_t { kHideWithoutVideo = 1, kHideSelf = 2 };  // bits; who is in the spotlight is never hidden
  enum SeparateUsersType : int32_t { kSeparateVisible = 0, kSeparateHidden = 1 };

  UserListManagerRuleBase(InMeetingWindow::LayoutUserListRuleType type, std::string name);
  UserListManagerRuleBase(const UserListManagerRuleBase&) = default;
  UserListManagerRuleBase& operator=(const UserListManagerRuleBase&) = default;
  virtual ~UserListManagerRuleBase() = default;

  // `users` is the list's own array, `position` where the user stands in it. An update answers whether the user moved;
  // with a position outside the list it adds the user.
  virtual void UserAdd(Variant& users, const Variant& index, const Variant& user) = 0;
  virtual void UserRemove(Variant& users, const Variant& index, const Variant& user, const int& position) = 0;
  virtual bool UserUpdate(Variant& users, const Variant& index, const Variant& user, const int& position) = 0;

  // The first user that `options` don't exclude; null when there is none. {is_exclude_self: true}; may be null.
  virtual const Variant* FindHighestPriorityUserIndex(const Variant& users, const Variant* options) = 0;
  virtual bool CompareUser(framework::Model* members, const Variant& a, const Variant& b) = 0;

  // For rules that keep more than the order: a first page, or the history of who spoke.
  virtual void Clear() {}
  virtual const Variant* GetFirstPageSortedUserList() { return nullptr; }
  virtual bool AdjustUserListForPageSizeChanged(Variant& users, const unsigned& size) { return false; }  // changed?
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
  void SetCompareUserFunc(CompareUserFunc function);  // an empty one means the order of the member list

  // `sorted` is in the rule's order too; its users go behind their equals.
  void MergeSortedUsersToList(Variant& users, const Variant& sorted);
  // Moves the users that this hide switch shows, or those that it hides, to the end of `separated`.
  void SeparateUsersFromList(Variant& users, const int& hide_switch, const SeparateUsersType& type, Variant& separated);
  // `last` is included.
  const Variant* FindHighestPriorityUserIndexInSortedList(const Variant& users, int first, int last,
                                                          const Variant* options);

  static const Variant& GetUser(const Variant& index);  // the members model's record; null when it knows none
  static bool IsSelf(const Variant& user);
  static bool IsUserVisible(const Variant& user, const int& hide_switch);

 protected:
  bool NeedExcludeUser(const Variant& user, const Variant* options) const;

  CompareUserFunc compare_user_func_;
  InMeetingWindow::LayoutUserListRuleType rule_type_;
  std::string name_;  // heads the rule's log lines

 private:
  friend class UserListManagerDefaultRule;
  friend class UserListManagerMemberList;

  std::unordered_set<int64_t> unplaced_;  // See UserListManagerMemberList::SetUnplacedUsers().
};

// Keeps a list sorted by the comparison function; a new user goes before its equals.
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

// A list and the rule that it follows.
class VELMO_EXPORT UserListManagerMemberList {
 public:
  using RuleBase = UserListManagerRuleBase;

  explicit UserListManagerMemberList(const std::string& name);  // with the default rule
  virtual ~UserListManagerMemberList() = default;

  const Variant& GetSortedUserList() const { return sorted_user_list_; }
  int FindUser(const Variant& index) const;  // its position; -1 when it isn't in the list
  const Variant* GetHighestPriorityUser(const Variant* options) const;

  // One user whose record has changed, while all others stand in their order.
  void UserAdd(const Variant& index, const Variant& user);
  void UserRemove(const Variant& index, const Variant& user, const int& position);
  bool UserUpdate(const Variant& index, const Variant& user, const int& position);

  // Users that changed together: all of them leave the list before the first is put in again, because a place is found
  // by halving, and that needs an order.
  void UsersRemove(std::vector<int> positions);
  void UsersAdd(Variant indexes);

  // Returns whether the rule is exactly the default one, not a class derived from it.
  bool HasDefaultRule() const;

  // Announces users whose records have changed and who will now be passed to UserUpdate() or UserRemove() one by one.
  // Until then they may be out of order, so the default rule skips them when it searches for another user's place.
  void SetUnplacedUsers(std::unordered_set<int64_t> indexes);

  void Clear();
  void SetUserListRule(std::unique_ptr<RuleBase> rule);  // which accepts the present order; null is refused
  void SetCompareUserFunc(RuleBase::CompareUserFunc function);

  // As the rule's operations of these names.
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

  bool SetFirstPageSize(const unsigned& size);  // true when the rule changed the list for it
  unsigned GetFirstPageSize() const { return first_page_size_; }
  std::string GetKey() const { return key_; }

 private:
  Variant sorted_user_list_{VariantType::kArray};
  std::unique_ptr<RuleBase> rule_;
  unsigned first_page_size_ = 0;
  std::string key_;
};

}  // namespace velmo
