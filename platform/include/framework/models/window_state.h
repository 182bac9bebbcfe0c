#pragma once

#include "framework/module.h"

// Functions of the service framework::module::kWindowStateService. Their parameters are arrays, described by index.
namespace models::window_state {

enum Call : int {
  kRegisterScheme = 1,    // [0] scheme: string, [1] value: uint64, [2] state type: int32
  kUnregisterScheme = 2,  // as kRegisterScheme

  // [0] scheme: string -> written into the parameter: [3] to [6], the frame as four int32. [3] stays unset for an
  // unknown scheme.
  kGetWindowFrame = 3,

  // [0] scheme: string -> written into the parameter: [8], a pointer. It is unset or null for an unknown scheme.
  kGetWindowHandler = 4,
};

constexpr framework::module::ServiceId ModelOf(Call) { return framework::module::kWindowStateService; }

}  // namespace models::window_state
