#pragma once

#include <initializer_list>
#include <memory>
#include <string>

#include "framework/extension.h"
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

// Routes events that the host sends to `extension` to `view_model`, for as long as the view model exists. Does nothing
// if `extension` is null. The returned pointer expires once the handlers have been removed or replaced.
template <class ViewModel>
std::weak_ptr<void> RegisterHostEvents(const std::shared_ptr<framework::extension::ExtensionImpl>& extension,
                                       ViewModel* view_model, std::initializer_list<HostEvent<ViewModel>> events) {
  if (!extension) return {};
  const auto registration = std::make_shared<char>();  // Owned by the handlers.
  for (const auto& event : events) {
    const auto handler = [registration, view_model, function = event.handler](const Variant* payload, Variant* result) {
      (view_model->*function)(payload, result);
    };
    extension->RegisterEventHandler(event.name, velmo_common::utils::WhileAlive(view_model, handler));
  }
  return registration;
}

// Does nothing if `extension` is null, or if a newer view of the extension has replaced the handlers.
inline void UnregisterHostEvents(const std::shared_ptr<framework::extension::ExtensionImpl>& extension,
                                 const std::weak_ptr<void>& registration, std::initializer_list<const char*> names) {
  if (!extension || registration.expired()) return;
  for (const char* name : names) extension->UnRegisterEventHandler(name);
}

}  // namespace velmo
