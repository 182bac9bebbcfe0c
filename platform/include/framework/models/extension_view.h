#pragma once

#include "framework/module.h"

// Functions of the service framework::module::kExtensionViewService.
namespace models::extension_view {

enum Call : int {
  // {contributes_id, extension_id: string, parent_view: int64, extension_ptr: weak reference to the extension, vm_type:
  // int32, view_type: string, extra_data: any, qzui_extension: bool} -> none; replies with event kViewCreated
  kCreateView = 0,
};

enum Event : int {
  // The parameter of kCreateView, plus {view: any}. The subscribers of all extensions receive it, and may write into
  // it.
  kViewCreated = 1,
};

constexpr framework::module::ServiceId ModelOf(Call) { return framework::module::kExtensionViewService; }
constexpr framework::module::ServiceId ModelOf(Event) { return framework::module::kExtensionViewService; }

}  // namespace models::extension_view
