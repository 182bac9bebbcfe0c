#pragma once

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <utility>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils {

// The state of a notification builder: the map that is sent to the displaying model, and the callbacks whose addresses
// are stored in that map.
//
// A copy refers to the same item and shares ownership of the callbacks. Assignment keeps the callbacks of every earlier
// item that was shown and not removed, because the model may still hold their addresses, and releases the others.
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

  // Like SetCallback(), for the callback through which the model reports that it has removed the item. While it runs,
  // the item's callbacks are kept even if this object is assigned to.
  void SetRemoveCallback(const char* key, std::function<void(int reason)> callback);

  // These record whether the item is shown, and so whether assignment must keep its callbacks. They also apply to all
  // copies. Call them before sending the change, because the model may then run a callback that shows the item again.
  NotificationFields& MarkShown();
  NotificationFields& MarkUpdated();
  NotificationFields& MarkRemoved();

  // Passes the map to a model function. The model may run a callback that destroys this object.
  void Send(int model, int function, Variant* result = nullptr) const;

  // Like Send(), but returns the model's boolean result, or false if it writes none.
  bool Ask(int model, int function) const;

  // Like Send(), but adds the reason "removed by the caller" to the map that is sent.
  void SendRemoval(int model, int function) const;

 private:
  // The values of "extension_id" under which an item is shown. An entry of the notification centre can change its id
  // and so be shown more than once. Cards and bars use the empty string, once for each Show(), because a model may
  // report the removal of the old card when the same card is shown again.
  using ShownIds = std::multiset<std::string>;

  // Maps each callback to the state of the item that it belongs to.
  using Slots = std::map<std::shared_ptr<void>, std::shared_ptr<const ShownIds>>;

  void SendMap(int model, int function, Variant map, Variant* result) const;
  void* FindUnsharedSlot(const char* key) const;
  void AddSlot(const char* key, std::shared_ptr<void> slot);

  Variant map_;
  std::shared_ptr<ShownIds> shown_ids_ = std::make_shared<ShownIds>();  // Shared by all copies.

  // Each copy has its own map. The pointer is shared only with model calls that are in progress.
  std::shared_ptr<Slots> slots_ = std::make_shared<Slots>();
};

}  // namespace velmo_common::utils
