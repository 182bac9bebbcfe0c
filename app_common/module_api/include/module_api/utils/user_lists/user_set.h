#pragma once

#include <functional>
#include <memory>
#include <set>
#include <string>
#include <unordered_set>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/user_lists/user_provider.h"

namespace velmo_common::utils {

// The users whom a filter accepts (an empty one: everybody), kept current while the set runs:
//
//   UserIdSet hosts_{UserProvider::InMeetingUsers(), [](const Variant& user) { return user.GetBoolean("host"); }};
//
//   hosts_.Start();    // when the view is attached
//   hosts_.count();
//   hosts_.Stop();     // when it is detached; the set keeps what it holds
//
// The provider outlives the set. A copy doesn't run until it is started, and a set that is assigned to is stopped
// first. All this may happen inside an event of the provider. Main looper.
class VELMO_EXPORT UserSet : public UserProvider::UserEventListener {
 public:
  using Users = UserProvider::Users;
  using Predicate = std::function<bool(const Variant& user)>;

  ~UserSet() override;

  void Start();
  void Stop();
  virtual void Refresh();  // asks the provider for all its users anew
  virtual unsigned int count() const = 0;

 protected:
  UserSet(UserProvider* user_provider, Predicate predicate);
  UserSet(const UserSet& other);
  UserSet& operator=(const UserSet& other);

  void OnUserEvent(const UserProvider::UserEvent& event) override;
  virtual void InsertUserToSet(const Variant& user) = 0;
  virtual void EraseUserOfSet(const Variant& user) = 0;
  virtual void ClearSet() = 0;
  virtual void OnEventUserAdd(const Users& users);  // the default: as an update
  virtual void OnEventUserUpdate(const Users& users);
  virtual void OnEventUserRemove(const Users& users);
  virtual void Reset(const Users& users);

  Predicate predicate() const { return predicate_; }
  UserProvider* user_provider() const { return user_provider_; }
  // Expires when the set is stopped or destroyed, which a client whom it calls may do: then leave it alone.
  std::weak_ptr<void> life() const { return life_; }

 private:
  void InsertAccepted(const Users& users);

  UserProvider* user_provider_;
  Predicate predicate_;
  bool started_ = false;
  std::shared_ptr<void> life_ = std::make_shared<char>();
};

// Counts different user ids.
class VELMO_EXPORT UserIdSet : public UserSet {
 public:
  UserIdSet(UserProvider* user_provider, Predicate predicate);
  unsigned int count() const override;

 protected:
  void InsertUserToSet(const Variant& user) override;
  void EraseUserOfSet(const Variant& user) override;
  void ClearSet() override;

 private:
  std::unordered_set<std::string> user_ids_;
};

struct VELMO_EXPORT UserInfoComparator {  // by user id
  bool operator()(const Variant& a, const Variant& b) const;
};

// Holds the users' records, as they were when each user entered the set: later changes don't show.
class VELMO_EXPORT UserInfoSet : public UserSet {
 public:
  using Records = std::set<Variant, UserInfoComparator>;

  UserInfoSet(UserProvider* user_provider, Predicate predicate);
  const Records& users() const { return users_; }
  unsigned int count() const override;

 protected:
  void InsertUserToSet(const Variant& user) override;
  void EraseUserOfSet(const Variant& user) override;
  void ClearSet() override;

 private:
  Records users_;
};

}  // namespace velmo_common::utils
