/*
 * Turns member events of the meeting model into user events for listeners, and resolves user
 * indexes to records. Getting the shared provider, reading its index list and adding a listener
 * all subscribe to the model first, so whoever uses the list also hears of its changes. An event's
 * indexes are looked up once, and the same event object then goes to each listener. The abstract
 * base keeps the listeners in shared cells, so they can be removed while an event is being
 * delivered.
 */
#include "module_api/utils/user_lists/user_provider.h"

#include <algorithm>

#include "framework/models/members.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/process_singleton.h"
#include "module_api/utils/members/member_lookup.h"

namespace velmo_common::utils {

InMeetingUserProvider::InMeetingUserProvider() = default;

void InMeetingUserProvider::SubscribeToModel() {
  const auto notify = [this](int32_t type) -> framework::EventHandler {
    return [this, type](const Variant* indexes) { NotifyUserEvent(type, indexes ? *indexes : Variant::Null()); };
  };
  // Three handlers forward the indexes of the event. The cache handler ignores its payload and
  // sends the full current index list, because a reset makes listeners rebuild instead of applying
  // a difference.
  events_.Subscribe({
      {models::members::kUsersAdded, notify(UserEvent::kAdded)},
      {models::members::kUsersRemoved, notify(UserEvent::kRemoved)},
      {models::members::kUsersUpdated, notify(UserEvent::kUpdated)},
      {models::members::kUserCacheChanged,
       [this](const Variant*) { NotifyUserEvent(UserEvent::kReset, GetUserIndexList()); }},
  });
}

const Variant* InMeetingUserProvider::GetUserInfo(const Variant& index) {
  return &member::GetUserInfo(member::GetMembersModel(), index.AsInteger());
}

Variant InMeetingUserProvider::GetUserIndexList() {
  SubscribeToModel();  // A list that is read again must also follow the changes.
  return member::GetUserIndexList();
}

void InMeetingUserProvider::AddListener(UserEventListener* listener) {
  SubscribeToModel();
  AbstractUserProvider::AddListener(listener);
}

UserProvider* UserProvider::InMeetingUsers() {
  auto& users = ProcessSingleton<InMeetingUserProvider>::Get();
  users.SubscribeToModel();
  return &users;
}

UserProvider::Users UserProvider::GetUsers(const Variant& indexes) {
  Users users;
  users.reserve(indexes.Size());
  for (const Variant& index : indexes.AsArray()) users.push_back(GetUserInfo(index));
  return users;
}

AbstractUserProvider::~AbstractUserProvider() {
  // Blanks the shared cells, so a ForEachListener loop that still holds a copy of them calls
  // nobody else.
  for (const auto& listener : listeners_) *listener = nullptr;
}

void AbstractUserProvider::AddListener(UserEventListener* listener) {
  // A listener added twice gets each event twice, and one RemoveListener call removes both
  // entries.
  listeners_.push_back(std::make_shared<UserEventListener*>(listener));
}

void AbstractUserProvider::RemoveListener(UserEventListener* listener) {
  const auto gone = std::stable_partition(listeners_.begin(), listeners_.end(),
                                          [=](const auto& known) { return *known != listener; });
  // The cells must be blanked before they are erased, because a running ForEachListener has its
  // own copy of the list and notices a removal only through the null.
  std::for_each(gone, listeners_.end(), [](const auto& known) { *known = nullptr; });
  listeners_.erase(gone, listeners_.end());
}

void AbstractUserProvider::NotifyUserEvent(int32_t type, const Variant& indexes) {
  // Without listeners the record lookup is skipped.
  if (listeners_.empty()) return;
  const UserEvent event{type, GetUsers(indexes)};
  ForEachListener([&](UserEventListener* listener) { listener->OnUserEvent(event); });
}

void AbstractUserProvider::ForEachListener(const std::function<void(UserEventListener*)>& call) {
  // The copy keeps the iteration valid when a listener adds or removes entries. With A, B and C
  // registered, if A removes C, then C's cell is null and only A and B are called. A listener
  // added meanwhile waits for the next event.
  const auto listeners = listeners_;
  for (const auto& listener : listeners) {
    if (*listener) call(*listener);
  }
}

}  // namespace velmo_common::utils
