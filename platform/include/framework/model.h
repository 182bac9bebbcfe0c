#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "base/future.h"
#include "base/location.h"
#include "base/threading.h"
#include "framework/value.h"

// Models and services: the objects through which modules call each other and publish events.
//
// These rules apply to everything in framework/ and qzui/:
// - Calls and callbacks happen on the main thread, unless a comment says otherwise.
// - A callback may call, remove or destroy anything. Dispatching skips what has been removed, and a running function
//   object stays alive until it returns.
// - A model, service, registry or runtime may be null, which counts as a failed call.
// - Any pointer to a Variant may be null. To reply through a const one, use base::variant::Writable().

namespace framework {
using EventHandler = std::function<void(const Variant* payload)>;
using PriorityHandler = std::function<void(const Variant* payload, bool& pass_on)>;

// An object with numbered functions to call and numbered events to subscribe to.
class Service {
 public:
  virtual ~Service() = default;
  virtual void Init() {}    // Called when it is registered.
  virtual void UnInit() {}  // Called before the registry releases it.

  // Calls `function` synchronously. Both pointers may be null. For some functions the return value is the only result.
  // Others fill in `result` although they return false, or write into `parameter`. A call that has no result leaves
  // `result` unchanged.
  //
  // Overwriting `result` invalidates pointers into its old value. Copy what you still need before you reuse it.
  virtual bool Call(int function, const Variant* parameter = nullptr, Variant* result = nullptr) = 0;

  // Subscribes `handler` under the key `subscriber`. A key may have any number of handlers, even for the same event.
  // They are called in subscription order.
  virtual bool SubscribeWithLocation(int event, int64_t subscriber, EventHandler handler,
                                     const base::Location& location) = 0;

  // These remove the ordinary subscriptions of a key, either all or those for one event. An unknown key is ignored.
  virtual void Unsubscribe(int64_t subscriber) = 0;
  virtual void Unsubscribe(int event, int64_t subscriber) = 0;
};

// A module model. Use dynamic_cast<PriorityModel*>() to find out whether it also has a priority channel.
class Model : public Service {
 public:
  // Like Call(), but addressed to a `target`. Depending on the function, that is a user id, 0 for none, or the caller's
  // subscriber key. In the last case, any reply arrives as an event that only this subscriber receives.
  virtual bool P2PCall(int function, uint64_t target, const Variant* parameter, Variant* result) = 0;

  // Delivers the result later. The caller may discard the future.
  virtual base::threading::Future<Variant> AsyncCall(int function, Variant parameter) = 0;
};

// A second event channel that some models have. Its subscriptions are separate from the ordinary ones, even for the
// same key and event. Its subscribers are called first, highest priority first. `pass_on` is true on entry. Clearing it
// vetoes what the event announces and hides the event from all later subscribers, including ordinary ones.
class PriorityModel {
 public:
  virtual ~PriorityModel() = default;
  virtual bool PrioritySubscribe(int event, uint32_t priority, int64_t subscriber, PriorityHandler handler) = 0;

  // Removes all priority subscriptions of the key.
  virtual void PriorityUnsubscribe(int64_t subscriber) = 0;
};

// A base class for models that implements everything except Call(). P2PCall() returns false, and AsyncCall() returns a
// future that never completes. Overrides of Init() and UnInit() must call the base. UnInit() and the destructor remove
// all subscriptions.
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

 protected:
  // Calls the subscribers synchronously with `payload` itself, not a copy. If `only` is not 0, calls only that key, as
  // in the reply to a P2PCall(). Returns false if a priority subscriber vetoed the event. A handler may destroy the
  // model.
  bool FireEvent(int event, const Variant* payload = nullptr, int64_t only = 0);

 private:
  friend class PriorityModelImpl;  // Only in the Linux implementation.
  struct Channels;
  std::unique_ptr<Channels> channels_;
};

struct MainThreadExecutor {
  static base::threading::Executor* GetInstance();  // Returns the main looper.
};
}  // namespace framework
