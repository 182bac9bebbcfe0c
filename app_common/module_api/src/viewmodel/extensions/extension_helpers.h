#pragma once

#include <initializer_list>
#include <memory>
#include <string>
#include <utility>

#include "framework/extension.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/foundation/while_alive.h"

// Internal helpers for extensions and for the view models that are bound to one.
namespace velmo {

// The framework returns null for an id that is not set. Use OrNullptr() in log lines.
inline std::string OrEmpty(const char* id) { return id ? id : ""; }
inline const char* OrNullptr(const char* id) { return id ? id : "nullptr"; }

// Returns null if the extension is gone or is not a T.
template <class T>
std::shared_ptr<T> ExtensionAs(const std::weak_ptr<framework::IExtensionInterface>& extension) {
  return std::dynamic_pointer_cast<T>(extension.lock());
}

// Returns whether `item` was created for `extension`. The view service announces each item to all extensions.
inline bool IsItemOf(const framework::IExtensionInterface* extension, const Variant& item) {
  return item["extension_ptr"].AnyAs<framework::IExtensionInterface>().get() == extension;
}

template <class ViewModel>
struct HostEvent {
  const char* name;
  void (ViewModel::*handler)(const Variant* payload, Variant* result);
};

// Forwards the host's events for `extension` to `view_model` until `attachment` is renewed. Do not unregister the
// handlers, because a newer view of the extension may have replaced them. Does nothing if `extension` is null.
template <class ViewModel>
void RegisterHostEvents(const std::shared_ptr<framework::extension::ExtensionImpl>& extension, ViewModel* view_model,
                        const velmo_common::utils::Life& attachment,
                        std::initializer_list<HostEvent<ViewModel>> events) {
  using velmo_common::utils::Handler;
  using velmo_common::utils::WhileAlive;
  if (!extension) return;
  for (const auto& event : events) {
    auto handler = WhileAlive(&attachment, Handler(view_model, event.handler));
    extension->RegisterEventHandler(event.name, WhileAlive(view_model, std::move(handler)));
  }
}

}  // namespace velmo
