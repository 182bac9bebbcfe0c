/*
 * Keeps a set of the users that pass a predicate in step with a user provider. Start fills the set
 * and then registers for events; after that, added and updated users are tested again, removed
 * users are erased, and a reset rebuilds everything. The base class decides who belongs in the
 * set, while the derived classes store either user ids or whole records. Each Start needs a Stop
 * before the object is destroyed.
 */
#include "module_api/utils/user_lists/user_set.h"

#include <cstring>
#include <utility>

#include "module_api/utils/foundation/log.h"

namespace velmo_common::utils {

UserSet::UserSet(UserProvider* user_provider, Predicate predicate)
    : user_provider_(user_provider), predicate_(std::move(predicate)) {
  // Calling an empty std::function throws, so a missing predicate is replaced by one that accepts
  // every user.
  if (!predicate_) predicate_ = [](const Variant&) { return true; };
}

// Takes over only the provider and the predicate. The registration belongs to the source, so the
// copy has to be started itself.
UserSet::UserSet(const UserSet& other) : UserSet(other.user_provider_, other.predicate_) {}

UserSet& UserSet::operator=(const UserSet& other) {
  if (this == &other) return *this;
  // Must happen before the provider is replaced, since Stop unregisters from the current one. The
  // set stays stopped after the assignment.
  if (started_) Stop();
  user_provider_ = other.user_provider_;
  predicate_ = other.predicate_;
  return *this;
}

UserSet::~UserSet() {
  if (!started_) return;
  VELMO_LOG(Error) << "should call UserCount::Stop() on view model detached";
  // Keeps the provider from holding a pointer to a destroyed listener. Stop must not call the
  // storage methods, because the derived part is already gone here.
  Stop();
}

void UserSet::Start() {
  if (started_) {
    VELMO_LOG(Error) << "UserCount has already started";
    return;
  }
  const auto alive = life();
  Refresh();
  // Refresh runs the predicate and provider code, which may stop, start or destroy this set. The
  // expiry test comes first because no member may be read once the object is gone; the second test
  // prevents a double registration.
  if (alive.expired() || started_) return;
  user_provider_->AddListener(this);
  started_ = true;
}

void UserSet::Stop() {
  if (!started_) {
    VELMO_LOG(Error) << "UserCount is not started";
    return;
  }
  user_provider_->RemoveListener(this);
  started_ = false;
  // A new token makes the old one expire, so a Start that is still inside Refresh can tell that
  // its run has ended.
  life_ = std::make_shared<char>();
}

void UserSet::Refresh() {
  ClearSet();
  InsertAccepted(user_provider_->GetUsers(user_provider_->GetUserIndexList()));
}

void UserSet::OnUserEvent(const UserProvider::UserEvent& event) {
  switch (event.type) {
    case UserProvider::UserEvent::kAdded:
      return OnEventUserAdd(event.users);
    case UserProvider::UserEvent::kUpdated:
      return OnEventUserUpdate(event.users);
    case UserProvider::UserEvent::kRemoved:
      return OnEventUserRemove(event.users);
    case UserProvider::UserEvent::kReset:
      return Reset(event.users);
    default:
      VELMO_LOG(Error) << "unknown event: " << event.type;
  }
}

// A new user has to pass the predicate too, so adding takes the same path as updating.
void UserSet::OnEventUserAdd(const Users& users) { OnEventUserUpdate(users); }

void UserSet::OnEventUserUpdate(const Users& users) {
  for (const Variant* user : users) {
    if (predicate_(*user)) {
      InsertUserToSet(*user);
    } else {
      // An update can make a member fail the predicate, so a rejected user is erased and not just
      // skipped.
      EraseUserOfSet(*user);
    }
  }
}

void UserSet::OnEventUserRemove(const Users& users) {
  for (const Variant* user : users) EraseUserOfSet(*user);
}

void UserSet::Reset(const Users& users) {
  ClearSet();
  InsertAccepted(users);
}

void UserSet::InsertAccepted(const Users& users) {
  for (const Variant* user : users) {
    if (predicate_(*user)) InsertUserToSet(*user);
  }
}

UserIdSet::UserIdSet(UserProvider* user_provider, Predicate predicate) : UserSet(user_provider, std::move(predicate)) {}
unsigned int UserIdSet::count() const { return user_ids_.size(); }
void UserIdSet::InsertUserToSet(const Variant& user) { user_ids_.insert(user.GetString("user_id")); }
void UserIdSet::EraseUserOfSet(const Variant& user) { user_ids_.erase(user.GetString("user_id")); }
void UserIdSet::ClearSet() { user_ids_.clear(); }

// Compares nothing but user_id, so two records of one user are equivalent even if their other
// fields differ.
bool UserInfoComparator::operator()(const Variant& a, const Variant& b) const {
  return std::strcmp(a.GetCStr("user_id"), b.GetCStr("user_id")) < 0;
}

UserInfoSet::UserInfoSet(UserProvider* user_provider, Predicate predicate)
    : UserSet(user_provider, std::move(predicate)) {}
unsigned int UserInfoSet::count() const { return users_.size(); }
void UserInfoSet::InsertUserToSet(const Variant& user) { users_.insert(user); }
void UserInfoSet::EraseUserOfSet(const Variant& user) { users_.erase(user); }
void UserInfoSet::ClearSet() { users_.clear(); }

}  // namespace velmo_common::utils
