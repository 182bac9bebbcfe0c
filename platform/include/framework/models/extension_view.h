#pragma once

#include "framework/module.h"

// Functions of the service framework::module::kExtensionViewService.
namespace models::extension_view {

enum Call : int {
  kCreateView = 0,  // the view parameters (map) -> none; answered by event kViewCreated
};

enum Event : int {
  kViewCreated = 1,  // {extension_ptr: weak reference to the extension, view, view_type: any, further keys}; reaches
                     // the subscribers of every extension
};

constexpr framework::module::ServiceId ModelOf(Call) { return framework::module::kExtensionViewService; }
constexpr framework::module::ServiceId ModelOf(Event) { return framework::module::kExtensionViewService; }

}  // namespace models::extension_view
