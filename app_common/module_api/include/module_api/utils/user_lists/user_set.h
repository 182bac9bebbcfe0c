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

// A live set of the users that match a predicate. An empty predicate matches everyone. The set follows its provider
// between Start() and Stop():
//
//   UserIdSet hosts_{UserProvider::InMeetingUsers(), [](const Variant& user) { return user.GetBoolean("host"); }};
//
//   hosts_.Start();  // When the view is attached.
//   hosts_.count();
//   hosts_.Stop();   // When it is detached. The set keeps its contents.
//
// The provider must outlive the set. A copy is initially stopped, and assigning to a set stops it. A set may be
// started, stopped, copied or destroyed during an event of its provider. Main thread only.
class VELMO_EXPORT UserSet : public UserProvider::UserEventListener {
 public:
  using Users = UserProvider::Users;
  using Predicate = std::function<bool(const Variant& user)>;

  ~UserSet() override;

  void Start();
  void Stop();

  // Rebuilds the set from the provider's current users.
  virtual void Refresh();

  virtual unsigned int count() const = 0;

 protected:
  UserSet(UserProvider* user_provider, Predicate predicate);
  UserSet(const UserSet& other);
  UserSet& operator=(const UserSet& other);

  void OnUserEvent(const UserProvider::UserEvent& event) override;
  virtual void InsertUserToSet(const Variant& user) = 0;
  virtual void EraseUserOfSet(const Variant& user) = 0;
  virtual void ClearSet() = 0;

  // By default, calls OnEventUserUpdate().
  virtual void OnEventUserAdd(const Users& users);

  virtual void OnEventUserUpdate(const Users& users);
  virtual void OnEventUserRemove(const Users& users);
  virtual void Reset(const Users& users);

  Predicate predicate() const { return predicate_; }
  UserProvider* user_provider() const { return user_provider_; }

  // Returns a token that expires when the set is stopped or destroyed. A callback may do either, so check the token
  // after calling one, and do not touch the set if it has expired.
  std::weak_ptr<void> life() const { return life_; }

 private:
  void InsertAccepted(const Users& users);

  UserProvider* user_provider_;
  Predicate predicate_;
  bool started_ = false;
  std::shared_ptr<void> life_ = std::make_shared<char>();
};

// Counts the distinct ids of the matching users.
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

// Orders records by user id.
struct VELMO_EXPORT UserInfoComparator {
  bool operator()(const Variant& a, const Variant& b) const;
};

// Holds a copy of each matching user's record, taken when the user entered the set. Later changes are not reflected.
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
