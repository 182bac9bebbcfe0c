#pragma once

#include <functional>
#include <memory>
#include <set>
#include <utility>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils {

// The state of a notification builder: the map that is sent to the displaying model, and the callbacks whose addresses
// are stored in that map.
//
// A copy shares ownership of the callbacks. An address that was once in the map stays valid for the life of this object
// and of its later copies, because the model may still hold it. This also holds across assignment.
class VELMO_EXPORT NotificationFields {
 public:
  NotificationFields() = default;
  NotificationFields(const NotificationFields& other);
  NotificationFields& operator=(const NotificationFields& other);

  Variant& map() { return map_; }
  const Variant& map() const { return map_; }

  // Stores the address of a copy of `callback` under `key`. Replaces an earlier callback in place, unless it is shared
  // with a copy. A key must always be used with the same signature. The callback may replace itself or destroy this
  // object while it runs.
  template <class... Arguments>
  void SetCallback(const char* key, std::function<void(Arguments...)> callback) {
    using Callback = std::function<void(Arguments...)>;
    Callback guarded;
    if (callback) {
      guarded = [shared = std::make_shared<Callback>(std::move(callback))](Arguments... arguments) {
        const auto keep_alive = shared;
        (*keep_alive)(std::move(arguments)...);
      };
    }
    if (void* slot = FindUnsharedSlot(key)) {
      *static_cast<Callback*>(slot) = std::move(guarded);
    } else {
      AddSlot(key, std::make_shared<Callback>(std::move(guarded)));
    }
  }

  // Passes the map to a model function. The model may run a callback that destroys this object.
  void Send(int model, int function, Variant* result = nullptr) const;

  // Like Send(), but returns the model's boolean result, or false if it writes none.
  bool Ask(int model, int function) const;

  // Like Send(), but adds the reason "removed by the caller" to the map that is sent.
  void SendRemoval(int model, int function) const;

 private:
  using Slots = std::set<std::shared_ptr<void>>;

  void SendMap(int model, int function, Variant map, Variant* result) const;
  void* FindUnsharedSlot(const char* key) const;
  void AddSlot(const char* key, std::shared_ptr<void> slot);

  Variant map_;

  // Each copy has its own set. The pointer is shared only with model calls that are in progress.
  std::shared_ptr<Slots> slots_ = std::make_shared<Slots>();
};

}  // namespace velmo_common::utils
