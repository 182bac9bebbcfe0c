#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils {

// A source of users that tells of their changes; the sets in user_set.h listen to it. Main looper.
class VELMO_EXPORT UserProvider {
 public:
  using Users = std::vector<const Variant*>;  // records of the source; none is a null pointer

  struct UserEvent {
    enum Type : int32_t { kAdded, kUpdated, kRemoved, kReset };

    int32_t type;
    Users users;  // with kReset all that there are. Good while OnUserEvent runs: copy what you keep
  };

  class UserEventListener {
   public:
    virtual ~UserEventListener() = default;
    virtual void OnUserEvent(const UserEvent& event) = 0;
  };

  static UserProvider* InMeetingUsers();  // the participants of the meeting; there until shutdown

  virtual ~UserProvider() = default;

  // Not owned. Listeners may be added, removed and destroyed inside an event: it still reaches those who were there
  // when it began and haven't gone. Who is added twice hears everything twice, and one removal ends both.
  virtual void AddListener(UserEventListener* listener) = 0;
  virtual void RemoveListener(UserEventListener* listener) = 0;

  virtual const Variant* GetUserInfo(const Variant& index) = 0;  // an unknown user is the shared null
  virtual Variant GetUserIndexList() = 0;
  Users GetUsers(const Variant& indexes);
};

// Base of providers: keeps the listeners.
class VELMO_EXPORT AbstractUserProvider : public UserProvider {
 public:
  AbstractUserProvider() = default;
  ~AbstractUserProvider() override;
  AbstractUserProvider(const AbstractUserProvider&) = delete;

  void AddListener(UserEventListener* listener) override;
  void RemoveListener(UserEventListener* listener) override;

 protected:
  void NotifyUserEvent(int32_t type, const Variant& indexes);  // looks nobody up when nobody listens
  void ForEachListener(const std::function<void(UserEventListener*)>& call);

 private:
  // A removed listener becomes null, so that an event which is on its way passes it over.
  std::vector<std::shared_ptr<UserEventListener*>> listeners_;
};

// Provides the participants of the current meeting. UserProvider::InMeetingUsers() returns the shared instance.
class VELMO_EXPORT InMeetingUserProvider : public AbstractUserProvider {
 public:
  InMeetingUserProvider();

  const Variant* GetUserInfo(const Variant& index) override;
  Variant GetUserIndexList() override;

 private:
  ModelEvents events_{this};
};

}  // namespace velmo_common::utils
