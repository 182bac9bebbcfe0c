/*
 * Delivers events to subscribers and lets priority subscribers stop an event before it reaches the
 * rest. Ordinary and priority subscriptions end up in the same Channels, one sorted list per event
 * id, and FireEvent() walks a snapshot of that list from the front. Handlers may therefore
 * subscribe, unsubscribe or destroy the model while an event is being delivered.
 */
#include "framework/model.h"

#include <map>
#include <utility>

#include "framework/snapshot_list.h"
#include "testing/priority_model.h"

namespace framework {
namespace {

// Lies below every uint32_t priority, so ordinary subscribers sort after even priority 0. It also
// serves as the mark that tells the two kinds apart.
constexpr int64_t kOrdinary = -1;

// An ordinary or priority subscriber. Both kinds share one list, so that firing an event takes a single pass.
struct Subscriber {
  int64_t key;
  int64_t priority;
  EventHandler handler;  // set only for an ordinary subscriber
  PriorityHandler priority_handler;
};

}  // namespace

struct ModelImpl::Channels {
  std::map<int, SnapshotList<Subscriber>> events;  // highest priority first, ordinary subscribers last

  void Add(int event, Subscriber subscriber) {
    // Copies the priority, because `subscriber` is moved from in the next statement. Only a
    // strictly lower priority counts as following, so equals keep their subscription order: adding
    // 5 to 5, 1, -1 gives 5, 5, 1, -1, with the new one second.
    auto follows = [priority = subscriber.priority](const Subscriber& other) { return other.priority < priority; };
    events[event].AddBefore(std::move(subscriber), follows);
  }

  template <class Matches>
  void RemoveIf(Matches matches) {
    // Keep the removed handlers until the loop ends, because destroying one may destroy the model.
    std::vector<SnapshotList<Subscriber>::Snapshot> removed;
    for (auto& [event, subscribers] : events) {
      removed.push_back(subscribers.RemoveIf([&, event = event](const Subscriber& it) { return matches(event, it); }));
    }
  }
};

ModelImpl::ModelImpl() : channels_(std::make_unique<Channels>()) {}
ModelImpl::~ModelImpl() = default;

void ModelImpl::Init() {}

// Installs fresh channels before the old ones are destroyed at the end of the function, so a
// handler's destructor that calls back into the model finds a valid, empty object.
void ModelImpl::UnInit() { auto ended = std::exchange(channels_, std::make_unique<Channels>()); }

bool ModelImpl::SubscribeWithLocation(int event, int64_t subscriber, EventHandler handler,
                                      const base::Location& location) {
  if (!handler) return false;
  channels_->Add(event, {subscriber, kOrdinary, std::move(handler), nullptr});
  return true;
}

// Priority subscriptions with the same key stay; PriorityUnsubscribe() removes those.
void ModelImpl::Unsubscribe(int64_t subscriber) {
  channels_->RemoveIf([=](int, const Subscriber& it) { return it.key == subscriber && it.priority == kOrdinary; });
}

void ModelImpl::Unsubscribe(int event, int64_t subscriber) {
  channels_->RemoveIf([=](int of_event, const Subscriber& it) {
    return of_event == event && it.key == subscriber && it.priority == kOrdinary;
  });
}

bool ModelImpl::P2PCall(int function, uint64_t target, const Variant* parameter, Variant* result) { return false; }

base::threading::Future<Variant> ModelImpl::AsyncCall(int function, Variant parameter) {
  return base::threading::Promise<Variant>().GetFuture();
}

std::vector<PriorityModelImpl::Subscription> PriorityModelImpl::SubscriptionsOf(const ModelImpl& model) {
  std::vector<Subscription> all;
  for (const auto& [event, subscribers] : model.channels_->events) {
    subscribers.Now().Walk([&, event = event](const Subscriber& it) {
      all.push_back({event, it.key, it.priority});
      return true;
    });
  }
  return all;
}

// Returns false only if a priority handler cleared `pass_on`; an event without subscribers returns
// true. A nonzero `only` restricts delivery to the subscribers with that key.
bool ModelImpl::FireEvent(int event, const Variant* payload, int64_t only) {
  auto found = channels_->events.find(event);
  if (found == channels_->events.end()) return true;
  bool pass_on = true;
  // A handler may destroy the model, so no members may be used after the first one runs.
  found->second.Now().Walk([&](const Subscriber& it) {
    if (only != 0 && it.key != only) return true;
    if (it.priority == kOrdinary) {
      it.handler(payload);
    } else {
      it.priority_handler(payload, pass_on);
    }
    // Ends the walk as soon as the event is stopped. With priorities 7 and 3 and one ordinary
    // subscriber, clearing the flag in the handler at 3 means the ordinary one is not called.
    return pass_on;
  });
  return pass_on;
}

bool PriorityModelImpl::PrioritySubscribe(int event, uint32_t priority, int64_t subscriber, PriorityHandler handler) {
  if (!handler) return false;
  channels_->Add(event, {subscriber, priority, nullptr, std::move(handler)});
  return true;
}

void PriorityModelImpl::PriorityUnsubscribe(int64_t subscriber) {
  channels_->RemoveIf([=](int, const Subscriber& it) { return it.key == subscriber && it.priority != kOrdinary; });
}

base::threading::Executor* MainThreadExecutor::GetInstance() { return base::threading::LooperThread::MainLooper(); }

}  // namespace framework
