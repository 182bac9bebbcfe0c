#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/user_lists/user_set.h"

namespace velmo_common::utils {

class VELMO_EXPORT IRaiseHandPanelistInfoSet {
 public:
  // Called inside the set's own work; it may change and even destroy the set.
  class Callback {
   public:
    virtual void OnRaiseHandPanelistInit() = 0;  // the list was built anew, or new participants changed it
    // `entered`: the first who raised a hand, null when hands were only lowered.
    virtual void OnRaiseHandPanelistUpdate(const Variant& entered) = 0;
    virtual void OnRaiseHandPanelistClear() = 0;  // also before the list is built anew

   protected:
    ~Callback() = default;
  };

  virtual void SetCallback(Callback* callback) = 0;  // not owned; null: no more calls

 protected:
  ~IRaiseHandPanelistInfoSet() = default;
};

// The users with a raised hand, in the order in which they raised it. Whose hands count, the filter decides. A copy
// tells the same callback.
class VELMO_EXPORT RaiseHandPanelistInfoSet : public UserSet, public IRaiseHandPanelistInfoSet {
 public:
  using Records = VariantArray;

  RaiseHandPanelistInfoSet(UserProvider* user_provider, Predicate predicate);

  void SetCallback(Callback* callback) override;
  const Records& raise_hand_list_sorted_by_time() const { return raise_hand_list_sorted_by_time_; }
  Variant LastUser() const;  // who raised the hand last; null when nobody did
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

  // These answer whether somebody entered or left. A user who is in the list already takes his new place silently.
  bool InsertUserToRaiseHandSet(const Variant& user);
  bool EraseUserOfRaiseHandSet(const Variant& user);
  bool CommonHandleUserEvent(const Users& users, Variant& first_entered);
  void InitUserToSet(const Users& users);

 private:
  std::set<Variant, UserInfoComparator> user_info_set_;  // the same users, to find them by id
  Records raise_hand_list_sorted_by_time_;
  Callback* callback_ = nullptr;
};

}  // namespace velmo_common::utils
