#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils {

// A source of user records that notifies listeners of changes. The sets in user_set.h listen to it. Main thread only.
class VELMO_EXPORT UserProvider {
 public:
  // The provider owns the records. The pointers are never null.
  using Users = std::vector<const Variant*>;

  struct UserEvent {
    enum Type : int32_t { kAdded, kUpdated, kRemoved, kReset };

    int32_t type;

    // The affected users, or all users for kReset. Valid only during OnUserEvent().
    Users users;
  };

  class UserEventListener {
   public:
    virtual ~UserEventListener() = default;
    virtual void OnUserEvent(const UserEvent& event) = 0;
  };

  // Returns the provider of the current meeting's participants. It lives as long as the process.
  static UserProvider* InMeetingUsers();

  virtual ~UserProvider() = default;

  // The provider does not own its listeners. They may be added, removed or destroyed during an event; the event then
  // reaches those that were registered when it began and have not been removed since. A listener that is added twice is
  // notified twice, and one RemoveListener() removes both registrations.
  virtual void AddListener(UserEventListener* listener) = 0;
  virtual void RemoveListener(UserEventListener* listener) = 0;

  // Returns a pointer to a shared null Variant if the user is unknown.
  virtual const Variant* GetUserInfo(const Variant& index) = 0;

  virtual Variant GetUserIndexList() = 0;
  Users GetUsers(const Variant& indexes);
};

// A base class for providers that manages the listeners.
class VELMO_EXPORT AbstractUserProvider : public UserProvider {
 public:
  AbstractUserProvider() = default;
  ~AbstractUserProvider() override;
  AbstractUserProvider(const AbstractUserProvider&) = delete;
  AbstractUserProvider& operator=(const AbstractUserProvider&) = delete;

  void AddListener(UserEventListener* listener) override;
  void RemoveListener(UserEventListener* listener) override;

 protected:
  // Looks up the users and notifies the listeners. Skips the look-up if there are no listeners.
  void NotifyUserEvent(int32_t type, const Variant& indexes);

  void ForEachListener(const std::function<void(UserEventListener*)>& call);

 private:
  // Removing a listener sets its slot to null, so that an event in progress skips it.
  std::vector<std::shared_ptr<UserEventListener*>> listeners_;
};

// Provides the participants of the current meeting. UserProvider::InMeetingUsers() returns the shared instance.
class VELMO_EXPORT InMeetingUserProvider : public AbstractUserProvider {
 public:
  InMeetingUserProvider();

  void AddListener(UserEventListener* listener) override;
  const Variant* GetUserInfo(const Variant& index) override;
  Variant GetUserIndexList() override;

 private:
  friend class UserProvider;

  // The members model may be registered late or replaced, so this is called whenever the provider is used.
  void SubscribeToModel();

  ModelEvents events_{this};
};

}  // namespace velmo_common::utils
