#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "base/future.h"
#include "base/location.h"
#include "base/threading.h"
#include "framework/value.h"

// Everything under framework/ and qzui/ runs on the main looper, unless a comment says otherwise. Anything may be
// called, removed or destroyed inside a callback: each dispatch passes over what is gone, and a function that is
// running lives until it returns. A model, service, registry or runtime may be null, which counts as a failed call; so
// may every const Variant*. Who is to answer in a const Variant* writes through base::variant::Writable.
namespace framework {
using EventHandler = std::function<void(const Variant* payload)>;
using PriorityHandler = std::function<void(const Variant* payload, bool& pass_on)>;

// A partner addressed by number: functions to call, events to subscribe.
class Service {
 public:
  virtual ~Service() = default;
  virtual void Init() {}    // called when it is registered
  virtual void UnInit() {}  // called before it is let go
  // Runs before it returns. Both pointers may be null. The bool is an answer of its own, for some functions the only
  // one. A failed or empty call leaves `result` as the caller prepared it. Some answers stand in `parameter`. An answer
  // written over an older one ends it without a word: pointers into the older one may then show another record. So copy
  // what you still need before you ask into the same `result` again.
  virtual bool Call(int function, const Variant* parameter = nullptr, Variant* result = nullptr) = 0;
  // One key may hold many events, and several handlers of one event: each is called, in order of subscribing.
  virtual bool SubscribeWithLocation(int event, int64_t subscriber, EventHandler handler,
                                     const base::Location& location) = 0;
  virtual void Unsubscribe(int64_t subscriber) = 0;  // all events of the key; an unknown key is harmless
  virtual void Unsubscribe(int event, int64_t subscriber) = 0;
};

// A module model. Polymorphic: dynamic_cast<PriorityModel*>(model) tells whether it has the priority channel too.
class Model : public Service {
 public:
  // `target`: a user id, 0 for none, or the caller's subscriber key, to which the answer comes back as an event.
  virtual bool P2PCall(int function, uint64_t target, const Variant* parameter, Variant* result) = 0;
  // The answer comes later. The future may be dropped.
  virtual base::threading::Future<Variant> AsyncCall(int function, Variant parameter) = 0;
};

// The second event channel of some models, apart from the ordinary one even for the same key and event.
// Its subscribers come first, the higher priority before the lower. `pass_on` is true on entry; who clears it keeps the
// event from all later subscribers, ordinary ones included, and refuses what the event announces.
class PriorityModel {
 public:
  virtual ~PriorityModel() = default;
  virtual bool PrioritySubscribe(int event, uint32_t priority, int64_t subscriber, PriorityHandler handler) = 0;
  virtual void PriorityUnsubscribe(int64_t subscriber) = 0;  // all priority subscriptions of the key
};

// Base of own models: everything but Call. P2PCall answers false, AsyncCall a future that never completes.
// Overrides of Init and UnInit call these. UnInit and the destructor end all subscriptions.
class ModelImpl : public Model {
 public:
  ModelImpl();
  ~ModelImpl() override;
  void Init() override;
  void UnInit() override;
  bool SubscribeWithLocation(int event, int64_t subscriber, EventHandler handler,
                             const base::Location& location) override;
  void Unsubscribe(int64_t subscriber) override;
  void Unsubscribe(int event, int64_t subscriber) override;
  bool P2PCall(int function, uint64_t target, const Variant* parameter, Variant* result) override;
  base::threading::Future<Variant> AsyncCall(int function, Variant parameter) override;

  struct Subscription {
    int event;
    int64_t subscriber, priority;
  };                                                // priority -1: an ordinary one
  std::vector<Subscription> Subscriptions() const;  // for diagnosis: by event, then in order of calling

 protected:
  // Calls the subscribers before it returns and hands them this very `payload`. `only`: just the one key (the answer to
  // a P2PCall). False when a priority subscriber refused. The model may be destroyed by a handler.
  bool FireEvent(int event, const Variant* payload = nullptr, int64_t only = 0);

 private:
  friend class PriorityModelImpl;
  struct Channels;
  std::unique_ptr<Channels> channels_;
};

// For models with both channels. The library has none; the example client and the tests do.
class PriorityModelImpl : public ModelImpl, public PriorityModel {
 public:
  bool PrioritySubscribe(int event, uint32_t priority, int64_t subscriber, PriorityHandler handler) override;
  void PriorityUnsubscribe(int64_t subscriber) override;
};

struct MainThreadExecutor {
  static base::threading::Executor* GetInstance();  // the main looper
};
}  // namespace framework
