#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/user_lists/user_set.h"

// Tracks which users have raised a hand. See user_set.h for how to start and stop a set. Main thread only.
namespace velmo_common::utils {

class VELMO_EXPORT IRaiseHandPanelistInfoSet {
 public:
  // The set calls these methods synchronously. They may modify or even destroy the set. No method is called if only the
  // record or the position of a listed user changes.
  class Callback {
   public:
    // Called if the list was rebuilt and is not empty, or if users who just joined changed it.
    virtual void OnRaiseHandPanelistInit() = 0;

    // Called when hands are raised or lowered. `entered` is the first user added, or null if users were only removed.
    virtual void OnRaiseHandPanelistUpdate(const Variant& entered) = 0;

    // Called when the list is cleared, which also happens before it is rebuilt.
    virtual void OnRaiseHandPanelistClear() = 0;

   protected:
    ~Callback() = default;
  };

  // Does not take ownership. Pass null to stop the notifications.
  virtual void SetCallback(Callback* callback) = 0;

 protected:
  ~IRaiseHandPanelistInfoSet() = default;
};

// The users with a raised hand, in the order in which they raised it. `predicate` decides who counts as having a raised
// hand. A copy of the set notifies the same callback.
class VELMO_EXPORT RaiseHandPanelistInfoSet : public UserSet, public IRaiseHandPanelistInfoSet {
 public:
  using Records = VariantArray;

  RaiseHandPanelistInfoSet(UserProvider* user_provider, Predicate predicate);

  void SetCallback(Callback* callback) override;
  const Records& raise_hand_list_sorted_by_time() const { return raise_hand_list_sorted_by_time_; }

  // Returns the user who raised a hand most recently, or null if the list is empty.
  Variant LastUser() const;

  unsigned int count() const override;
  void Refresh() override;
  void ClearSet() override;

 protected:
  void InsertUserToSet(const Variant& user) override;
  void EraseUserOfSet(const Variant& user) override;
  void OnEventUserAdd(const Users& users) override;
  void OnEventUserUpdate(const Users& users) override;
  void OnEventUserRemove(const Users& users) override;
  void Reset(const Users& users) override;

  // These return whether a user was added or removed. Inserting a user who is already in the list updates the record
  // and its position, and does not count as a change.
  bool InsertUserToRaiseHandSet(const Variant& user);
  bool EraseUserOfRaiseHandSet(const Variant& user);
  bool CommonHandleUserEvent(const Users& users, Variant& first_entered);

  void InitUserToSet(const Users& users);

 private:
  std::set<Variant, UserInfoComparator> user_info_set_;  // The same users, indexed by id.
  Records raise_hand_list_sorted_by_time_;
  Callback* callback_ = nullptr;
};

}  // namespace velmo_common::utils
